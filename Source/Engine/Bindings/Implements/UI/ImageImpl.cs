using System.Numerics;
using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Image>;

namespace Tulk.Impl;

/// <summary>Images. Their sprites can be exchanged but not taken away.</summary>
public static partial class ImageImpl
{
    public static partial void Bind();

    /// handle image -> twin, or 0
    private static void Image_GetSprite(MemoryStore store) => Get(store, static image => image.Sprite.ToNativePointer());

    /// handle image -> twin, or 0
    private static void Image_GetOverrideSprite(MemoryStore store) => Get(store, static image => image.OverrideSprite.ToNativePointer());

    /// handle image -> int `ImageType`
    private static void Image_GetImageType(MemoryStore store) => Get(store, static image => image.Type);

    /// handle image -> bool
    private static void Image_GetPreserveAspect(MemoryStore store) => Get(store, static image => image.PreserveAspect);

    /// handle image -> bool
    private static void Image_GetFillCenter(MemoryStore store) => Get(store, static image => image.FillCenter);

    /// handle image -> int `FillMethod`
    private static void Image_GetFillMethod(MemoryStore store) => Get(store, static image => image.FillMethod);

    /// handle image -> float
    private static void Image_GetFillAmount(MemoryStore store) => Get(store, static image => image.FillAmount);

    /// handle image -> bool
    private static void Image_GetFillClockwise(MemoryStore store) => Get(store, static image => image.FillClockwise);

    /// handle image -> int
    private static void Image_GetFillOrigin(MemoryStore store) => Get(store, static image => image.FillOrigin);

    /// handle image -> float
    private static void Image_GetAlphaHitTestMinimumThreshold(MemoryStore store) => Get(store, static image => image.AlphaHitThreshold);

    /// handle image -> bool
    private static void Image_GetUseSpriteMesh(MemoryStore store) => Get(store, static image => image.UseSpriteMesh);

    /// handle image -> twin, or 0
    private static void Image_GetMainTexture(MemoryStore store) => Get(store, static image => image.MainTexture.ToNativePointer());

    /// handle image -> bool
    private static void Image_GetHasBorder(MemoryStore store) => Get(store, static image => image.HasBorder);

    /// handle image -> float
    private static void Image_GetPixelsPerUnitMultiplier(MemoryStore store) => Get(store, static image => image.PixelsPerUnitMultiplier);

    /// handle image -> float
    private static void Image_GetPixelsPerUnit(MemoryStore store) => Get(store, static image => image.PixelsPerUnit);

    /// handle image -> twin, or 0
    private static void Image_GetMaterial(MemoryStore store) => Get(store, static image => image.Material.ToNativePointer());

    /// handle image -> float
    private static void Image_GetPreferredHeight(MemoryStore store) => Get(store, static image => image.PreferredHeight);

    /// handle image -> float
    private static void Image_GetPreferredWidth(MemoryStore store) => Get(store, static image => image.PreferredWidth);

    // The default material reads a separate alpha texture too.
    /// nothing -> twin, or 0
    private static void Image_GetDefaultETC1GraphicMaterial(MemoryStore store) => SharedInvokeStack.Return(Graphic.DefaultMaterial.ToNativePointer());

    /// handle image, handle sprite
    private static void Image_SetSprite(MemoryStore store) => UICalls.SetFound(store, static (Image image, Sprite sprite) => image.Sprite = sprite);

    /// handle image, handle sprite
    private static void Image_SetOverrideSprite(MemoryStore store) => UICalls.SetFound(store, static (Image image, Sprite sprite) => image.OverrideSprite = sprite);

    /// handle image, int `ImageType`
    private static void Image_SetType(MemoryStore store) => Set<ImageType>(store, static (image, value) => image.Type = value);

    /// handle image, bool
    private static void Image_SetPreserveAspect(MemoryStore store) => Set<bool>(store, static (image, value) => image.PreserveAspect = value);

    /// handle image, bool
    private static void Image_SetFillCenter(MemoryStore store) => Set<bool>(store, static (image, value) => image.FillCenter = value);

    /// handle image, int `FillMethod`
    private static void Image_SetFillMethod(MemoryStore store) => Set<FillMethod>(store, static (image, value) => image.FillMethod = value);

    /// handle image, float
    private static void Image_SetFillAmount(MemoryStore store) => Set<float>(store, static (image, value) => image.FillAmount = value);

    /// handle image, bool
    private static void Image_SetFillClockwise(MemoryStore store) => Set<bool>(store, static (image, value) => image.FillClockwise = value);

    /// handle image, int
    private static void Image_SetFillOrigin(MemoryStore store) => Set<int>(store, static (image, value) => image.FillOrigin = value);

    /// handle image, float
    private static void Image_SetAlphaHitTestMinimumThreshold(MemoryStore store) => Set<float>(store, static (image, value) => image.AlphaHitThreshold = value);

    /// handle image, bool
    private static void Image_SetUseSpriteMesh(MemoryStore store) => Set<bool>(store, static (image, value) => image.UseSpriteMesh = value);

    /// handle image, float
    private static void Image_SetPixelsPerUnitMultiplier(MemoryStore store) => Set<float>(store, static (image, value) => image.PixelsPerUnitMultiplier = value);

    /// handle image
    private static void Image_DisableSpriteOptimizations(MemoryStore store) => Act(store, static image => image.DisableSpriteOptimizations());

    /// handle image
    private static void Image_OnAfterDeserialize(MemoryStore store) => Act(store, static image => image.OnAfterDeserialize());

    /// handle image
    private static void Image_SetNativeSize(MemoryStore store) => Act(store, static image => image.SetNativeSize());

    /// handle image, vector2 point, handle camera -> bool
    private static void Image_IsRaycastLocationValid(MemoryStore store) => UICalls.HitTest(store, static (Image image, Vector2 point, Camera camera) => image.IsRaycastLocationValid(point, camera));
}
