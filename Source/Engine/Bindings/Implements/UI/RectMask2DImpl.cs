using System.Numerics;
using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.RectMask2D>;

namespace Tulk.Impl;

/// <summary>Rectangular masks.</summary>
public static partial class RectMask2DImpl
{
    public static partial void Bind();

    /// handle rect mask 2D -> vector4
    private static void RectMask2D_GetPadding(MemoryStore store) => Get(store, static mask => mask.Padding);

    /// handle rect mask 2D, vector4
    private static void RectMask2D_SetPadding(MemoryStore store) => Set<Vector4>(store, static (mask, value) => mask.Padding = value);

    /// handle rect mask 2D -> vector2
    private static void RectMask2D_GetSoftness(MemoryStore store) => Get(store, static mask => new Vector2(mask.Softness.X, mask.Softness.Y));

    /// handle rect mask 2D, vector2
    private static void RectMask2D_SetSoftness(MemoryStore store) => Set<Vector2>(store, static (mask, value) => mask.Softness = new Vector2Int(Truncate(value.X), Truncate(value.Y)));

    /// handle rect mask 2D -> rectangle
    private static void RectMask2D_GetCanvasRect(MemoryStore store) => Get(store, static mask => mask.CanvasRect);

    /// handle rect mask 2D -> twin, or 0
    private static void RectMask2D_GetRectTransform(MemoryStore store) => Get(store, static mask => mask.RectTransform.ToNativePointer());

    /// handle rect mask 2D, vector2 point, handle camera -> bool
    private static void RectMask2D_IsRaycastValid(MemoryStore store) => UICalls.HitTest(store, static (RectMask2D mask, Vector2 point, Camera camera) => mask.IsRaycastLocationValid(point, camera));

    /// handle rect mask 2D
    private static void RectMask2D_PerformClipping(MemoryStore store) => Act(store, static mask => mask.PerformClipping());

    /// handle rect mask 2D
    private static void RectMask2D_UpdateClipSoftness(MemoryStore store) => Act(store, static mask => mask.UpdateClipSoftness());

    // Scripts rely on the smallest number for an infinite one.
    private static int Truncate(float value) => float.IsInfinity(value) ? int.MinValue : (int)value;
}
