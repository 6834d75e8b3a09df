using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>Masks in the shape of a graphic.</summary>
public static class MaskImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Mask_GetRectTransform, Mask_GetRectTransform);
        ManagedInvokeBridge.Bind(MethodSigCS.Mask_GetShowMaskGraphic, Mask_GetShowMaskGraphic);
        ManagedInvokeBridge.Bind(MethodSigCS.Mask_GetGraphic, Mask_GetGraphic);
        ManagedInvokeBridge.Bind(MethodSigCS.Mask_SetShowMaskGraphic, Mask_SetShowMaskGraphic);
        ManagedInvokeBridge.Bind(MethodSigCS.Mask_MaskEnabled, Mask_MaskEnabled);
        ManagedInvokeBridge.Bind(MethodSigCS.Mask_IsRaycastLocationValid, Mask_IsRaycastLocationValid);
    }

    private static void Mask_GetRectTransform(MemoryStore store) => Get(store, static mask => mask.RectTransform.ToNativePointer());
    private static void Mask_GetShowMaskGraphic(MemoryStore store) => Get(store, static mask => mask.ShowMaskGraphic);
    private static void Mask_GetGraphic(MemoryStore store) => Get(store, static mask => mask.Graphic.ToNativePointer());
    private static void Mask_SetShowMaskGraphic(MemoryStore store) => Set<bool>(store, static (mask, value) => mask.ShowMaskGraphic = value);
    private static void Mask_MaskEnabled(MemoryStore store) => Get(store, static mask => mask.MaskEnabled);
    private static void Mask_IsRaycastLocationValid(MemoryStore store) => UICalls.HitTest(store, static (Mask mask, Vector2 point, Camera camera) => mask.IsRaycastLocationValid(point, camera));

    private static void Get<T>(MemoryStore store, Func<Mask, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<Mask, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
