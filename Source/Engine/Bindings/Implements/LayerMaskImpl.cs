using Engine;

namespace Tulk.Impl;

/// <summary>Names and masks of layers.</summary>
public static class LayerMaskImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.LayerMask_LayerToName, LayerMask_LayerToName);
        ManagedInvokeBridge.Bind(MethodSigCS.LayerMask_NameToLayer, LayerMask_NameToLayer);
        ManagedInvokeBridge.Bind(MethodSigCS.LayerMask_GetMask, LayerMask_GetMask);
    }

    private static void LayerMask_LayerToName(MemoryStore store) => SharedInvokeStack.Return(Layers.ToName(store.Read<int>()));

    private static void LayerMask_NameToLayer(MemoryStore store) => SharedInvokeStack.Return(Layers.FromName(store.ReadStringByPointer()));

    // Array of names -> the mask of those that there are. No array is an error.
    private static void LayerMask_GetMask(MemoryStore store)
    {
        string?[]? names = null;
        store.Read(ref names);
        ArgumentNullException.ThrowIfNull(names);
        SharedInvokeStack.Return(Layers.Mask(names!));
    }
}
