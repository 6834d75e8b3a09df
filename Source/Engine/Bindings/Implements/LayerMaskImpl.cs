using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Names and masks of layers.</summary>
public static partial class LayerMaskImpl
{
    public static partial void Bind();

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
