using Engine;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>
/// Scene objects: making, finding, naming and destroying them. A call for an object that is missing fails and gets no
/// answer, unless its line says otherwise.
/// </summary>
public static partial class GOImpl
{
    public static partial void Bind();

    /// handle object -> int instance id, 0 for a missing object
    private static void GO_GetInstanceID(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        SharedInvokeStack.Return(go != null ? go.InstanceId : 0);
    }

    /// handle object, int old physics events, int new physics events
    private static void GO_EventChanged(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        Type? removed = PhysicsListener(store.Read<int>());
        Type? added = PhysicsListener(store.Read<int>());
        if (removed is not null)
            EngineObject.DestroyImmediate(go!.GetComponent(removed));
        if (added is not null)
            go!.AddComponent(added);
    }

    /// handle object, int old interface events, int new interface events
    private static void GO_UIEventChanged(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        int oldSet = store.Read<int>();
        int newSet = store.Read<int>();
        UIEH.UpdateListener(go, oldSet, newSet);
    }

    /// twin, text name -> handle
    private static void GO_AllocWithName(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        string name = store.ReadStringByPointer();
        var go = new GameObject(name);
        try
        {
            SharedInvokeStack.Return(new GameObjectWrapper(go, twin).managed_token);
        }
        catch
        {
            EngineObject.DestroyImmediate(go);
            throw;
        }
    }

    /// handle object -> text
    private static void GO_GetName(MemoryStore store) => SharedInvokeStack.Return(store.ReadUnityObject<GameObject>()!.Name);

    /// handle object, text name
    private static void GO_SetName(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        go!.Name = store.ReadStringByPointer();
    }

    /// handle object -> int
    private static void GO_GetLayer(MemoryStore store) => SharedInvokeStack.Return(store.ReadUnityObject<GameObject>()!.Layer);

    /// handle object, compact int layer
    private static void GO_SetLayer(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        go!.Layer = store.ReadDynamicInt();
    }

    /// handle object -> bool
    private static void GO_GetEnable(MemoryStore store) => SharedInvokeStack.Return(store.ReadUnityObject<GameObject>()!.ActiveSelf);

    /// handle object, bool active
    private static void GO_SetEnable(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        go!.SetActive(store.Read<bool>());
    }

    /// handle object -> bool
    private static void GO_GetStatic(MemoryStore store) => SharedInvokeStack.Return(store.ReadUnityObject<GameObject>()!.IsStatic);

    /// handle object, bool is static
    private static void GO_SetStatic(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        go!.IsStatic = store.Read<bool>();
    }

    /// handle object -> text
    private static void GO_GetTag(MemoryStore store) => SharedInvokeStack.Return(store.ReadUnityObject<GameObject>()!.Tag);

    /// handle object, text tag
    private static void GO_SetTag(MemoryStore store)
    {
        var go = store.ReadUnityObject<GameObject>();
        go!.Tag = store.ReadStringByPointer();
    }

    /// handle object, handle type -> bool whether the object has no such component yet, false when either is missing
    private static void GO_DuplicatesValidation(MemoryStore store)
    {
        var go = store.ReadManagedObject<GameObjectWrapper>();
        var type = store.ReadManagedObject<ComponentTypeWrapper>();
        bool isFree = false;
        if (go != null && type != null)
            isFree = go.gameObject!.GetComponent(type.type) == null;
        else
            Log.Warning("Missing reference!");
        SharedInvokeStack.Return(isFree);
    }

    /// int `PrimitiveKind` -> twin, or 0
    private static void GO_CreatePrimitive(MemoryStore store) =>
        SharedInvokeStack.Return(Primitives.Create(store.Read<PrimitiveKind>()).ToNewNativePointer());

    /// text tag -> twin of the first active object with it, or 0
    private static void GO_FindGameObjectWithTag(MemoryStore store) =>
        SharedInvokeStack.Return(GameObject.FindWithTag(store.ReadStringByPointer()).ToNativePointer());

    /// text tag -> array of twin
    private static void GO_FindGameObjectsWithTag(MemoryStore store)
    {
        GameObject[] found = GameObject.FindGameObjectsWithTag(store.ReadStringByPointer());
        SharedInvokeStack.Return(Array.ConvertAll(found, static go => go.ToNativePointer()));
    }

    /// text name or path -> twin of an active object, or 0
    private static void GO_Find(MemoryStore store) =>
        SharedInvokeStack.Return(GameObject.Find(store.ReadStringByPointer()).ToNativePointer());

    /// handle object
    private static void GO_DontDestroyOnLoad(MemoryStore store) => EngineObject.DontDestroyOnLoad(store.ReadUnityObject<GameObject>());

    /// handle object, which ends with all below it
    private static void GO_Destroy(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<GameObjectWrapper>();
        if (wrapper == null)
            return;
        wrapper.destroy_request_from_native = true;
        GameObjectWrapper.DestroyRootObject(wrapper.gameObject);
    }

    /// handle object -> bool
    private static void GO_GetActualEnable(MemoryStore store) =>
        SharedInvokeStack.Return(store.ReadUnityObject<GameObject>()!.ActiveInHierarchy);

    /// <summary>The component for the physics callbacks of an event set; null when it has none.</summary>
    private static Type? PhysicsListener(int events) =>
        PhysicsEventUtility.listener_types[(events & PhysicsEventUtility.mask) >> PhysicsEventUtility.shift];
}
