using Engine.UI;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The corners of a mesh, for the time of the callback in which a text hands them out.</summary>
public static partial class VertexHelperImpl
{
    public static partial void Bind();

    // Helper -> the number of corners; 0 for a missing one.
    private static void VertexHelper_getCurrentVertCount(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<VertexHelperWrapper>();
        SharedInvokeStack.Return(wrapper != null ? wrapper.helper.VertexCount : 0);
    }

    // Helper, corner, index.
    private static void VertexHelper_SetUIVertex(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<VertexHelperWrapper>();
        var vertex = store.Read<UIVertex>();
        int index = store.Read<int>();
        if (wrapper != null)
            wrapper.helper[index] = vertex;
    }

    // Helper, index -> the corner; a plain one for a missing helper.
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
