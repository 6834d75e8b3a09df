using Engine;

namespace Tulk.Impl;

/// <summary>Names and masks of layers.</summary>
public static partial class LayerMaskImpl
{
    public static partial void Bind();

    /// int layer -> text
    private static void LayerMask_LayerToName(MemoryStore store) => SharedInvokeStack.Return(Layers.ToName(store.Read<int>()));

    /// text name -> int
    private static void LayerMask_NameToLayer(MemoryStore store) => SharedInvokeStack.Return(Layers.FromName(store.ReadStringByPointer()));

    /// array of inline text names -> int mask of those that there are
    private static void LayerMask_GetMask(MemoryStore store)
    {
        string?[]? names = null;
        store.Read(ref names);
        ArgumentNullException.ThrowIfNull(names);
        SharedInvokeStack.Return(Layers.Mask(names!));
    }
}
