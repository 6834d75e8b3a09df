using Engine.UI;

namespace Tulk.Impl;

/// <summary>What finds the graphics of a canvas under a pointer.</summary>
public static class GraphicRaycasterImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_GetSortOrderPriority, GraphicRaycaster_GetSortOrderPriority);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_GetRenderOrderPriority, GraphicRaycaster_GetRenderOrderPriority);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_GetIgnoreReversedGraphics, GraphicRaycaster_GetIgnoreReversedGraphics);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_GetBlockingObjects, GraphicRaycaster_GetBlockingObjects);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_GetBlockingMask, GraphicRaycaster_GetBlockingMask);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_GetEventCamera, GraphicRaycaster_GetEventCamera);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_SetIgnoreReversedGraphics, GraphicRaycaster_SetIgnoreReversedGraphics);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_SetBlockingObjects, GraphicRaycaster_SetBlockingObjects);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicRaycaster_SetBlockingMask, GraphicRaycaster_SetBlockingMask);
    }

    private static void GraphicRaycaster_GetSortOrderPriority(MemoryStore store) => Get(store, static raycaster => raycaster.SortOrderPriority);
    private static void GraphicRaycaster_GetRenderOrderPriority(MemoryStore store) => Get(store, static raycaster => raycaster.RenderOrderPriority);
    private static void GraphicRaycaster_GetIgnoreReversedGraphics(MemoryStore store) => Get(store, static raycaster => raycaster.IgnoreReversedGraphics);
    private static void GraphicRaycaster_GetBlockingObjects(MemoryStore store) => Get(store, static raycaster => raycaster.BlockingObjects);
    private static void GraphicRaycaster_GetBlockingMask(MemoryStore store) => Get(store, static raycaster => raycaster.BlockingMask);
    private static void GraphicRaycaster_GetEventCamera(MemoryStore store) => Get(store, static raycaster => raycaster.EventCamera.ToNativePointer());
    private static void GraphicRaycaster_SetIgnoreReversedGraphics(MemoryStore store) => Set<bool>(store, static (raycaster, value) => raycaster.IgnoreReversedGraphics = value);
    private static void GraphicRaycaster_SetBlockingObjects(MemoryStore store) => Set<BlockingObjects>(store, static (raycaster, value) => raycaster.BlockingObjects = value);
    private static void GraphicRaycaster_SetBlockingMask(MemoryStore store) => Set<int>(store, static (raycaster, value) => raycaster.BlockingMask = value);

    private static void Get<T>(MemoryStore store, Func<GraphicRaycaster, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<GraphicRaycaster, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
