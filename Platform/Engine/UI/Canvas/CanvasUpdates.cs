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
            foreach (Canvas root in Roots)
            {
                if (root != null) // a callback of an element may have ended it
                    root.FitToScreen();
            }
            LayoutRebuild.RunMarked();
            foreach (Canvas root in Roots)
            {
                if (root != null)
                    root.Painter.MarkUnsnapped();
            }
            RebuildGraphics();
            using (var clippers = Snapshot<RectMask2D>.Of(Clippers))
            {
                foreach (RectMask2D clipper in clippers.Items)
                {
                    if (clipper != null)
                        clipper.PerformClipping();
                }
            }
            RebuildGraphics(); // what has come back into a mask missed its changes
            foreach (Canvas root in Roots)
            {
                if (root != null)
                    root.Painter.Update();
            }
        }
        finally
        {
            _running = false;
        }
    }

    /// <summary>What callbacks mark during the walk is rebuilt in the same update.</summary>
    private static void RebuildGraphics()
    {
        const int maximumRounds = 8;
        for (int round = 0; _dirty.Count > 0 && round < maximumRounds; round++)
        {
            (_dirty, _rebuilding) = (_rebuilding, _dirty);
            foreach (Graphic graphic in _rebuilding)
            {
                try
                {
                    if (graphic != null)
                        graphic.Rebuild();
                }
                catch (Exception error)
                {
                    Log.Exception(error, graphic);
                }
            }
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
