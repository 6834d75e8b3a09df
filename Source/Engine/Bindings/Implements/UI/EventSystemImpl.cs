using Engine;
using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>The event system: which one runs, and what lies under the pointer.</summary>
public static partial class EventSystemImpl
{
    public static partial void Bind();

    /// nothing -> twin, or 0
    private static void EventSystem_GetCurrent(MemoryStore store) => SharedInvokeStack.Return(EventSystem.Current.ToNativePointer());

    /// handle event system
    private static void EventSystem_SetCurrent(MemoryStore store) => EventSystem.Current = store.ReadUnityObject<EventSystem>();

    /// handle event system -> array of `RaycastResultData` under the pointer whose event is being delivered, topmost first
    private static void EventSystem_RaycastAll(MemoryStore store)
    {
        var system = store.ReadUnityObject<EventSystem>();
        var hits = new List<RaycastResult>();
        if (system != null)
            system.RaycastAll(UIEH.data_inst as PointerEventData, hits);
        foreach (RaycastResult hit in hits)
            hit.GameObject.ToNativePointer();
        SharedInvokeStack.Return(hits.ConvertAll(static hit => (RaycastResultData)hit), empty_marker: false);
    }

    /// <summary>Answers a hit, after making the twin that it will name.</summary>
    internal static void Return(RaycastResult hit)
    {
        hit.GameObject.ToNativePointer();
        SharedInvokeStack.Return<RaycastResultData>(hit, empty_marker: false);
    }
}
