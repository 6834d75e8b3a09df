using Engine;

namespace Tulk;

/// <summary>Objects that the script names by the int32 handle of their wrapper.</summary>
public sealed partial class MemoryStore
{
    /// <summary>The wrapper, which may be dead: test with <c>== null</c>.</summary>
    public T? ReadManagedObject<T>() where T : BindingObject => BindingObjectManager.Find<T>(DeserializeUnmanaged<int>());

    /// <summary>The engine object of a live wrapper; it may be destroyed: test with <c>== null</c>.</summary>
    public T? ReadUnityObject<T>() where T : EngineObject
    {
        BindingObject? wrapper = BindingObjectManager.Find<BindingObject>(DeserializeUnmanaged<int>());
        return wrapper != null ? wrapper.binder as T : null;
    }
}
