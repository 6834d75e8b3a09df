/*
 * Calls a method by reflection and turns its boxed result into the type the caller asked for. Call
 * takes an invoker from a shared cache, which Find fills on first use; Convert then works on what
 * Call returned.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Engine.Native;

/// <summary>Finds and calls the methods of device-side classes: by name and number of arguments.</summary>
internal static class DeviceMethods
{
    /// <summary>
    /// Static is part of the key because a null target selects a different search. A failed search
    /// throws before anything is stored.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type Type, string Method, int Arguments, bool Static), MethodInvoker> Found = new();

    internal static object? Call(Type type, object? target, string method, ReadOnlySpan<object?> arguments)
    {
        MethodInvoker invoker = Found.GetOrAdd((type, method, arguments.Length, target is null), Find);
        try
        {
            return invoker.Invoke(target, [.. arguments]);
        }
        catch (TargetInvocationException error)
        {
            // Rethrows the method's own exception with its stack trace, so callers can catch it by
            // type.
            ExceptionDispatchInfo.Throw(error.InnerException!);
            throw;
        }
    }

    internal static T Convert<T>(object? result, Type type, string method)
    {
        // A null result, as from a void method, passes for reference and nullable types; for int
        // it ends in the exception below.
        if (result is null && default(T) is null)
            return default!;
        // Unboxing is exact: a long does not pass as int.
        if (result is T match)
            return match;
        if (result is not null && typeof(T) == typeof(DeviceObject))
            return (T)(object)new DeviceObject(result);
        throw new InvalidCastException($"{type.Name}.{method} gives {result?.GetType().Name ?? "nothing"}, not {typeof(T).Name}.");
    }

    private static MethodInvoker Find((Type Type, string Method, int Arguments, bool Static) wanted)
    {
        BindingFlags kind = wanted.Static ? BindingFlags.Static : BindingFlags.Instance;
        foreach (MethodInfo method in wanted.Type.GetMethods(kind | BindingFlags.Public))
        {
            // Parameter types are not compared, so among overloads of equal length the first one
            // listed is taken.
            if (method.Name == wanted.Method && method.GetParameters().Length == wanted.Arguments)
                return MethodInvoker.Create(method);
        }
        throw new MissingMethodException($"The device's class {wanted.Type.Name} has no {(wanted.Static ? "static " : "")}method '{wanted.Method}' with {wanted.Arguments} arguments.");
    }
}
