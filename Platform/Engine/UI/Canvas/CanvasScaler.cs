/*
 * Turns settings and the screen's size or density into the scale factor and reference pixels per
 * unit of the root canvas on the same object. Each setter, like enabling and disabling, asks the
 * canvas to fit its screen, and Apply writes the results to the canvas as part of that fitting.
 * World canvases take a fixed factor; the others go by the scale mode.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>Gives the root canvas of its object a scale that fits the screen.</summary>
[RequireComponent(typeof(Canvas))]
public class CanvasScaler : UIComponent
{
    // A unit of each kind in inches.
    private static readonly float[] UnitsPerInch = [2.54f, 25.4f, 1, 72, 6];

    [field: Serialized]
    public UIScaleMode UiScaleMode
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public float ReferencePixelsPerUnit
    {
        get;
        set => Change(ref field, value);
    } = 100;

    [field: Serialized]
    public float ScaleFactor
    {
        get;
        set => Change(ref field, value);
    } = 1;

    [field: Serialized]
    public Vector2 ReferenceResolution
    {
        get;
        set => Change(ref field, value);
    } = new(800, 600);

    [field: Serialized]
    public ScreenMatchMode ScreenMatchMode
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>0 follows the screen's width, 1 its height.</summary>
    [field: Serialized]
    public float MatchWidthOrHeight
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public PhysicalUnit PhysicalUnit
    {
        get;
        // The check runs before Change is called, so an undefined unit leaves the old one in
        // place. Apply uses the value as an index into UnitsPerInch.
        set => Change(ref field, Enum.IsDefined(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "There is no such unit."));
    } = PhysicalUnit.Points;

    /// <summary>Used when the screen does not know its density.</summary>
    [field: Serialized]
    public float FallbackScreenDpi
    {
        get;
        set => Change(ref field, value);
    } = 96;

    [field: Serialized]
    public float DefaultSpriteDpi
    {
        get;
        set => Change(ref field, value);
    } = 96;

    /// <summary>For canvases in the world: pixels that texts have for each unit.</summary>
    [field: Serialized]
    public float DynamicPixelsPerUnit
    {
        get;
        set => Change(ref field, value);
    } = 1;

    protected override void OnEnable() => FitCanvas();

    protected override void OnDisable() => FitCanvas();

    /// <summary>Whenever the canvas fits its screen.</summary>
    internal void Apply()
    {
        // A canvas nested in another keeps its values, as only the root is scaled.
        if (GameObject.GetComponent<Canvas>() is not { IsRootCanvas: true } canvas)
            return;
        // Written before the mode is looked at, so it holds for world canvases too; only
        // ConstantPhysicalSize replaces it further down.
        canvas.ReferencePixelsPerUnit = ReferencePixelsPerUnit;
        if (canvas == null)
            return; // by a listener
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
                // At 96 dots and 72 units per inch this is 96 / 72 = 1.33 pixels for each unit.
                canvas.ScaleFactor = dpi / unitsPerInch;
                // With the defaults and 72 units per inch: 100 * 72 / 96 = 75.
                canvas.ReferencePixelsPerUnit = ReferencePixelsPerUnit * unitsPerInch / DefaultSpriteDpi;
                break;
        }
    }

    /// <summary>
    /// Refits even when the value stays the same.
    /// </summary>
    private void Change<T>(ref T field, T value)
    {
        field = value;
        FitCanvas();
    }

    private void FitCanvas() => GameObject.GetComponent<Canvas>().Alive()?.FitToScreen();

    private float ScaleFor(Vector2 screen)
    {
        Vector2 ratio = screen / ReferenceResolution;
        // A 1600 x 600 screen against 800 x 600 gives the ratios 2 and 1. Expand takes 1, so the
        // canvas is never smaller than the reference; Shrink takes 2, so it is never larger. A
        // match of 0.5 gives 2^0.5 = 1.41.
        return ScreenMatchMode switch
        {
            ScreenMatchMode.Expand => Math.Min(ratio.X, ratio.Y),
            ScreenMatchMode.Shrink => Math.Max(ratio.X, ratio.Y),

            // Between the logarithms: twice the width at half the height then meets in the middle.
            _ => MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), MatchWidthOrHeight)),
        };
    }
}
