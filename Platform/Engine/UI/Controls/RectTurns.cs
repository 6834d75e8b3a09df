using System.Numerics;

namespace Engine.UI;

/// <summary>Turns the arrangement of a tree of rectangles. Its root stays where it is.</summary>
internal static class RectTurns
{
    /// <summary>What lay along x lies along y afterwards, and the other way round.</summary>
    internal static void SwapAxes(RectTransform root)
    {
        Vector2 size = root.Rect.Size;
        root.SetSize(0, size.Y);
        root.SetSize(1, size.X);
        ForAllBelow(root, static rect =>
        {
            rect.SetAnchors(Swap(rect.AnchorMin), Swap(rect.AnchorMax));
            rect.Pivot = Swap(rect.Pivot);
            rect.SizeDelta = Swap(rect.SizeDelta);
            rect.AnchoredPosition = Swap(rect.AnchoredPosition);
        });
    }

    internal static void MirrorChildren(RectTransform root, int axis) => ForAllBelow(root, rect => Mirror(rect, axis));

    /// <summary>Brings one rectangle to the other side of its parent's middle.</summary>
    internal static void Mirror(RectTransform rect, int axis)
    {
        Vector2 min = rect.AnchorMin, max = rect.AnchorMax, pivot = rect.Pivot, position = rect.AnchoredPosition;
        (min[axis], max[axis]) = (1 - max[axis], 1 - min[axis]);
        pivot[axis] = 1 - pivot[axis];
        position[axis] = -position[axis];
        rect.SetAnchors(min, max);
        rect.Pivot = pivot;
        rect.AnchoredPosition = position;
    }

    private static Vector2 Swap(Vector2 value) => new(value.Y, value.X);

    private static void ForAllBelow(Transform root, Action<RectTransform> turn)
    {
        foreach (Transform child in root)
        {
            if (child is not RectTransform rect)
                continue;
            turn(rect);
            ForAllBelow(rect, turn);
        }
    }
}
