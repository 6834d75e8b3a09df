namespace SoundEngine;

/// <summary>What the game has set to shape its sound: parameters, states, switches and muted buses.</summary>
internal sealed class MixState(BankShelf banks)
{
    private readonly ParameterValues _global = new();
    private readonly Dictionary<uint, uint> _states = [];

    /// <summary>Seconds since the engine's start, as far as they have been committed.</summary>
    internal double Now { get; set; }

    internal HashSet<uint> MutedBuses { get; } = [];

    /// <summary>For an instance, else for an object, else for all.</summary>
    /// <param name="milliseconds">The time that the value takes to arrive; null for the parameter's own.</param>
    internal SoundResult SetParameter(uint parameter, float value, int? milliseconds, SoundObject? target, EventInstance? instance = null)
    {
        if (!float.IsFinite(value))
            return SoundResult.InvalidParameter;
        if (!banks.Project.Parameters.TryGetValue(parameter, out ParameterDefinition? definition))
            return SoundResult.IdNotFound;
        ParameterValues level = instance?.Parameters ?? target?.Parameters ?? _global;
        level.Set(parameter, Parameter(parameter, target, instance), value, Now, milliseconds / 1000f ?? definition.GlideSeconds);
        return SoundResult.Success;
    }

    internal SoundResult SetState(uint group, uint state)
    {
        if (!Offers(banks.Project.States, group, state))
            return SoundResult.IdNotFound;
        _states[group] = state;
        return SoundResult.Success;
    }

    internal SoundResult SetSwitch(uint group, uint value, SoundObject target)
    {
        if (!Offers(banks.Project.Switches, group, value))
            return SoundResult.IdNotFound;
        (target.Switches ??= [])[group] = value;
        return SoundResult.Success;
    }

    internal uint State(uint group) => Chosen(_states, banks.Project.States, group);

    internal uint Switch(uint group, SoundObject target) => Chosen(target.Switches, banks.Project.Switches, group);

    /// <summary>All that bears on a sound's gain but its place: its own, its curves and its buses.</summary>
    internal float GainOf(SoundDefinition sound, EventInstance instance)
    {
        float gain = sound.Gain * GainOf(sound.Curves, instance);
        for (uint id = sound.Bus; banks.Project.Buses.TryGetValue(id, out BusDefinition? bus); id = bus.Parent)
            gain *= MutedBuses.Contains(id) ? 0 : bus.Gain * GainOf(bus.Curves, instance);
        return gain;
    }

    private float GainOf(uint[] curves, EventInstance instance)
    {
        float gain = 1;
        foreach (uint id in curves)
        {
            if (banks.Project.Curves.TryGetValue(id, out GainCurve? curve))
                gain *= curve.GainAt(Parameter(curve.Parameter, instance.Emitter, instance));
        }
        return gain;
    }

    private float Parameter(uint parameter, SoundObject? target, EventInstance? instance) =>
        instance?.Parameters.Find(parameter, Now) ?? target?.Parameters.Find(parameter, Now) ?? _global.Find(parameter, Now)
        ?? banks.Project.Parameters[parameter].Default;

    private static bool Offers(Dictionary<uint, uint[]> groups, uint group, uint value) =>
        groups.TryGetValue(group, out uint[]? values) && values.Contains(value);

    private static uint Chosen(Dictionary<uint, uint>? set, Dictionary<uint, uint[]> groups, uint group) =>
        set is not null && set.TryGetValue(group, out uint value) ? value : groups.GetValueOrDefault(group)?[0] ?? 0;
}
