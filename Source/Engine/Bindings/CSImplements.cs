namespace Tulk;

/// <summary>The system's own calls.</summary>
public static class CSImplements
{
    public static void ObjectFreeWrapper(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<BindingObject>();
        if (wrapper != null)
            wrapper.Destroy();
    }
}
