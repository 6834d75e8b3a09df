using Drovan.ShaderDebugging;
using Engine;

namespace Tests.ShaderDebugging;

/// <summary>Gives the debug tools files of a test's own, and takes back all that they leave in the process.</summary>
internal sealed class DebugState : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("shader-debug").FullName;
    private readonly (string Ids, string Favourites) _paths = (ShaderDebugEnv.InfoPathDrawer, ShaderDebugEnv.FavoriteInfo);

    internal DebugState() => (ShaderDebugEnv.InfoPathDrawer, ShaderDebugEnv.FavoriteInfo) = (Path.Combine(_folder, "ids"), Path.Combine(_folder, "new", "favourites"));

    /// <summary>As in a new process; the files stay.</summary>
    internal static void Restart()
    {
        ShaderDebug.Enable(false);
        ShaderDebug.UnloadIdFile();
        ShaderDebug.ShowId(0);
        ShaderDebug.SetViewMode(0);
        ShaderDebug.SetRGBAMask(0);
        (ShaderDebug.autoGenAsset, ShaderDebug.debugFavoriteAsset) = (null, null);
        Shader.SetGlobalInteger(Shader.PropertyToId("_DebugSystemInited"), 0);
    }

    public void Dispose()
    {
        Restart();
        (ShaderDebugEnv.InfoPathDrawer, ShaderDebugEnv.FavoriteInfo) = _paths;
        Directory.Delete(_folder, recursive: true);
    }
}
