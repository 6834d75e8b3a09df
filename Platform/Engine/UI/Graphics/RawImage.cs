/*
 * Draws a texture as one quad over the graphic's pixel-adjusted rectangle, with the UV rectangle
 * choosing which part is shown. The setters store only a changed value and mark what depends on
 * it: a texture affects vertices and material, a UV rectangle the vertices alone.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>Shows a texture, or a part of it.</summary>
public class RawImage : MaskableGraphic
{
    [Serialized] private Texture? _texture;
    [Serialized] private Rect _uvRect = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => _texture != null ? _texture : null;
        set
        {
            if (ReferenceEquals(_texture, value))
                return;
            _texture = value;
            MarkVertices();
            MarkMaterial();
        }
    }

    public Rect UvRect
    {
        get => _uvRect;
        set
        {
            if (_uvRect == value)
                return;
            _uvRect = value;
            MarkVertices();
        }
    }

    public override Texture? MainTexture =>
        Texture is { } texture ? texture : Material is { } material && material.MainTexture != null ? material.MainTexture : Texture2D.White;

    public override void SetNativeSize()
    {
        if (MainTexture is not { } texture)
            return;
        RectTransform rect = RectTransform!;
        // Coinciding anchors make SizeDelta the size itself, so a texture 256 wide with a UV width
        // of 0.5 gives a rectangle 128 wide.
        rect.AnchorMax = rect.AnchorMin;
        rect.SizeDelta = new Vector2(
            MathF.Round(texture.Width * _uvRect.Width),
            MathF.Round(texture.Height * _uvRect.Height));
    }

    protected override void PopulateMesh(VertexHelper mesh)
    {
        Rect area = PixelAdjustedRect;
        mesh.AddQuad(area.Min, area.Max, (Color32)Color, _uvRect.Min, _uvRect.Max);
    }
}
