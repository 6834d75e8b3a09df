using System.Numerics;

namespace Engine.UI;

/// <summary>
/// Lays rectangles out. A change marks the topmost layout group above it; the marked trees are laid out once a frame,
/// before graphics are rebuilt.
/// </summary>
public static class LayoutRebuild
{
    /// <summary>Each level of rectangles that fit themselves inside a group that goes by their size takes one more pass.</summary>
    private const int MaximumPasses = 8;

    private static readonly List<RectTransform> Marked = [];
    private static readonly HashSet<RectTransform> IsMarked = [];

    /// <summary>The rectangles that set their own size, as the running pass found them.</summary>
    private static readonly List<(RectTransform Rect, Vector2 Size)> SelfSized = [];
    private static readonly List<RectTransform> Due = [];
    private static RectTransform? _running;
    private static bool _repeats;

    /// <summary>How many passes have run, for measuring.</summary>
    internal static long Passes { get; private set; }

    /// <summary>The heights are still those of the layout before, since they are settled after the widths.</summary>
    internal static bool IsFirstPass { get; private set; }

    /// <summary>Marks what the layout of a rectangle depends on.</summary>
    public static void Mark(RectTransform? rect)
    {
        if (rect == null || !rect.GameObject.ActiveInHierarchy)
            return;
        RectTransform? root = FindRoot(rect);

        // What a layout changes in its own tree is no reason for another one.
        if (root != null && (_running == null || !root.IsChildOf(_running)) && IsMarked.Add(root))
            Marked.Add(root);
    }

    /// <summary>Lays a tree out now. From a callback of a running layout it is only marked.</summary>
    public static void Force(RectTransform root)
    {
        if (_running != null)
        {
            Mark(root);
            return;
        }
        _running = root;
        try
        {
            int passes = 0;
            do
                RunPass(root, isFirst: passes == 0);
            while (++passes < MaximumPasses && root != null && (_repeats || SelfSized.Exists(static s => s.Rect != null && s.Rect.Rect.Size != s.Size)));
        }
        finally
        {
            (_running, IsFirstPass) = (null, false);
            SelfSized.Clear();
        }
    }

    /// <summary>For an element that has learnt from its height that it needs another width.</summary>
    internal static void RepeatPass() => _repeats = true;

    /// <summary>Marks a parent whose children have changed, when it arranges them.</summary>
    internal static void MarkGroup(Transform? parent)
    {
        if (parent != null && parent is RectTransform rect && HasActive<ILayoutGroup>(rect))
            Mark(rect);
    }

    /// <summary>Lays out what was marked, outer trees first. What callbacks mark meanwhile waits for the next call.</summary>
    internal static void RunMarked()
    {
        if (Marked.Count == 0 || Due.Count > 0 || _running != null)
            return;
        Due.AddRange(Marked);
        Marked.Clear();
        Due.Sort(static (a, b) => Depth(a) - Depth(b));
        foreach (RectTransform root in Due)
        {
            try
            {
                if (IsMarked.Remove(root) && root != null)
                    Force(root);
            }
            catch (Exception error)
            {
                Log.Exception(error, root);
            }
        }
        Due.Clear();
    }

    private static void RunPass(RectTransform root, bool isFirst)
    {
        Passes++;
        (IsFirstPass, _repeats) = (isFirst, false);
        SelfSized.Clear();
        Calculate(root, horizontal: true);
        Control(root, horizontal: true);
        Calculate(root, horizontal: false);
        Control(root, horizontal: false);
    }

    /// <summary>The topmost rectangle of an unbroken chain of layout groups, or the rectangle itself when it sets its own size.</summary>
    private static RectTransform? FindRoot(RectTransform rect)
    {
        RectTransform? root = null;
        for (RectTransform? level = rect.Parent as RectTransform; level != null && HasActive<ILayoutGroup>(level); level = level.Parent as RectTransform)
            root = level;
        return root.Alive() ?? (HasActive<ILayoutController>(rect) ? rect : null);
    }

    private static bool HasActive<T>(RectTransform rect) where T : class
    {
        foreach (Component component in rect.GameObject.ComponentList)
        {
            if (component is T and Behaviour { IsActiveAndEnabled: true })
                return true;
        }
        return false;
    }

    private static int Depth(RectTransform rect)
    {
        int depth = 0;
        for (Transform? level = rect.Parent; level != null; level = level.Parent)
            depth++;
        return depth;
    }

    /// <summary>Children first: the wishes of a group come from theirs.</summary>
    private static void Calculate(RectTransform rect, bool horizontal)
    {
        if (rect == null || !rect.GameObject.ActiveInHierarchy)
            return;
        if (horizontal)
        {
            IsMarked.Remove(rect); // a tree inside this one is laid out with it
            if (rect != _running && HasActive<ILayoutSelfController>(rect))
                SelfSized.Add((rect, rect.Rect.Size));
        }
        foreach (Transform child in rect)
        {
            if (child is RectTransform childRect)
                Calculate(childRect, horizontal);
        }
        foreach (Component component in rect.GameObject.ComponentList)
        {
            if (component is not (ILayoutElement element and Behaviour { IsActiveAndEnabled: true }))
                continue;
            if (horizontal)
                element.CalculateLayoutInputHorizontal();
            else
                element.CalculateLayoutInputVertical();
        }
    }

    /// <summary>Own size first, then the children's, then theirs.</summary>
    private static void Control(RectTransform rect, bool horizontal)
    {
        if (rect == null || !rect.GameObject.ActiveInHierarchy)
            return;
        ControlWith<ILayoutSelfController>(rect, horizontal);
        ControlWith<ILayoutGroup>(rect, horizontal);
        foreach (Transform child in rect)
        {
            if (child is RectTransform childRect)
                Control(childRect, horizontal);
        }
    }

    private static void ControlWith<T>(RectTransform rect, bool horizontal) where T : class, ILayoutController
    {
        // Graphics tell the script of their new sizes, and that may destroy anything meanwhile.
        for (int i = 0; rect != null && i < rect.GameObject.ComponentList.Count; i++)
        {
            if (rect.GameObject.ComponentList[i] is not (T controller and Behaviour { IsActiveAndEnabled: true }))
                continue;
            if (horizontal)
                controller.SetLayoutHorizontal();
            else
                controller.SetLayoutVertical();
        }
    }
}
