namespace Engine.UI;

/// <summary>
/// A component that tells how large its rectangle would like to be. A negative value means that it has no wish. Of
/// several on one object the one with the highest priority counts.
/// </summary>
public interface ILayoutElement
{
    float MinWidth { get; }

    float PreferredWidth { get; }

    float FlexibleWidth { get; }

    float MinHeight { get; }

    float PreferredHeight { get; }

    float FlexibleHeight { get; }

    int LayoutPriority { get; }

    /// <summary>Children have been asked before; widths are asked and set before heights.</summary>
    void CalculateLayoutInputHorizontal();

    void CalculateLayoutInputVertical();
}

/// <summary>A component that sets rectangles.</summary>
public interface ILayoutController
{
    void SetLayoutHorizontal();

    void SetLayoutVertical();
}

/// <summary>Sets the rectangles of its object's children.</summary>
public interface ILayoutGroup : ILayoutController;

/// <summary>Sets the rectangle of its own object.</summary>
public interface ILayoutSelfController : ILayoutController;

/// <summary>Keeps its object out of the layout of the group above.</summary>
public interface ILayoutIgnorer
{
    bool IgnoresLayout { get; }
}
