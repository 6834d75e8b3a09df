/*
 * Sizes its own rectangle one axis at a time from the LayoutWish of that rectangle, taking the
 * minimum or the preferred size as the axis's mode says. Any other mode leaves the axis alone.
 */
namespace Engine.UI;

/// <summary>Gives its rectangle the size that the elements on its object ask for.</summary>
[SingleComponent]
public class ContentSizeFitter : LayoutComponent, ILayoutSelfController
{
    [field: Serialized]
    public FitMode HorizontalFit
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public FitMode VerticalFit
    {
        get;
        set => Change(ref field, value);
    }

    public void SetLayoutHorizontal() => Fit(0, HorizontalFit);

    public void SetLayoutVertical() => Fit(1, VerticalFit);

    private void Fit(int axis, FitMode mode)
    {
        if (mode is not (FitMode.MinSize or FitMode.PreferredSize))
            return;
        LayoutWish wish = LayoutWish.Of(RectTransform!, axis);
        float size = mode == FitMode.MinSize ? wish.Min : wish.Preferred;
        // An infinite or NaN wish leaves the size as it was.
        if (float.IsFinite(size))
            RectTransform!.SetSize(axis, size);
    }
}
