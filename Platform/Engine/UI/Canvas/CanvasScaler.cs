using System.Numerics;

namespace Engine.UI;

/// <summary>Gives the root canvas of its object a scale that fits the screen.</summary>
[RequireComponent(typeof(Canvas))]
public class CanvasScaler : UIComponent
{
    // A unit of each kind in inches.
    private static readonly float[] UnitsPerInch = [2.54f, 25.4f, 1, 72, 6];

    public UIScaleMode UiScaleMode;
    public float ReferencePixelsPerUnit = 100;
    public float ScaleFactor = 1;
    public Vector2 ReferenceResolution = new(800, 600);
    public ScreenMatchMode ScreenMatchMode;

    /// <summary>0 follows the screen's width, 1 its height.</summary>
    public float MatchWidthOrHeight;

    [field: Serialized]
    public PhysicalUnit PhysicalUnit
    {
        get;
        set => field = Enum.IsDefined(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "There is no such unit.");
    } = PhysicalUnit.Points;

    /// <summary>Used when the screen does not know its density.</summary>
    public float FallbackScreenDpi = 96;
    public float DefaultSpriteDpi = 96;

    /// <summary>For canvases in the world: pixels that texts have for each unit.</summary>
    public float DynamicPixelsPerUnit = 1;

    protected override void OnEnable() => Apply();

    protected override void OnDisable()
    {
        if (GameObject.GetComponent<Canvas>() is not { } canvas)
            return;
        canvas.ScaleFactor = 1;
        canvas.ReferencePixelsPerUnit = 100;
    }

    /// <summary>Whenever the canvases are brought up to date.</summary>
    internal void Apply()
    {
        if (GameObject.GetComponent<Canvas>() is not { IsRootCanvas: true } canvas)
            return;
        canvas.ReferencePixelsPerUnit = ReferencePixelsPerUnit;
        if (canvas.RenderMode == CanvasRenderMode.WorldSpace)
        {
            canvas.ScaleFactor = DynamicPixelsPerUnit;
            return;
        }
        switch (UiScaleMode)
        {
            case UIScaleMode.ConstantPixelSize:
                canvas.ScaleFactor = ScaleFactor;
                break;
            case UIScaleMode.ScaleWithScreenSize:
                canvas.ScaleFactor = ScaleFor(canvas.RenderingDisplaySize);
                break;
            case UIScaleMode.ConstantPhysicalSize:
                float dpi = Screen.Dpi > 0 ? Screen.Dpi : FallbackScreenDpi;
                float unitsPerInch = UnitsPerInch[(int)PhysicalUnit];
                canvas.ScaleFactor = dpi / unitsPerInch;
                canvas.ReferencePixelsPerUnit = ReferencePixelsPerUnit * unitsPerInch / DefaultSpriteDpi;
                break;
        }
    }

    private float ScaleFor(Vector2 screen)
    {
        Vector2 ratio = screen / ReferenceResolution;
        return ScreenMatchMode switch
        {
            ScreenMatchMode.Expand => Math.Min(ratio.X, ratio.Y),
            ScreenMatchMode.Shrink => Math.Max(ratio.X, ratio.Y),

            // Between the logarithms: twice the width at half the height then meets in the middle.
            _ => MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), MatchWidthOrHeight)),
        };
    }
}
