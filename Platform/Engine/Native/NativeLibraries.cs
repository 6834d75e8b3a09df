using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine.Native;

/// <summary>
/// The native libraries that the program calls by name. A library in the program's own folder comes first; without
/// one, the exports of a stand-in serve. The two are never mixed: their handles mean nothing to each other.
/// </summary>
public static class NativeLibraries
{
    private static readonly Lock Gate = new();
    private static readonly Dictionary<string, nint> Loaded = [];
    private static readonly Dictionary<string, Type> StandIns = [];

    internal static string Folder { get; set; } = AppContext.BaseDirectory;

    /// <summary>
    /// Offers a class as a library: its static methods marked <see cref="UnmanagedCallersOnlyAttribute"/> are the
    /// exports, under their own names.
    /// </summary>
    public static void Provide(string library, Type exports)
    {
        lock (Gate)
            StandIns[library] = exports;
    }

    /// <summary>The address of a C function. A failed search is not remembered.</summary>
    public static nint Find(string library, string entry)
    {
        lock (Gate)
        {
            if (TryLoad(library, out nint handle))
                return NativeLibrary.GetExport(handle, entry);
            if (!StandIns.TryGetValue(library, out Type? exports))
                throw new DllNotFoundException($"There is no native library '{library}' in {Folder}, and nothing stands in for it.");

            MethodInfo? method = exports.GetMethod(entry, BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic);
            if (method is null || !method.IsDefined(typeof(UnmanagedCallersOnlyAttribute)))
                throw new EntryPointNotFoundException($"The stand-in for the native library '{library}' has no entry '{entry}'.");
            return method.MethodHandle.GetFunctionPointer();
        }
    }

    private static bool TryLoad(string library, out nint handle)
    {
        if (Loaded.TryGetValue(library, out handle))
            return true;
        string file = OperatingSystem.IsWindows() ? library + ".dll" : $"lib{library}.so";
        string path = Path.Combine(Folder, file);
        if (!File.Exists(path))
            return false;
        handle = NativeLibrary.Load(path); // a library that is there but cannot be loaded is an error, not a reason to stand in
        Loaded.Add(library, handle);
        return true;
    }
}
