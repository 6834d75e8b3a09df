using Engine.UI;

namespace Tulk.Impl;

/// <summary>The corners of a mesh, for the time of the callback in which a text hands them out.</summary>
public static partial class VertexHelperImpl
{
    public static partial void Bind();

    /// handle vertex helper -> int
    private static void VertexHelper_getCurrentVertCount(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<VertexHelperWrapper>();
        SharedInvokeStack.Return(wrapper != null ? wrapper.helper.VertexCount : 0);
    }

    /// handle vertex helper, `UIVertex`, int index
    private static void VertexHelper_SetUIVertex(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<VertexHelperWrapper>();
        var vertex = store.Read<UIVertex>();
        int index = store.Read<int>();
        if (wrapper != null)
            wrapper.helper[index] = vertex;
    }

    /// handle vertex helper, int index -> `UIVertex`
    private static void VertexHelper_PopulateUIVertex(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<VertexHelperWrapper>();
        int index = store.Read<int>();
        SharedInvokeStack.Return(wrapper != null ? wrapper.helper[index] : UIVertex.Default);
    }

    internal static LongPtr PointerOf(VertexHelper helper)
    {
        var wrapper = BindingObjectManager.FindWrapper<VertexHelperWrapper>(helper);
        if (wrapper == null)
            wrapper = new VertexHelperWrapper(helper);
        return wrapper.native_token;
    }
}
