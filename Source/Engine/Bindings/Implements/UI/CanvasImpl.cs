using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>Canvases: what they are drawn on, in which order and how large.</summary>
public static class CanvasImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetAdditionalShaderChannels, Canvas_GetAdditionalShaderChannels);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetCachedSortingLayerValue, Canvas_GetCachedSortingLayerValue);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_IsRootCanvas, Canvas_IsRootCanvas);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetNormalizedSortingGridSize, Canvas_GetNormalizedSortingGridSize);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetOverridePixelPerfect, Canvas_GetOverridePixelPerfect);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetOverrideSorting, Canvas_GetOverrideSorting);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetPixelPerfect, Canvas_GetPixelPerfect);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetPixelRect, Canvas_GetPixelRect);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetPlaneDistance, Canvas_GetPlaneDistance);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetReferencePixelsPerUnit, Canvas_GetReferencePixelsPerUnit);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetRenderingDisplaySize, Canvas_GetRenderingDisplaySize);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetRenderMode, Canvas_GetRenderMode);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetRenderOrder, Canvas_GetRenderOrder);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetRootCanvas, Canvas_GetRootCanvas);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetScaleFactor, Canvas_GetScaleFactor);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetSortingLayerID, Canvas_GetSortingLayerID);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetSortingLayerName, Canvas_GetSortingLayerName);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetSortingOrder, Canvas_GetSortingOrder);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetTargetDisplay, Canvas_GetTargetDisplay);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetVertexColorAlwaysGammaSpace, Canvas_GetVertexColorAlwaysGammaSpace);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetUpdateRectTransformForStandalone, Canvas_GetUpdateRectTransformForStandalone);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetWorldCamera, Canvas_GetWorldCamera);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetAdditionalShaderChannels, Canvas_SetAdditionalShaderChannels);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetNormalizedSortingGridSize, Canvas_SetNormalizedSortingGridSize);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetOverridePixelPerfect, Canvas_SetOverridePixelPerfect);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetOverrideSorting, Canvas_SetOverrideSorting);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetPixelPerfect, Canvas_SetPixelPerfect);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetPlaneDistance, Canvas_SetPlaneDistance);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetReferencePixelsPerUnit, Canvas_SetReferencePixelsPerUnit);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetRenderMode, Canvas_SetRenderMode);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetSortingLayerID, Canvas_SetSortingLayerID);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetSortingLayerName, Canvas_SetSortingLayerName);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetSortingOrder, Canvas_SetSortingOrder);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetTargetDisplay, Canvas_SetTargetDisplay);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetVertexColorAlwaysGammaSpace, Canvas_SetVertexColorAlwaysGammaSpace);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetUpdateRectTransformForStandalone, Canvas_SetUpdateRectTransformForStandalone);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_SetWorldCamera, Canvas_SetWorldCamera);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_ForceUpdateCanvases, Canvas_ForceUpdateCanvases);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetDefaultCanvasMaterial, Canvas_GetDefaultCanvasMaterial);
        ManagedInvokeBridge.Bind(MethodSigCS.Canvas_GetETC1SupportedCanvasMaterial, Canvas_GetETC1SupportedCanvasMaterial);
    }

    private static void Canvas_GetAdditionalShaderChannels(MemoryStore store) => Get(store, static canvas => canvas.AdditionalShaderChannels);
    private static void Canvas_GetCachedSortingLayerValue(MemoryStore store) => Get(store, static canvas => canvas.CachedSortingLayerValue);
    private static void Canvas_IsRootCanvas(MemoryStore store) => Get(store, static canvas => canvas.IsRootCanvas);
    private static void Canvas_GetNormalizedSortingGridSize(MemoryStore store) => Get(store, static canvas => canvas.NormalizedSortingGridSize);
    private static void Canvas_GetOverridePixelPerfect(MemoryStore store) => Get(store, static canvas => canvas.OverridePixelPerfect);
    private static void Canvas_GetOverrideSorting(MemoryStore store) => Get(store, static canvas => canvas.OverrideSorting);
    private static void Canvas_GetPixelPerfect(MemoryStore store) => Get(store, static canvas => canvas.PixelPerfect);
    private static void Canvas_GetPixelRect(MemoryStore store) => Get(store, static canvas => canvas.PixelRect);
    private static void Canvas_GetPlaneDistance(MemoryStore store) => Get(store, static canvas => canvas.PlaneDistance);
    private static void Canvas_GetReferencePixelsPerUnit(MemoryStore store) => Get(store, static canvas => canvas.ReferencePixelsPerUnit);
    private static void Canvas_GetRenderingDisplaySize(MemoryStore store) => Get(store, static canvas => canvas.RenderingDisplaySize);
    private static void Canvas_GetRenderMode(MemoryStore store) => Get(store, static canvas => canvas.RenderMode);
    private static void Canvas_GetRenderOrder(MemoryStore store) => Get(store, static canvas => canvas.RenderOrder);
    private static void Canvas_GetRootCanvas(MemoryStore store) => Get(store, static canvas => canvas.RootCanvas.ToNativePointer());
    private static void Canvas_GetScaleFactor(MemoryStore store) => Get(store, static canvas => canvas.ScaleFactor);
    private static void Canvas_GetSortingLayerID(MemoryStore store) => Get(store, static canvas => canvas.SortingLayerId);
    private static void Canvas_GetSortingLayerName(MemoryStore store) => UICalls.GetText(store, static (Canvas canvas) => canvas.SortingLayerName);
    private static void Canvas_GetSortingOrder(MemoryStore store) => Get(store, static canvas => canvas.SortingOrder);
    private static void Canvas_GetTargetDisplay(MemoryStore store) => Get(store, static canvas => canvas.TargetDisplay);
    private static void Canvas_GetVertexColorAlwaysGammaSpace(MemoryStore store) => Get(store, static canvas => canvas.VertexColorAlwaysGammaSpace);
    private static void Canvas_GetUpdateRectTransformForStandalone(MemoryStore store) => Get(store, static canvas => canvas.UpdateRectTransformForStandalone);
    private static void Canvas_GetWorldCamera(MemoryStore store) => Get(store, static canvas => canvas.WorldCamera.ToNativePointer());
    private static void Canvas_SetAdditionalShaderChannels(MemoryStore store) => Set<CanvasShaderChannels>(store, static (canvas, value) => canvas.AdditionalShaderChannels = value);
    private static void Canvas_SetNormalizedSortingGridSize(MemoryStore store) => Set<float>(store, static (canvas, value) => canvas.NormalizedSortingGridSize = value);
    private static void Canvas_SetOverridePixelPerfect(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.OverridePixelPerfect = value);
    private static void Canvas_SetOverrideSorting(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.OverrideSorting = value);
    private static void Canvas_SetPixelPerfect(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.PixelPerfect = value);
    private static void Canvas_SetPlaneDistance(MemoryStore store) => Set<float>(store, static (canvas, value) => canvas.PlaneDistance = value);
    private static void Canvas_SetReferencePixelsPerUnit(MemoryStore store) => Set<float>(store, static (canvas, value) => canvas.ReferencePixelsPerUnit = value);
    private static void Canvas_SetRenderMode(MemoryStore store) => Set<CanvasRenderMode>(store, static (canvas, value) => canvas.RenderMode = value);
    private static void Canvas_SetSortingLayerID(MemoryStore store) => Set<int>(store, static (canvas, value) => canvas.SortingLayerId = value);
    private static void Canvas_SetSortingLayerName(MemoryStore store) => UICalls.SetText(store, static (Canvas canvas, string name) => canvas.SortingLayerName = name);
    private static void Canvas_SetSortingOrder(MemoryStore store) => Set<int>(store, static (canvas, value) => canvas.SortingOrder = value);
    private static void Canvas_SetTargetDisplay(MemoryStore store) => Set<int>(store, static (canvas, value) => canvas.TargetDisplay = value);
    private static void Canvas_SetVertexColorAlwaysGammaSpace(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.VertexColorAlwaysGammaSpace = value);
    private static void Canvas_SetUpdateRectTransformForStandalone(MemoryStore store) => Set<StandaloneResize>(store, static (canvas, value) => canvas.UpdateRectTransformForStandalone = value);
    private static void Canvas_SetWorldCamera(MemoryStore store) => UICalls.SetFound(store, static (Canvas canvas, Camera camera) => canvas.WorldCamera = camera);
    private static void Canvas_ForceUpdateCanvases(MemoryStore store) => Canvas.UpdateAll();
    private static void Canvas_GetDefaultCanvasMaterial(MemoryStore store) => SharedInvokeStack.Return(Graphic.DefaultMaterial.ToNativePointer());

    // The default material reads a separate alpha texture too.
    private static void Canvas_GetETC1SupportedCanvasMaterial(MemoryStore store) =>
        SharedInvokeStack.Return(Graphic.DefaultMaterial.ToNativePointer());

    private static void Get<T>(MemoryStore store, Func<Canvas, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<Canvas, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
