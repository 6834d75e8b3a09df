namespace Engine;

/// <summary>Names a scene. Handle 0 is no scene; the handle of an unloaded scene stays invalid for good.</summary>
public readonly record struct Scene(int Handle)
{
    private SceneState? State => SceneManager.FindState(Handle);

    public bool IsValid => State is not null;

    public string Name => State?.Name ?? "";

    /// <summary>The scene's file below the content folder; empty for a scene made at run time.</summary>
    public string Path => State?.Path ?? "";

    public bool IsLoaded => State?.IsLoaded ?? false;

    /// <summary>Nothing is saved at run time, so no scene ever waits to be saved.</summary>
    public bool IsDirty => false;

    /// <summary>Scenes do not lie inside scenes here: they are loaded side by side.</summary>
    public bool IsSubScene => false;

    /// <summary>The scene's place among those of the content catalogue; -1 for a scene made at run time or none.</summary>
    public int BuildIndex => State is { Path.Length: > 0 } state ? SceneManager.BuildIndexOf(state.Path) : -1;

    public int RootCount => State?.Roots.Count ?? 0;

    public LocalPhysicsMode LocalPhysics => State?.LocalPhysics ?? LocalPhysicsMode.None;

    /// <summary>Appends the roots in their order.</summary>
    public void GetRootObjects(List<GameObject> results)
    {
        if (State is { } state)
            results.AddRange(state.VisibleRoots);
    }
}

/// <summary>What the engine keeps of a scene.</summary>
internal sealed class SceneState(int handle, string name, string path)
{
    internal int Handle { get; } = handle;

    internal string Name { get; } = name;

    internal string Path { get; } = path;

    internal LocalPhysicsMode LocalPhysics { get; init; }

    internal bool IsLoaded { get; set; } = true;

    internal List<GameObject> Roots { get; } = [];

    /// <summary>Holds while the scene is the active one. Null for a scene that leaves the light to the script.</summary>
    internal LightingPlan? Lighting { get; set; }

    /// <summary>Without the objects that the engine keeps for its own work: no search finds those.</summary>
    internal IEnumerable<GameObject> VisibleRoots => Roots.Where(static root => root.HideFlags != HideFlags.HideAndDontSave);

    /// <summary>The files whose assets the scene keeps in memory: its own, and those of scenes merged into it.</summary>
    internal List<AssetFile> Files { get; } = [];
}
