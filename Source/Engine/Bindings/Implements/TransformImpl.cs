using Engine;

namespace Tulk.Impl;

/// <summary>Children, parents and path search. The script names a transform by the handle of its game object.</summary>
public static partial class TransformImpl
{
    public static partial void Bind();

    /// handle parent, int index -> twin of the child, or 0
    private static void Transform_GetChild(MemoryStore store)
    {
        var parent = store.ReadManagedObject<GameObjectWrapper>();
        int index = store.Read<int>();

        GameObject? child = null;
        if (parent != null)
        {
            try
            {
                child = parent.transform.GetChild(index).GameObject;
            }
            catch (Exception error)
            {
                Log.Warning("Transform_GetChild failed: " + error.Message);
            }
        }
        SharedInvokeStack.Return(child.ToNativePointer());
    }

    /// handle object, text path -> twin of the object found, or 0
    private static void Transform_Find(MemoryStore store)
    {
        var start = store.ReadManagedObject<GameObjectWrapper>();
        string path = store.ReadStringByPointer();
        SharedInvokeStack.Return(OwnerPointer(start!.transform.Find(path)));
    }

    /// handle child -> twin of the parent, or 0
    private static void Transform_GetParent(MemoryStore store)
    {
        var child = store.ReadManagedObject<GameObjectWrapper>();
        SharedInvokeStack.Return(OwnerPointer(child != null ? child.transform.Parent : null));
    }

    /// handle child, handle parent or 0, bool keep the world pose
    private static void Transform_SetParent(MemoryStore store)
    {
        var child = store.ReadManagedObject<GameObjectWrapper>();
        var parent = store.ReadManagedObject<GameObjectWrapper>();
        bool worldPositionStays = store.Read<bool>();
        if (child != null)
            child.transform.SetParent(parent != null ? parent.transform : null, worldPositionStays);
    }

    private static LongPtr OwnerPointer(Transform? transform) => transform != null ? transform.GameObject.ToNativePointer() : 0;
}
