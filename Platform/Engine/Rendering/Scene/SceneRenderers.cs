namespace Engine;

/// <summary>All enabled renderers of the scenes. Main thread.</summary>
internal static class SceneRenderers
{
    private static readonly List<Renderer> Enabled = [];

    internal static IReadOnlyList<Renderer> All => Enabled;

    internal static void Add(Renderer renderer)
    {
        renderer.SceneIndex = Enabled.Count;
        Enabled.Add(renderer);
    }

    internal static void Remove(Renderer renderer)
    {
        int place = renderer.SceneIndex;
        if (place < 0)
            return;
        Renderer last = Enabled[^1];
        Enabled[place] = last;
        last.SceneIndex = place;
        Enabled.RemoveAt(Enabled.Count - 1);
        renderer.SceneIndex = -1;
    }

    internal static void MarkChanged(Renderer renderer)
    {
    }
}
