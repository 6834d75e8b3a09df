namespace Engine.UI;

/// <summary>A component that takes part in layout: whatever changes about it has its rectangle laid out again.</summary>
[RequireComponent(typeof(RectTransform))]
public abstract class LayoutComponent : UIComponent
{
    protected override void OnEnable() => LayoutRebuild.Mark(RectTransform);

    protected override void OnDisable() => LayoutRebuild.Mark(RectTransform);

    private protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkLayout();
    }

    private protected void MarkLayout()
    {
        if (IsActiveAndEnabled)
            LayoutRebuild.Mark(RectTransform);
    }
}
