/*
 * Delivers a call to components by method name, through reflection. A call by object name first
 * finds its target, then offers the method to the components that the target holds at that moment;
 * a call to one component skips both steps. Either way the method is looked up by component type,
 * name and argument type, and the answer is kept in a shared map for later calls.
 */
using System.Reflection;

namespace Engine;

/// <summary>Calls by object and method name, as code outside the engine sends them. Main thread only.</summary>
public static class EngineMessages
{
    /// <summary>
    /// A null value records that a search found no method, so that it is not repeated. A null
    /// argument type stands for a call with a null argument.
    /// </summary>
    private static readonly Dictionary<(Type Component, string Method, Type? Argument), MethodInfo?> Receivers = [];

    /// <summary>
    /// Delivers a text to an active object that is found by name. False, with an error in the log, when there is no
    /// such object or none of its components has the method.
    /// </summary>
    public static bool Send(string objectName, string method, string text)
    {
        GameObject? target = GameObject.Find(objectName);
        if (target == null)
        {
            Log.Error($"SendMessage: object {objectName} not found!");
            return false;
        }
        return Deliver(target, method, text);
    }

    internal static bool Deliver(GameObject target, string method, object? argument)
    {
        bool received = false;
        // A receiver may add or remove components, which would break a loop over the live list.
        using var components = Snapshot<Component>.Of(target.ComponentList);
        foreach (Component component in components.Items)
            received |= TryDeliver(component, method, argument);
        if (!received)
            Log.Error($"SendMessage: object {target.Name} does not have receiver for function {method}!", target);
        return received;
    }

    /// <summary>The same for one component.</summary>
    internal static void Deliver(Component target, string method, object? argument)
    {
        if (!TryDeliver(target, method, argument))
            Log.Error($"SendMessage: {target} does not have receiver for function {method}!", target);
    }

    private static bool TryDeliver(Component component, string method, object? argument)
    {
        // An earlier receiver may have destroyed this component while it still stands in the
        // snapshot.
        if (component.IsDestroyed || GetReceiver(component.GetType(), method, argument?.GetType()) is not { } receiver)
            return false;
        try
        {
            receiver.Invoke(component, receiver.GetParameters().Length == 0 ? null : [argument]);
        }
        catch (TargetInvocationException error)
        {
            // Reflection wraps what the receiver raised. It is logged unwrapped and the call still
            // counts as received, so the remaining components get theirs.
            Log.Exception(error.InnerException!, component);
        }
        return true;
    }

    private static MethodInfo? GetReceiver(Type type, string method, Type? argument)
    {
        if (!Receivers.TryGetValue((type, method, argument), out MethodInfo? receiver))
        {
            receiver = FindReceiver(type, method, argument);
            Receivers.Add((type, method, argument), receiver);
        }
        return receiver;
    }

    private static MethodInfo? FindReceiver(Type type, string method, Type? argument)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (MethodInfo candidate in type.GetMethods(all))
        {
            if (candidate.Name != method)
                continue;
            ParameterInfo[] parameters = candidate.GetParameters();
            // The first fit wins, even one without parameters. A text fits M(), M(string) and
            // M(object), but not M(int); a null argument fits any single parameter.
            if (parameters.Length == 0 || parameters.Length == 1 && (argument is null || parameters[0].ParameterType.IsAssignableFrom(argument)))
                return candidate;
        }
        return null;
    }
}
