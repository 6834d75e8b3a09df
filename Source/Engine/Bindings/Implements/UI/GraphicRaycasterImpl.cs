using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.GraphicRaycaster>;

namespace Tulk.Impl;

/// <summary>What finds the graphics of a canvas under a pointer.</summary>
public static partial class GraphicRaycasterImpl
{
    public static partial void Bind();

    /// handle graphic raycaster -> int
    private static void GraphicRaycaster_GetSortOrderPriority(MemoryStore store) => Get(store, static raycaster => raycaster.SortOrderPriority);

    /// handle graphic raycaster -> int
    private static void GraphicRaycaster_GetRenderOrderPriority(MemoryStore store) => Get(store, static raycaster => raycaster.RenderOrderPriority);

    /// handle graphic raycaster -> bool
    private static void GraphicRaycaster_GetIgnoreReversedGraphics(MemoryStore store) => Get(store, static raycaster => raycaster.IgnoreReversedGraphics);

    /// handle graphic raycaster -> int `BlockingObjects`
    private static void GraphicRaycaster_GetBlockingObjects(MemoryStore store) => Get(store, static raycaster => raycaster.BlockingObjects);

    /// handle graphic raycaster -> int
    private static void GraphicRaycaster_GetBlockingMask(MemoryStore store) => Get(store, static raycaster => raycaster.BlockingMask);

    /// handle graphic raycaster -> twin, or 0
    private static void GraphicRaycaster_GetEventCamera(MemoryStore store) => Get(store, static raycaster => raycaster.EventCamera.ToNativePointer());

    /// handle graphic raycaster, bool
    private static void GraphicRaycaster_SetIgnoreReversedGraphics(MemoryStore store) => Set<bool>(store, static (raycaster, value) => raycaster.IgnoreReversedGraphics = value);

    /// handle graphic raycaster, int `BlockingObjects`
    private static void GraphicRaycaster_SetBlockingObjects(MemoryStore store) => Set<BlockingObjects>(store, static (raycaster, value) => raycaster.BlockingObjects = value);

    /// handle graphic raycaster, int
    private static void GraphicRaycaster_SetBlockingMask(MemoryStore store) => Set<int>(store, static (raycaster, value) => raycaster.BlockingMask = value);
}
