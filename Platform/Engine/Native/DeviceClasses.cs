using System.Collections.Concurrent;

namespace Engine.Native;

/// <summary>
/// The classes of the device's own platform (message class, event client, system services ...), which the program
/// calls by name. Public methods are callable, static ones through the class, the others through an object of it.
/// </summary>
public static class DeviceClasses
{
    /// <summary>The class whose static method "currentActivity" gives the program's activity.</summary>
    public const string Player = "engine.Player";

    private static readonly ConcurrentDictionary<string, Type> Table = new();

    public static void Provide(string className, Type type) => Table[className] = type;

    internal static Type Find(string className) =>
        Table.TryGetValue(className, out Type? type) ? type : throw new TypeLoadException($"The device has no class '{className}'.");
}
