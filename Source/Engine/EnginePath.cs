using Engine;

namespace Tulk;

/// <summary>The few places that the system needs.</summary>
public static class EnginePath
{
    /// <summary>Where the game keeps its data.</summary>
    public static string file_store_path => App.PersistentDataPath;

    /// <summary>The script library.</summary>
    public static string script => Path.Combine(App.NativeLibraryPath, "libGame.so");

    public static string bridge_dll => App.DataPath + "/Plugins/x86_64/NativeBridge.dll";

    /// <summary>There is no such script on this platform; nothing asks for it.</summary>
    public static string auto_version_script => throw new NotImplementedException();
}
