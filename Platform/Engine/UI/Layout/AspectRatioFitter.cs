using System.Numerics;

namespace Engine.UI;

/// <summary>Keeps the shape of its rectangle.</summary>
[SingleComponent]
public class AspectRatioFitter : LayoutComponent, ILayoutSelfController
{
    private const float ExtremeRatio = 1000;

    [field: Serialized]
    public AspectMode AspectMode
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Width divided by height. It counts from 1/1000 to 1000.</summary>
    [field: Serialized]
    public float AspectRatio
    {
        get;
        set => Change(ref field, Finite(value));
    } = 1;

    /// <summary>False for a mode that needs a rectangle above where there is none.</summary>
    public bool IsAspectModeValid => AspectMode is not (AspectMode.FitInParent or AspectMode.EnvelopeParent) || Transform.Parent is RectTransform;

    public void SetLayoutHorizontal() => Fit();

    /// <summary>Again, since the height is only known now.</summary>
    public void SetLayoutVertical() => Fit();

    private void Fit()
    {
        RectTransform rect = RectTransform!;
        float ratio = Math.Clamp(AspectRatio, 1 / ExtremeRatio, ExtremeRatio);
        switch (AspectMode)
        {
            case AspectMode.WidthControlsHeight:
                rect.SetSize(1, rect.Rect.Width / ratio);
                break;
            case AspectMode.HeightControlsWidth:
                rect.SetSize(0, rect.Rect.Height * ratio);
                break;
            case AspectMode.FitInParent or AspectMode.EnvelopeParent when rect.Parent is RectTransform parent:
                Vector2 room = parent.Rect.Size;
                float width = AspectMode == AspectMode.FitInParent ? Math.Min(room.X, room.Y * ratio) : Math.Max(room.X, room.Y * ratio);

                // Stretched, so that it hears of each change of the parent's size.
                rect.SetAnchors(Vector2.Zero, Vector2.One);
                if (rect == null)
                    return; // told of the new size, the script has destroyed it
                rect.AnchoredPosition = Vector2.Zero;
                rect.SizeDelta = new Vector2(width, width / ratio) - room;
                break;
        }
    }
}
