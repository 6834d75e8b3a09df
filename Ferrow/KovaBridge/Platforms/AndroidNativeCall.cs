using System.Collections.Concurrent;
using Engine.Native;

namespace Ferrow;

/// <summary>Calls methods of an object of a device-side class.</summary>
public interface IBaseCallAgent
{
    void Call(string methodName, params object?[] args);

    T Call<T>(string methodName, params object?[] args);
}

/// <summary>Calls static methods of a device-side class.</summary>
public interface IBaseStaticCallAgent
{
    void CallStatic(string methodName, params object?[] args);

    T CallStatic<T>(string methodName, params object?[] args);
}

/// <summary>
/// Calls any device-side class by name, past the message bridge. A class's agent is made at its first call and kept. A
/// missing class or method is an error at the call. Any thread.
/// </summary>
public static class AndroidNativeCall
{
    private static readonly ConcurrentDictionary<string, IBaseCallAgent> CallObjectMap = new();
    private static readonly ConcurrentDictionary<string, IBaseStaticCallAgent> StaticCallObjectMap = new();

    /// <summary>Through the object that the class's static getInstance returns.</summary>
    public static void Call(string className, string methodName, params object?[] args) => Agent(className).Call(methodName, args);

    public static T CallSync<T>(string className, string methodName, params object?[] args) => Agent(className).Call<T>(methodName, args);

    public static void CallStatic(string className, string methodName, params object?[] args) =>
        StaticAgent(className).CallStatic(methodName, args);

    public static T CallStaticSync<T>(string className, string methodName, params object?[] args) =>
        StaticAgent(className).CallStatic<T>(methodName, args);

    private static IBaseCallAgent Agent(string className) => CallObjectMap.GetOrAdd(className, static name => new NativeCall(name));

    private static IBaseStaticCallAgent StaticAgent(string className) =>
        StaticCallObjectMap.GetOrAdd(className, static name => new NativeStaticCall(name));

    private sealed class NativeCall(string className) : IBaseCallAgent
    {
        private readonly DeviceObject _instance = new DeviceClass(className).CallStatic<DeviceObject>("getInstance");

        public void Call(string methodName, params object?[] args) => _instance.Call(methodName, args);

        public T Call<T>(string methodName, params object?[] args) => _instance.Call<T>(methodName, args);
    }

    private sealed class NativeStaticCall(string className) : IBaseStaticCallAgent
    {
        private readonly DeviceClass _class = new(className);

        public void CallStatic(string methodName, params object?[] args) => _class.CallStatic(methodName, args);

        public T CallStatic<T>(string methodName, params object?[] args) => _class.CallStatic<T>(methodName, args);
    }
}
