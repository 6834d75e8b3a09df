using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.Canvas>;

namespace Tulk.Impl;

/// <summary>Canvases: what they are drawn on, in which order and how large.</summary>
public static partial class CanvasImpl
{
    public static partial void Bind();

    /// handle canvas -> int `CanvasShaderChannels`
    private static void Canvas_GetAdditionalShaderChannels(MemoryStore store) => Get(store, static canvas => canvas.AdditionalShaderChannels);

    /// handle canvas -> int
    private static void Canvas_GetCachedSortingLayerValue(MemoryStore store) => Get(store, static canvas => canvas.CachedSortingLayerValue);

    /// handle canvas -> bool
    private static void Canvas_IsRootCanvas(MemoryStore store) => Get(store, static canvas => canvas.IsRootCanvas);

    /// handle canvas -> float
    private static void Canvas_GetNormalizedSortingGridSize(MemoryStore store) => Get(store, static canvas => canvas.NormalizedSortingGridSize);

    /// handle canvas -> bool
    private static void Canvas_GetOverridePixelPerfect(MemoryStore store) => Get(store, static canvas => canvas.OverridePixelPerfect);

    /// handle canvas -> bool
    private static void Canvas_GetOverrideSorting(MemoryStore store) => Get(store, static canvas => canvas.OverrideSorting);

    /// handle canvas -> bool
    private static void Canvas_GetPixelPerfect(MemoryStore store) => Get(store, static canvas => canvas.PixelPerfect);

    /// handle canvas -> rectangle
    private static void Canvas_GetPixelRect(MemoryStore store) => Get(store, static canvas => canvas.PixelRect);

    /// handle canvas -> float
    private static void Canvas_GetPlaneDistance(MemoryStore store) => Get(store, static canvas => canvas.PlaneDistance);

    /// handle canvas -> float
    private static void Canvas_GetReferencePixelsPerUnit(MemoryStore store) => Get(store, static canvas => canvas.ReferencePixelsPerUnit);

    /// handle canvas -> vector2
    private static void Canvas_GetRenderingDisplaySize(MemoryStore store) => Get(store, static canvas => canvas.RenderingDisplaySize);

    /// handle canvas -> int `CanvasRenderMode`
    private static void Canvas_GetRenderMode(MemoryStore store) => Get(store, static canvas => canvas.RenderMode);

    /// handle canvas -> int
    private static void Canvas_GetRenderOrder(MemoryStore store) => Get(store, static canvas => canvas.RenderOrder);

    /// handle canvas -> twin, or 0
    private static void Canvas_GetRootCanvas(MemoryStore store) => Get(store, static canvas => canvas.RootCanvas.ToNativePointer());

    /// handle canvas -> float
    private static void Canvas_GetScaleFactor(MemoryStore store) => Get(store, static canvas => canvas.ScaleFactor);

    /// handle canvas -> int
    private static void Canvas_GetSortingLayerID(MemoryStore store) => Get(store, static canvas => canvas.SortingLayerId);

    /// handle canvas -> text
    private static void Canvas_GetSortingLayerName(MemoryStore store) => UICalls.GetText(store, static (Canvas canvas) => canvas.SortingLayerName);

    /// handle canvas -> int
    private static void Canvas_GetSortingOrder(MemoryStore store) => Get(store, static canvas => canvas.SortingOrder);

    /// handle canvas -> int
    private static void Canvas_GetTargetDisplay(MemoryStore store) => Get(store, static canvas => canvas.TargetDisplay);

    /// handle canvas -> bool
    private static void Canvas_GetVertexColorAlwaysGammaSpace(MemoryStore store) => Get(store, static canvas => canvas.VertexColorAlwaysGammaSpace);

    /// handle canvas -> int `StandaloneResize`
    private static void Canvas_GetUpdateRectTransformForStandalone(MemoryStore store) => Get(store, static canvas => canvas.UpdateRectTransformForStandalone);

    /// handle canvas -> twin, or 0
    private static void Canvas_GetWorldCamera(MemoryStore store) => Get(store, static canvas => canvas.WorldCamera.ToNativePointer());

    /// handle canvas, int `CanvasShaderChannels`
    private static void Canvas_SetAdditionalShaderChannels(MemoryStore store) => Set<CanvasShaderChannels>(store, static (canvas, value) => canvas.AdditionalShaderChannels = value);

    /// handle canvas, float
    private static void Canvas_SetNormalizedSortingGridSize(MemoryStore store) => Set<float>(store, static (canvas, value) => canvas.NormalizedSortingGridSize = value);

    /// handle canvas, bool
    private static void Canvas_SetOverridePixelPerfect(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.OverridePixelPerfect = value);

    /// handle canvas, bool
    private static void Canvas_SetOverrideSorting(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.OverrideSorting = value);

    /// handle canvas, bool
    private static void Canvas_SetPixelPerfect(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.PixelPerfect = value);

    /// handle canvas, float
    private static void Canvas_SetPlaneDistance(MemoryStore store) => Set<float>(store, static (canvas, value) => canvas.PlaneDistance = value);

    /// handle canvas, float
    private static void Canvas_SetReferencePixelsPerUnit(MemoryStore store) => Set<float>(store, static (canvas, value) => canvas.ReferencePixelsPerUnit = value);

    /// handle canvas, int `CanvasRenderMode`
    private static void Canvas_SetRenderMode(MemoryStore store) => Set<CanvasRenderMode>(store, static (canvas, value) => canvas.RenderMode = value);

    /// handle canvas, int
    private static void Canvas_SetSortingLayerID(MemoryStore store) => Set<int>(store, static (canvas, value) => canvas.SortingLayerId = value);

    /// handle canvas, inline text
    private static void Canvas_SetSortingLayerName(MemoryStore store) => UICalls.SetText(store, static (Canvas canvas, string name) => canvas.SortingLayerName = name);

    /// handle canvas, int
    private static void Canvas_SetSortingOrder(MemoryStore store) => Set<int>(store, static (canvas, value) => canvas.SortingOrder = value);

    /// handle canvas, int
    private static void Canvas_SetTargetDisplay(MemoryStore store) => Set<int>(store, static (canvas, value) => canvas.TargetDisplay = value);

    /// handle canvas, bool
    private static void Canvas_SetVertexColorAlwaysGammaSpace(MemoryStore store) => Set<bool>(store, static (canvas, value) => canvas.VertexColorAlwaysGammaSpace = value);

    /// handle canvas, int `StandaloneResize`
    private static void Canvas_SetUpdateRectTransformForStandalone(MemoryStore store) => Set<StandaloneResize>(store, static (canvas, value) => canvas.UpdateRectTransformForStandalone = value);

    /// handle canvas, handle camera
    private static void Canvas_SetWorldCamera(MemoryStore store) => UICalls.SetFound(store, static (Canvas canvas, Camera camera) => canvas.WorldCamera = camera);

    /// nothing
    private static void Canvas_ForceUpdateCanvases(MemoryStore store) => Canvas.UpdateAll();

    /// nothing -> twin, or 0
    private static void Canvas_GetDefaultCanvasMaterial(MemoryStore store) => SharedInvokeStack.Return(Graphic.DefaultMaterial.ToNativePointer());

    // The default material reads a separate alpha texture too.
    /// nothing -> twin, or 0
    private static void Canvas_GetETC1SupportedCanvasMaterial(MemoryStore store) =>
        SharedInvokeStack.Return(Graphic.DefaultMaterial.ToNativePointer());
}
