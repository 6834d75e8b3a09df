using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Passing the current event on to another object.</summary>
public static partial class ExecuteEventsImpl
{
    public static partial void Bind();

    // Object, 0 press, 1 release, 2 click -> whether a component took it; false for other numbers.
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
