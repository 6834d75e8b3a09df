namespace Engine;

/// <summary>
/// A loaded file, or one that is loading: its main asset, its named parts, and the files that these need. It counts its
/// users (handles, scenes, scene objects and other files) and ends everything it made when the last one goes.
/// </summary>
internal sealed class AssetFile
{
    private static readonly Lock Gate = new();
    private static readonly Dictionary<string, AssetFile> Shared = new(StringComparer.Ordinal);

    private readonly TaskCompletionSource _loading = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly List<AssetFile> _needed = [];
    private readonly List<EngineObject> _owned = [];
    private readonly Dictionary<string, EngineObject> _parts = new(StringComparer.Ordinal);
    private readonly string? _bundle;
    private int _users = 1;

    private AssetFile(AssetCatalogue.Entry entry) => (Path, FullPath, _bundle) = (entry.File, entry.FullPath, entry.Bundle);

    /// <summary>Relative to the content folder, or to its bundle.</summary>
    internal string Path { get; }

    internal string FullPath { get; }

    /// <summary>The name that the file's main asset gets when the file gives it none.</summary>
    internal string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    internal Task Loading => _loading.Task;

    /// <summary>Set by the file's reader when its load ends.</summary>
    internal EngineObject? Main { get; private set; }

    /// <summary>How much of the file's own reading is done, 0 to 1.</summary>
    internal float OwnProgress { get; set; }

    internal static int SharedCount
    {
        get
        {
            lock (Gate)
                return Shared.Count;
        }
    }

    internal float Progress
    {
        get
        {
            lock (Gate)
            {
                float sum = OwnProgress;
                foreach (AssetFile file in _needed)
                    sum += file.Progress;
                return sum / (1 + _needed.Count);
            }
        }
    }

    /// <summary>The one copy of a file that all its users share; it starts to load when it has none yet. Any thread.</summary>
    internal static AssetFile Use(AssetCatalogue.Entry entry)
    {
        var file = new AssetFile(entry);
        lock (Gate)
        {
            if (Shared.TryGetValue(file.FullPath, out AssetFile? known))
            {
                known._users++;
                return known;
            }
            Shared.Add(file.FullPath, file);
        }
        file.Start();
        return file;
    }

    /// <summary>A copy for one user alone: a scene can be loaded many times.</summary>
    internal static AssetFile UseAlone(AssetCatalogue.Entry entry)
    {
        var file = new AssetFile(entry);
        file.Start();
        return file;
    }

    /// <summary>The full path of a file that this one names. A file of a bundle can name none outside it.</summary>
    internal string Beside(string name)
    {
        string path = System.IO.Path.Combine(System.IO.Path.GetDirectoryName(FullPath)!, name);
        return _bundle is null ? path : ContentPaths.Below(_bundle, path);
    }

    /// <summary>One more user of a file that is in use.</summary>
    internal AssetFile UseAgain()
    {
        lock (Gate)
            _users++;
        return this;
    }

    /// <summary>Loads another file as long as this one lives, and waits until it is there.</summary>
    internal async Task<EngineObject> Need(AssetCatalogue.Entry entry)
    {
        AssetFile other = Use(entry);
        bool circular;
        lock (Gate)
        {
            circular = other.NeedsWithoutLock(this);
            if (!circular)
                _needed.Add(other);
        }
        if (circular)
        {
            other.Release();
            throw new AssetLoadException($"{entry.File} needs {Path} in turn.");
        }
        await other.Loading;
        return other.Pick(entry.Part);
    }

    /// <summary>Adds this loaded file and all that it needs, however indirectly.</summary>
    internal void AddWithNeeded(HashSet<AssetFile> files)
    {
        if (!files.Add(this))
            return;
        foreach (AssetFile file in _needed)
            file.AddWithNeeded(files);
    }

    internal EngineObject Pick(string? part)
    {
        if (part is null)
            return Main!;
        return _parts.TryGetValue(part, out EngineObject? found)
            ? found
            : throw new AssetLoadException($"{Path} has no part '{part}'. It has: {string.Join(", ", _parts.Keys)}.");
    }

    /// <summary>The object ends with the file. Giving it twice does no harm.</summary>
    internal T Own<T>(T made) where T : EngineObject
    {
        made.SourceFile = this;
        lock (Gate)
            _owned.Add(made);
        return made;
    }

    internal void AddPart(string name, EngineObject part)
    {
        if (!_parts.TryAdd(name, Own(part)))
            throw new AssetLoadException($"{Path} has two parts of the name '{name}'.");
    }

    /// <summary>Main thread.</summary>
    internal void Release()
    {
        lock (Gate)
        {
            if (--_users > 0)
                return;
            if (Shared.TryGetValue(FullPath, out AssetFile? shared) && ReferenceEquals(shared, this))
                Shared.Remove(FullPath);
        }
        if (Loading.IsCompleted)
            End();
        else
            Loading.ContinueWith(_ => MainThreadQueue.Post(End), TaskContinuationOptions.ExecuteSynchronously);
    }

    private void Start() => Task.Run(Load);

    private async Task Load()
    {
        try
        {
            if (!File.Exists(FullPath))
                throw new AssetLoadException($"{Path}: the file is missing.");
            Main = await AssetReaders.Find(Path)(this);
            if (AssetReaders.FinderByName(Main.GetType()) is null) // shaders stay for the whole run: others find them by name
            {
                Own(Main);
                if (Main.Name.Length == 0)
                    Main.Name = Name;
            }
            await HandToDevice();
            OwnProgress = 1;
            _loading.SetResult();
        }
        catch (Exception error)
        {
            _loading.SetException(error as AssetLoadException ?? new AssetLoadException($"{Path}: {error.Message}", error));
        }
    }

    /// <summary>Gives pictures and shapes to the device piece by piece, so that the first drawing need not do it all.</summary>
    private async Task HandToDevice()
    {
        foreach (EngineObject made in _owned)
        {
            if (made is not IDeviceAsset asset)
                continue;
            await LoadSlices.Next();
            asset.HandToDevice();
        }
    }

    private void End()
    {
        for (int i = _owned.Count - 1; i >= 0; i--)
            EngineObject.DestroyImmediate(_owned[i]);
        _owned.Clear();
        foreach (AssetFile file in _needed)
            file.Release();
        _needed.Clear();
    }

    private bool NeedsWithoutLock(AssetFile target) =>
        ReferenceEquals(this, target) || _needed.Exists(file => file.NeedsWithoutLock(target));
}
