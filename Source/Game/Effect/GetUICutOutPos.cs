using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.UI;

namespace Game;

/// <summary>
/// Tells the material of the image beside it where on the screen another image lies, for a shader such as UI/CutOut to leave
/// a hole there. All images with that material get the same hole.
/// </summary>
public sealed class GetUICutOutPos : SceneComponent
{
    private static readonly int PivotId = Shader.PropertyToId("_RectPivot");
    private static readonly int WidthId = Shader.PropertyToId("_RectWidth");
    private static readonly int HeightId = Shader.PropertyToId("_RectHeight");
    private static readonly int PivotOffsetId = Shader.PropertyToId("_RectPivotOffset");

    private Material? mat;
    private Canvas? canvas;

    /// <summary>Where the image lies now: the hole does not follow it.</summary>
    public void SetCutOut(Image? image)
    {
        if (mat == null)
            FindParts(); // an event of the scene can come before the start
        if (mat == null || this.Lacks(image, "image to cut out"))
            return;
        RectTransform rect = image.RectTransform!;
        float scale = canvas != null ? canvas.ScaleFactor : 1;
        mat.SetVector(PivotId, new Vector4(GetPivotScreenPos(rect, canvas), 0, 0));
        mat.SetFloat(WidthId, scale * rect.Rect.Width);
        mat.SetFloat(HeightId, scale * rect.Rect.Height);
        mat.SetVector(PivotOffsetId, new Vector4(rect.Pivot, 0, 0));
    }

    /// <summary>In pixels from the lower left.</summary>
    public static Vector2 GetPivotScreenPos(RectTransform rect, Canvas? canvas)
    {
        Camera? camera = GetCanvasCamera(rect, canvas);
        return (camera != null ? camera.WorldToScreenPoint(rect.Position) : rect.Position).AsVector2();
    }

    /// <summary>None where the world's units are pixels already. The canvas alone decides.</summary>
    public static Camera? GetCanvasCamera(RectTransform rect, Canvas? canvas) =>
        canvas == null || canvas.RenderMode == CanvasRenderMode.ScreenSpaceOverlay ? null : canvas.RootCanvas.WorldCamera;

    protected override void Start() => FindParts();

    private void FindParts()
    {
        Image? own = GetComponent<Image>();
        if (!this.Lacks(own, "image"))
            mat = own.Material;
        canvas = GameObject.GetComponentInParent<Canvas>(includeInactive: true);
    }
}
