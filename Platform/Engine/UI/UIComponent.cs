namespace Engine.UI;

/// <summary>The base of the user interface's components: it hears of changes of its rectangle and of the canvas above.</summary>
public abstract class UIComponent : SceneComponent
{
    public RectTransform? RectTransform => Transform as RectTransform;

    /// <summary>The rectangle has another size or pivot.</summary>
    protected virtual void OnDimensionsChanged()
    {
    }

    /// <summary>A canvas above came, went, was switched, or has another scale.</summary>
    protected virtual void OnCanvasHierarchyChanged()
    {
    }

    /// <summary>A group above came, went, or has other settings.</summary>
    protected virtual void OnCanvasGroupChanged()
    {
    }

    internal void CallOnDimensionsChanged() => OnDimensionsChanged();

    internal void CallOnCanvasHierarchyChanged() => OnCanvasHierarchyChanged();

    internal void CallOnCanvasGroupChanged() => OnCanvasGroupChanged();
}
