namespace Engine.UI;

/// <summary>States the wishes of its rectangle in place of a text or an image beside it. A negative value leaves theirs.</summary>
public class LayoutElement : LayoutComponent, ILayoutElement, ILayoutIgnorer
{
    [field: Serialized]
    public bool IgnoresLayout
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public float MinWidth
    {
        get;
        set => Change(ref field, Finite(value));
    } = -1;

    [field: Serialized]
    public float MinHeight
    {
        get;
        set => Change(ref field, Finite(value));
    } = -1;

    [field: Serialized]
    public float PreferredWidth
    {
        get;
        set => Change(ref field, Finite(value));
    } = -1;

    [field: Serialized]
    public float PreferredHeight
    {
        get;
        set => Change(ref field, Finite(value));
    } = -1;

    [field: Serialized]
    public float FlexibleWidth
    {
        get;
        set => Change(ref field, Finite(value));
    } = -1;

    [field: Serialized]
    public float FlexibleHeight
    {
        get;
        set => Change(ref field, Finite(value));
    } = -1;

    /// <summary>Texts, images and groups have 0.</summary>
    [field: Serialized]
    public int LayoutPriority
    {
        get;
        set => Change(ref field, value);
    } = 1;

    public void CalculateLayoutInputHorizontal()
    {
    }

    public void CalculateLayoutInputVertical()
    {
    }
}
