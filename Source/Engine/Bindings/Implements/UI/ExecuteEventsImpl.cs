using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>Passing the current event on to another object.</summary>
public static partial class ExecuteEventsImpl
{
    public static partial void Bind();

    /// handle object to pass the event on to that is being delivered, int 0 press, 1 release, 2 click -> bool whether a component took it, false outside of a `GODoUIEvent`
    private static void ExecuteEvents_Execute(MemoryStore store)
    {
        var target = store.ReadManagedObject<GameObjectWrapper>();
        int kind = store.Read<int>();
        if (kind is < 0 or > 2)
            SharedInvokeStack.Return(false);
        else
            SharedInvokeStack.Return(UIEvents.Execute(target!.gameObject, UIEventKind.PointerDown + kind, UIEH.data_inst));
    }
}
