using System.Runtime.InteropServices;
using Engine;
using Xunit;

namespace Tests.Assets;

/// <summary>A content folder of a test's own, in use until it is disposed.</summary>
internal sealed class ContentFolder : IDisposable
{
    private readonly string _previous = AssetSystem.Folder;
    private readonly List<Action> _release = [];
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    /// <param name="files">Names and texts. A file's key is its name without extension.</param>
    internal ContentFolder(params ReadOnlySpan<(string Name, string Text)> files)
    {
        Directory.CreateSymbolicLink(Path.Combine(_folder, "Shaders"), Path.Combine(AppContext.BaseDirectory, "Assets", "Shaders"));
        var catalogue = new StringWriter();
        foreach ((string name, string text) in files)
        {
            File.WriteAllText(Path.Combine(_folder, name), text);
            catalogue.WriteLine($"{Path.GetFileNameWithoutExtension(name)}  {name}");
        }
        File.WriteAllText(Path.Combine(_folder, "catalogue.txt"), catalogue.ToString());
        AssetSystem.Open(_folder);
    }

    /// <summary>Writes a picture beside the other files. Its key is its name without extension.</summary>
    /// <param name="pixels">Rows from the top down.</param>
    internal void AddPicture(string name, int width, params ReadOnlySpan<Color32> pixels)
    {
        var file = new MemoryStream();
        new StbImageWriteSharp.ImageWriter().WritePng(MemoryMarshal.AsBytes(pixels).ToArray(), width, pixels.Length / width,
            StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file);
        AddFile(name, file.ToArray());
    }

    /// <summary>The same for any bytes.</summary>
    internal void AddFile(string name, ReadOnlySpan<byte> bytes)
    {
        File.WriteAllBytes(Path.Combine(_folder, name), bytes);
        File.AppendAllText(Path.Combine(_folder, "catalogue.txt"), $"{Path.GetFileNameWithoutExtension(name)}  {name}\n");
        AssetSystem.Open(_folder);
    }

    /// <summary>Runs frames until something has happened; gives up after a minute.</summary>
    internal static void RunUntil(Func<bool> happened)
    {
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        while (!happened())
        {
            Assert.True(System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds < 60, "nothing happened");
            MainLoop.RunFrame(0.01f);
            Thread.Sleep(0); // the loads work on other threads
        }
    }

    /// <summary>Loads an asset for as long as the folder is in use.</summary>
    internal T Load<T>(string key) where T : EngineObject
    {
        AssetHandle<T> handle = AssetSystem.LoadNow<T>(key);
        _release.Add(handle.Release);
        return handle.Result ?? throw handle.Error!;
    }

    public void Dispose()
    {
        foreach (Action release in _release)
            release();
        AssetSystem.Open(_previous);
        Directory.Delete(_folder, recursive: true);
    }
}
