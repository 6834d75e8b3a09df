namespace Engine.UI;

/// <summary>
/// The order in which Tab goes through the controls. The children of an object are read like a page, in rows from the
/// top and each row from the left, and each with all that is below it: so a column is finished before the next begins.
/// </summary>
internal static class TabOrder
{
    /// <param name="step">1 forwards, -1 backwards.</param>
    internal static Selectable? Next(Selectable from, int step, bool wraps)
    {
        List<Selectable> controls = [.. CanvasUpdates.DrawingOrder.Where(static root => root != null).SelectMany(root => Read(root.Transform))];
        int place = controls.IndexOf(from);
        return place < 0 ? null : controls.ElementAtOrDefault(wraps ? (place + step + controls.Count) % controls.Count : place + step);
    }

    private static List<Selectable> Read(Transform level)
    {
        if (!level.GameObject.ActiveInHierarchy || level.GetComponent<Canvas>() is { Enabled: false })
            return [];
        List<(Rect Area, List<Selectable> Controls)> parts = [];
        foreach (Transform child in level)
        {
            if (Read(child) is { Count: > 0 } inner)
                parts.Add((AreaOf(child, level), inner));
        }

        List<Selectable> controls = level.GetComponent<Selectable>() is { IsNavigable: true } own ? [own] : [];
        while (parts.Count > 0)
        {
            // A row is the topmost part with all whose middle lies beside it.
            Rect first = parts.MaxBy(static part => part.Area.YMax).Area;
            ILookup<bool, (Rect Area, List<Selectable> Controls)> isBelow = parts.ToLookup(part => part.Area != first && part.Area.Center.Y < first.Y);
            controls.AddRange(isBelow[false].OrderBy(static part => part.Area.X).SelectMany(static part => part.Controls));
            parts = [.. isBelow[true]];
        }
        return controls;
    }

    private static Rect AreaOf(Transform child, Transform parent) =>
        child is RectTransform rect ? RectTools.BoundsIn(parent, rect) : new Rect(child.LocalPosition.X, child.LocalPosition.Y, 0, 0);
}
