namespace Tulk;

/// <summary>The system's own calls.</summary>
public static partial class CSImplements
{
    public static partial void Bind();

    /// handle of anything
    public static void ObjectFreeWrapper(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<BindingObject>();
        if (wrapper != null)
            wrapper.Destroy();
    }
}
