using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// Brings all canvases up to date once a frame, in this order: canvases fit their screens, layout, graphics rebuild
/// their vertices and materials, masks clip, and what changed is turned into draws.
/// </summary>
internal static class CanvasUpdates
{
    private static readonly int ProjectIsLinear = Shader.PropertyToId("_UIProjectIsLinear");
    private static List<Graphic> _dirty = [];
    private static List<Graphic> _rebuilding = [];
    private static readonly List<RectMask2D> Clippers = [];
    private static readonly List<Canvas> Roots = [];
    private static bool _running;

    /// <summary>Root canvases in drawing order, as of the last update.</summary>
    internal static List<Canvas> DrawingOrder => Roots;

    internal static int OrderOf(Canvas root) => Math.Max(0, Roots.IndexOf(root));

    internal static void Add(Graphic graphic) => _dirty.Add(graphic);

    internal static void Add(RectMask2D clipper) => Clippers.Add(clipper);

    internal static void Remove(RectMask2D clipper) => Clippers.Remove(clipper);

    internal static void Run()
    {
        if (_running)
            return; // a callback of this very update asked for it
        _running = true;
        try
        {
            Shader.SetGlobalFloat(ProjectIsLinear, GraphicsSettings.ColorSpace == ColorSpace.Linear ? 1 : 0);
            FindRoots();
            ForEach(Canvas.All, static canvas => canvas.Settle());
            LayoutRebuild.RunMarked();
            ForEach(Roots, static root => root.Painter.MarkUnsnapped());
            RebuildGraphics();
            ForEach(Clippers, static clipper => clipper.PerformClipping());
            RebuildGraphics(); // what has come back into a mask missed its changes
            StencilMaterials.FollowSources();
            ForEach(Roots, static root => root.Painter.Update());
        }
        finally
        {
            _running = false;
        }
    }

    /// <summary>At once, also outside of the update and for hidden ones: whoever places something after that finds the new sizes.</summary>
    internal static void FitToScreen() => ForEach(ObjectRegistry.All<Canvas>(), static canvas => canvas.FitToScreen());

    /// <summary>A callback may end any of them, and one that fails does not stop the others.</summary>
    internal static void ForEach<T>(List<T> components, Action<T> work) where T : Component
    {
        using var snapshot = Snapshot<T>.Of(components);
        foreach (T component in snapshot.Items)
        {
            try
            {
                if (component != null)
                    work(component);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }

    /// <summary>What callbacks mark during the walk is rebuilt in the same update.</summary>
    private static void RebuildGraphics()
    {
        const int maximumRounds = 8;
        for (int round = 0; _dirty.Count > 0 && round < maximumRounds; round++)
        {
            (_dirty, _rebuilding) = (_rebuilding, _dirty);
            ForEach(_rebuilding, static graphic => graphic.Rebuild());
            _rebuilding.Clear();
        }
    }

    private static void FindRoots()
    {
        Roots.Clear();
        foreach (Canvas canvas in Canvas.All)
        {
            if (!canvas.IsRootCanvas)
            {
                canvas.ReleasePainter();
                continue;
            }
            int place = Roots.Count;
            while (place > 0 && Canvas.CompareSorting(Roots[place - 1], canvas) > 0)
                place--;
            Roots.Insert(place, canvas);
        }
    }
}
