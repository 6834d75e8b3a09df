/*
 * Keeps the live parameter values of one animator, at the same indices as the plan's parameters.
 * Outside callers read and write by name hash and type, while the layers test conditions by index.
 * A trigger that moves a layer is only marked by UseTriggers; its value stays until
 * ResetUsedTriggers, which must follow once all layers have advanced.
 */
namespace Engine;

/// <summary>The parameters of one animator. A double holds each of their types exactly.</summary>
internal sealed class ParameterValues
{
    /// <summary>
    /// Layers count from 0, so this equals none of them.
    /// </summary>
    private const int Unused = -1;
    private readonly ControllerPlan _plan;
    private readonly double[] _values;

    /// <summary>For a trigger, the last layer that it has moved in this update: the other layers still see it.</summary>
    private readonly int[] _usedBy;
    /// <summary>
    /// Spares ResetUsedTriggers the loop in updates that used no trigger.
    /// </summary>
    private bool _anyUsed;

    internal ParameterValues(ControllerPlan plan)
    {
        _plan = plan;
        _values = new double[plan.Parameters.Length];
        _usedBy = [.. plan.Parameters.Select(static _ => Unused)];
        Reset();
    }

    internal double this[int index] => _values[index];

    internal void Reset()
    {
        for (int i = 0; i < _values.Length; i++)
        {
            AnimatorParameter parameter = _plan.Parameters[i];
            // Bools and triggers share the last case and are stored as 1 or 0.
            _values[i] = parameter.Type switch
            {
                AnimatorParameterType.Float => parameter.DefaultFloat,
                AnimatorParameterType.Int => parameter.DefaultInt,
                _ => parameter.DefaultBool ? 1 : 0,
            };
        }
    }

    /// <summary>
    /// An unknown name or a wrong type reads as 0.
    /// </summary>
    internal double Get(int hash, AnimatorParameterType type) => Find(hash, type) is >= 0 and var index ? _values[index] : 0;

    internal void Set(int hash, AnimatorParameterType type, double value)
    {
        // An unknown name or a wrong type is ignored without an error.
        if (Find(hash, type) is >= 0 and var index)
            _values[index] = value;
    }

    internal bool Meet(ConditionPlan[] conditions, int layer)
    {
        // No conditions at all count as met, which lets an exit time work alone.
        foreach ((int parameter, ConditionMode mode, float threshold) in conditions)
        {
            // After layer 0 has used a trigger, layer 0 reads 0 and cannot take it twice in one
            // update, while layer 1 still reads 1.
            double value = _usedBy[parameter] == layer ? 0 : _values[parameter];
            bool holds = mode switch
            {
                ConditionMode.If => value != 0,
                ConditionMode.IfNot => value == 0,
                ConditionMode.Greater => value > threshold,
                ConditionMode.Less => value < threshold,
                ConditionMode.Equals => value == threshold,
                _ => value != threshold,
            };
            if (!holds)
                return false;
        }
        return true;
    }

    internal void UseTriggers(ConditionPlan[] conditions, int layer)
    {
        foreach (ConditionPlan condition in conditions)
        {
            // Bools and numbers are left as they are; only triggers are used up.
            if (_plan.Parameters[condition.Parameter].Type == AnimatorParameterType.Trigger)
                (_usedBy[condition.Parameter], _anyUsed) = (layer, true);
        }
    }

    /// <summary>When all layers have moved on.</summary>
    internal void ResetUsedTriggers()
    {
        for (int i = 0; _anyUsed && i < _values.Length; i++)
        {
            if (_usedBy[i] != Unused)
                (_values[i], _usedBy[i]) = (0, Unused);
        }
        _anyUsed = false;
    }

    /// <summary>-1 for an unknown parameter or one of another type. A trigger passes for a bool.</summary>
    private int Find(int hash, AnimatorParameterType type)
    {
        // The plan has refused parameters with equal hashes, so the first match is the only one.
        int index = Array.IndexOf(_plan.ParameterHashes, hash);
        if (index < 0)
            return -1;
        AnimatorParameterType actual = _plan.Parameters[index].Type;
        // This works one way: asking for a bool finds a trigger, but asking for a trigger does not
        // find a bool.
        return actual == type || (actual, type) is (AnimatorParameterType.Trigger, AnimatorParameterType.Bool) ? index : -1;
    }
}
