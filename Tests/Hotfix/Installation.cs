/*
 * Sets up a game in a temporary folder, so that tests can change content and stored files without
 * touching the shipped ones. The constructor builds a content folder of links and altered copies,
 * points the engine to it and to an empty data folder, and ends with Restart. Restart starts a new
 * run on the same stored data, and Dispose puts the former paths back. These paths are static, so
 * two installations must not live at the same time.
 */
using Engine;
using Tulk;

namespace Tests.Hotfix;

/// <summary>
/// The shipped content with another profile, a content server and a data folder of its own. Time stands still, so that no
/// request times out on a busy machine.
/// </summary>
internal sealed class Installation : IDisposable
{
    /// <summary>
    /// Read before the constructor changes the paths, as field initializers run first.
    /// </summary>
    private readonly string _shipped = AssetSystem.Folder;
    private readonly string _data = App.PersistentDataPath;
    private readonly string _root = Directory.CreateTempSubdirectory("installation").FullName;
    private readonly string _content;

    internal Installation()
    {
        _content = Directory.CreateDirectory(Path.Combine(_root, "content")).FullName;
        App.PersistentDataPath = Directory.CreateDirectory(Path.Combine(_root, "data")).FullName;
        // Links the folders alone; the top-level files that the tests need are written below with
        // changes.
        foreach (string folder in Directory.GetDirectories(_shipped))
            Directory.CreateSymbolicLink(Path.Combine(_content, Path.GetFileName(folder)), folder);

        string launch = File.ReadAllText(Path.Combine(_shipped, "Scenes", "launch.scene"));
        Write("views.scene", launch.Replace("""{ "class": "EngineBridge" }""", ""));
        Write("note.txt", "built in");
        Write("server.asset", $$"""{ "class": "ContentServerSettings", "cdnUrl": "{{Server.Url}}/" }""");
        Write("catalogue.txt", File.ReadAllText(Path.Combine(_shipped, "catalogue.txt"))
            .Replace("Settings/AddressableProfile.txt", "profile.txt")
            .Replace("Settings/content-server.asset", "server.asset") + "\nNote note.txt\nViews views.scene\n");
        Restart();
    }

    internal ContentServer Server { get; } = new();

    internal ManualTime Time { get; } = new();

    /// <summary>All files beside the content.</summary>
    internal string[] Files => [.. Directory.GetFiles(Path.Combine(_root, "data"), "*", SearchOption.AllDirectories).Order()];

    internal static string TextOf(string key)
    {
        AssetHandle<TextAsset> load = AssetSystem.LoadNow<TextAsset>(key);
        string text = (load.Result ?? throw load.Error!).Text;
        load.Release();
        return text;
    }

    /// <summary>Ends the run; only what is stored is left of it.</summary>
    internal void Restart(string profile = "HotfixBuild\n")
    {
        EndRun();
        Write("profile.txt", profile);
        AssetSystem.Open(_content);
    }

    public void Dispose()
    {
        EndRun();
        Server.Dispose();
        Time.Dispose();
        // The engine has to leave the temporary folder before that is deleted. The deletion
        // removes the links but not the shipped folders behind them.
        AssetSystem.Open(_shipped);
        App.PersistentDataPath = _data;
        Directory.Delete(_root, recursive: true);
    }

    /// <summary>
    /// Clears the static state that would otherwise pass into the next run or test. The layer
    /// outlasts its scene and is therefore destroyed by name, from a copy, since destroying may
    /// change the registry during the loop.
    /// </summary>
    private static void EndRun()
    {
        GameEnd.Tell();
        Bundles.ForgetDownloads();
        HotfixManager.Reset();
        PreLuanchUI.triggerOnce = false;
        App.IsQuitting = false;
        foreach (GameObject layer in ObjectRegistry.All<GameObject>().Where(static o => o != null && o.Name == "PreLuanchUILayer").ToArray())
            EngineObject.DestroyImmediate(layer);
    }

    private void Write(string name, string text) => File.WriteAllText(Path.Combine(_content, name), text);
}
