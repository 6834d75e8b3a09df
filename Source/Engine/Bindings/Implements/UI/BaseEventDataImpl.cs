using Engine;
using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>The event that is being delivered, whatever its kind. Outside of one these calls fail.</summary>
public static partial class BaseEventDataImpl
{
    public static partial void Bind();

    /// nothing -> bool
    private static void BaseEventData_getIsUsed(MemoryStore store) => SharedInvokeStack.Return(Data.IsUsed);

    /// nothing -> twin, or 0
    private static void BaseEventData_getSelectedObject(MemoryStore store) => SharedInvokeStack.Return(Data.SelectedObject.ToNativePointer());

    /// handle selected object
    private static void BaseEventData_setSelectedObject(MemoryStore store) => Data.SelectedObject = store.ReadUnityObject<GameObject>();

    /// nothing
    private static void BaseEventData_Reset(MemoryStore store) => Data.Reset();

    /// nothing
    private static void BaseEventData_Use(MemoryStore store) => Data.Use();

    private static BaseEventData Data => UIEH.Delivered<BaseEventData>();
}
