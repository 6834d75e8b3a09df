namespace Engine.UI;

/// <summary>All enabled graphics, for raycasters to search.</summary>
internal static class GraphicRegistry
{
    private static readonly List<Graphic> Graphics = [];

    internal static List<Graphic> All => Graphics;

    internal static void Add(Graphic graphic) => Graphics.Add(graphic);

    internal static void Remove(Graphic graphic)
    {
        int index = Graphics.LastIndexOf(graphic);
        if (index < 0)
            return;
        Graphics[index] = Graphics[^1]; // order does not matter here: hits are sorted by depth
        Graphics.RemoveAt(Graphics.Count - 1);
    }
}
