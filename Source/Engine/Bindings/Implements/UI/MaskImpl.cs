using System.Numerics;
using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Mask>;

namespace Tulk.Impl;

/// <summary>Masks in the shape of a graphic.</summary>
public static partial class MaskImpl
{
    public static partial void Bind();

    /// handle mask -> twin, or 0
    private static void Mask_GetRectTransform(MemoryStore store) => Get(store, static mask => mask.RectTransform.ToNativePointer());

    /// handle mask -> bool
    private static void Mask_GetShowMaskGraphic(MemoryStore store) => Get(store, static mask => mask.ShowMaskGraphic);

    /// handle mask -> twin, or 0
    private static void Mask_GetGraphic(MemoryStore store) => Get(store, static mask => mask.Graphic.ToNativePointer());

    /// handle mask, bool
    private static void Mask_SetShowMaskGraphic(MemoryStore store) => Set<bool>(store, static (mask, value) => mask.ShowMaskGraphic = value);

    /// handle mask -> bool
    private static void Mask_MaskEnabled(MemoryStore store) => Get(store, static mask => mask.MaskEnabled);

    /// handle mask, vector2 point, handle camera -> bool
    private static void Mask_IsRaycastLocationValid(MemoryStore store) => UICalls.HitTest(store, static (Mask mask, Vector2 point, Camera camera) => mask.IsRaycastLocationValid(point, camera));
}
