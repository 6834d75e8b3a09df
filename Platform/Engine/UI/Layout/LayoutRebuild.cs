namespace Engine.UI;

/// <summary>
/// Lays rectangles out. A change marks the topmost layout group above it; the marked trees are laid out once a frame,
/// before graphics are rebuilt.
/// </summary>
public static class LayoutRebuild
{
    private static readonly List<RectTransform> Marked = [];
    private static readonly HashSet<RectTransform> IsMarked = [];

    /// <summary>Marks what the layout of a rectangle depends on.</summary>
    public static void Mark(RectTransform? rect)
    {
        if (rect == null || !rect!.GameObject.ActiveInHierarchy)
            return;
        RectTransform? root = FindRoot(rect);
        if (root != null && IsMarked.Add(root))
            Marked.Add(root);
    }

    /// <summary>Lays a tree out now.</summary>
    public static void Force(RectTransform root)
    {
        Calculate(root, horizontal: true);
        Control(root, horizontal: true);
        Calculate(root, horizontal: false);
        Control(root, horizontal: false);
    }

    /// <summary>Lays out what was marked, outer trees first. What that marks again waits for the next frame's call.</summary>
    internal static void RunMarked()
    {
        if (Marked.Count == 0)
            return;
        RectTransform[] roots = [.. Marked.Where(static r => r != null).OrderBy(Depth)];
        Marked.Clear();
        IsMarked.Clear();
        foreach (RectTransform root in roots)
        {
            try
            {
                if (root != null)
                    Force(root);
            }
            catch (Exception error)
            {
                Log.Exception(error, root);
            }
        }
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
        if (!rect.GameObject.ActiveInHierarchy || !HasActive<ILayoutElement>(rect) && !HasActive<ILayoutGroup>(rect) && rect.ChildCount == 0)
            return;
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
        if (!rect.GameObject.ActiveInHierarchy)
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
        foreach (Component component in rect.GameObject.ComponentList)
        {
            if (component is not (T controller and Behaviour { IsActiveAndEnabled: true }))
                continue;
            if (horizontal)
                controller.SetLayoutHorizontal();
            else
                controller.SetLayoutVertical();
        }
    }
}
