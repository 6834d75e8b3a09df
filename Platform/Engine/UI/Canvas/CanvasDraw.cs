/*
 * Holds what a run of triangles needs to be drawn: its look, its range of indices, and the shader
 * properties that follow from the look. Looks compare by value, which is how a layer decides
 * whether an element's triangles extend the last run or start a new one.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>How an element is drawn. Neighbours with the same look become one draw.</summary>
internal readonly record struct CanvasLook(Material? Material, Texture? Texture, Texture? AlphaTexture, bool IsClipped, Rect Clip, Vector2 Softness)
{
    /// <summary>
    /// Without clipping, the rectangle and softness are zeroed, so that values left on an element
    /// can't make two equal looks differ and split a run.
    /// </summary>
    internal static CanvasLook Of(CanvasRenderer element, Material? material) => new(
        material,
        element.Texture,
        element.AlphaTexture,
        element.HasRectClipping,
        element.HasRectClipping ? element.ClipRect : default,
        element.HasRectClipping ? element.ClippingSoftness : default);
}

/// <summary>A run of triangles of a layer's mesh that share one look.</summary>
internal readonly record struct CanvasDraw(CanvasLook Look, int IndexStart, int IndexCount)
{
    private static readonly int MainTexture = Shader.PropertyToId("_MainTex");
    private static readonly int AlphaTexture = Shader.PropertyToId("_AlphaTex");
    private static readonly int ClipRect = Shader.PropertyToId("_ClipRect");
    private static readonly int ClipSoftness = Shader.PropertyToId("_ClipSoftness");

    /// <summary>Larger than any canvas: nothing is clipped.</summary>
    private static readonly Vector4 NoClip = new(-1e9f, -1e9f, 1e9f, 1e9f);

    internal void Describe(MaterialPropertyBlock properties)
    {
        // The block may still hold the values of another draw; all four properties are set again
        // below.
        properties.Clear();
        properties.SetTexture(MainTexture, Look.Texture.Alive() ?? Texture2D.White);
        properties.SetTexture(AlphaTexture, Look.AlphaTexture.Alive() ?? Texture2D.White);
        Rect clip = Look.Clip;
        // The shader gets two corners, not a corner and a size: a rectangle at (10, 20) that is
        // 100 wide and 50 high becomes (10, 20, 110, 70).
        properties.SetVector(ClipRect, Look.IsClipped ? new Vector4(clip.X, clip.Y, clip.XMax, clip.YMax) : NoClip);
        properties.SetVector(ClipSoftness, new Vector4(Look.Softness, 0, 0));
    }
}
