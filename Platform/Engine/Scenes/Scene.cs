namespace Engine;

/// <summary>Names a scene. Handle 0 is no scene; the handle of an unloaded scene stays invalid for good.</summary>
public readonly record struct Scene(int Handle)
{
    public bool IsValid => SceneManager.FindState(Handle) is not null;

    public string Name => SceneManager.FindState(Handle)?.Name ?? "";

    public string Path => SceneManager.FindState(Handle)?.Path ?? "";

    public bool IsLoaded => SceneManager.FindState(Handle)?.IsLoaded ?? false;

    /// <summary>Appends the roots in their order.</summary>
    public void GetRootObjects(List<GameObject> results)
    {
        if (SceneManager.FindState(Handle) is { } state)
            results.AddRange(state.Roots);
    }
}

/// <summary>What the engine keeps of a scene.</summary>
internal sealed class SceneState(int handle, string name, string path)
{
    internal int Handle { get; } = handle;

    internal string Name { get; set; } = name;

    internal string Path { get; } = path;

    internal bool IsLoaded { get; set; } = true;

    internal List<GameObject> Roots { get; } = [];
}
