using System.Numerics;

namespace Engine.UI;

/// <summary>The base of the user interface's components: it hears of changes of its rectangle and of the canvas above.</summary>
public abstract class UIComponent : SceneComponent
{
    private static List<UIComponent>? s_elements;

    public RectTransform? RectTransform => Transform as RectTransform;

    /// <summary>
    /// Its object is seen, and what lies on it is laid out. As a tree wakes, the callbacks of the upper objects come while the
    /// lower ones, though active, are not that far.
    /// </summary>
    private protected bool IsShown => HasEnabled || !Enabled && GameObject.ActiveInHierarchy;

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

    /// <summary>For settings that rectangles are computed from: one that is no number would never leave them again.</summary>
    private protected static float Finite(float value) =>
        float.IsFinite(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A finite number is expected.");

    private protected static Vector2 Finite(Vector2 value) => new(Finite(value.X), Finite(value.Y));

    /// <summary>Calls the elements on an object and below it, without those that have never been active.</summary>
    internal static void TellAll(GameObject root, Action<UIComponent> tell)
    {
        List<UIComponent> elements = s_elements ?? []; // the callbacks may begin another round
        s_elements = null;
        root.GetComponentsInChildren(elements, includeInactive: true);
        foreach (UIComponent element in elements)
        {
            if (element.HasWoken && !element.IsDestroyed)
                tell(element);
        }
        elements.Clear();
        s_elements = elements;
    }

    internal void CallOnDimensionsChanged() => OnDimensionsChanged();

    internal void CallOnCanvasHierarchyChanged() => OnCanvasHierarchyChanged();

    internal void CallOnCanvasGroupChanged() => OnCanvasGroupChanged();
}
