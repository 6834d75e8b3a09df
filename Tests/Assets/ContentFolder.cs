using Engine;
using Xunit;

namespace Tests.Assets;

/// <summary>A content folder of a test's own, in use until it is disposed.</summary>
internal sealed class ContentFolder : IDisposable
{
    private readonly string _previous = AssetSystem.Folder;
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    /// <param name="files">Names and texts. A file's key is its name without extension.</param>
    internal ContentFolder(params ReadOnlySpan<(string Name, string Text)> files)
    {
        var catalogue = new StringWriter();
        foreach ((string name, string text) in files)
        {
            File.WriteAllText(Path.Combine(_folder, name), text);
            catalogue.WriteLine($"{Path.GetFileNameWithoutExtension(name)}  {name}");
        }
        File.WriteAllText(Path.Combine(_folder, "catalogue.txt"), catalogue.ToString());
        AssetSystem.Open(_folder);
    }

    /// <summary>Runs frames until something has happened; gives up after ten seconds.</summary>
    internal static void RunUntil(Func<bool> happened)
    {
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        while (!happened())
        {
            Assert.True(System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds < 10, "nothing happened");
            MainLoop.RunFrame(0.01f);
            Thread.Sleep(0); // the loads work on other threads
        }
    }

    internal static T Load<T>(string key) where T : EngineObject
    {
        AssetHandle<T> handle = AssetSystem.LoadNow<T>(key);
        return handle.Result ?? throw handle.Error!;
    }

    public void Dispose()
    {
        AssetSystem.Open(_previous);
        Directory.Delete(_folder, recursive: true);
    }
}
