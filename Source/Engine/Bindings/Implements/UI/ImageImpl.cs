using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Images. Their sprites can be exchanged but not taken away.</summary>
public static partial class ImageImpl
{
    public static partial void Bind();

    private static void Image_GetSprite(MemoryStore store) => Get(store, static image => image.Sprite.ToNativePointer());
    private static void Image_GetOverrideSprite(MemoryStore store) => Get(store, static image => image.OverrideSprite.ToNativePointer());
    private static void Image_GetImageType(MemoryStore store) => Get(store, static image => image.Type);
    private static void Image_GetPreserveAspect(MemoryStore store) => Get(store, static image => image.PreserveAspect);
    private static void Image_GetFillCenter(MemoryStore store) => Get(store, static image => image.FillCenter);
    private static void Image_GetFillMethod(MemoryStore store) => Get(store, static image => image.FillMethod);
    private static void Image_GetFillAmount(MemoryStore store) => Get(store, static image => image.FillAmount);
    private static void Image_GetFillClockwise(MemoryStore store) => Get(store, static image => image.FillClockwise);
    private static void Image_GetFillOrigin(MemoryStore store) => Get(store, static image => image.FillOrigin);
    private static void Image_GetAlphaHitTestMinimumThreshold(MemoryStore store) => Get(store, static image => image.AlphaHitThreshold);
    private static void Image_GetUseSpriteMesh(MemoryStore store) => Get(store, static image => image.UseSpriteMesh);
    private static void Image_GetMainTexture(MemoryStore store) => Get(store, static image => image.MainTexture.ToNativePointer());
    private static void Image_GetHasBorder(MemoryStore store) => Get(store, static image => image.HasBorder);
    private static void Image_GetPixelsPerUnitMultiplier(MemoryStore store) => Get(store, static image => image.PixelsPerUnitMultiplier);
    private static void Image_GetPixelsPerUnit(MemoryStore store) => Get(store, static image => image.PixelsPerUnit);
    private static void Image_GetMaterial(MemoryStore store) => Get(store, static image => image.Material.ToNativePointer());
    private static void Image_GetPreferredHeight(MemoryStore store) => Get(store, static image => image.PreferredHeight);
    private static void Image_GetPreferredWidth(MemoryStore store) => Get(store, static image => image.PreferredWidth);

    // The default material reads a separate alpha texture too.
    private static void Image_GetDefaultETC1GraphicMaterial(MemoryStore store) => SharedInvokeStack.Return(Graphic.DefaultMaterial.ToNativePointer());

    private static void Image_SetSprite(MemoryStore store) => UICalls.SetFound(store, static (Image image, Sprite sprite) => image.Sprite = sprite);
    private static void Image_SetOverrideSprite(MemoryStore store) => UICalls.SetFound(store, static (Image image, Sprite sprite) => image.OverrideSprite = sprite);
    private static void Image_SetType(MemoryStore store) => Set<ImageType>(store, static (image, value) => image.Type = value);
    private static void Image_SetPreserveAspect(MemoryStore store) => Set<bool>(store, static (image, value) => image.PreserveAspect = value);
    private static void Image_SetFillCenter(MemoryStore store) => Set<bool>(store, static (image, value) => image.FillCenter = value);
    private static void Image_SetFillMethod(MemoryStore store) => Set<FillMethod>(store, static (image, value) => image.FillMethod = value);
    private static void Image_SetFillAmount(MemoryStore store) => Set<float>(store, static (image, value) => image.FillAmount = value);
    private static void Image_SetFillClockwise(MemoryStore store) => Set<bool>(store, static (image, value) => image.FillClockwise = value);
    private static void Image_SetFillOrigin(MemoryStore store) => Set<int>(store, static (image, value) => image.FillOrigin = value);
    private static void Image_SetAlphaHitTestMinimumThreshold(MemoryStore store) => Set<float>(store, static (image, value) => image.AlphaHitThreshold = value);
    private static void Image_SetUseSpriteMesh(MemoryStore store) => Set<bool>(store, static (image, value) => image.UseSpriteMesh = value);
    private static void Image_SetPixelsPerUnitMultiplier(MemoryStore store) => Set<float>(store, static (image, value) => image.PixelsPerUnitMultiplier = value);
    private static void Image_DisableSpriteOptimizations(MemoryStore store) => ComponentCalls.Act<Image>(store, static image => image.DisableSpriteOptimizations());
    private static void Image_OnAfterDeserialize(MemoryStore store) => ComponentCalls.Act<Image>(store, static image => image.OnAfterDeserialize());
    private static void Image_SetNativeSize(MemoryStore store) => ComponentCalls.Act<Image>(store, static image => image.SetNativeSize());
    private static void Image_IsRaycastLocationValid(MemoryStore store) => UICalls.HitTest(store, static (Image image, Vector2 point, Camera camera) => image.IsRaycastLocationValid(point, camera));

    private static void Get<T>(MemoryStore store, Func<Image, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<Image, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
