using Engine;

namespace Tulk.Impl;

/// <summary>
/// Finding, making, loading and unloading scenes. Whatever replaces scenes, makes one or unloads one first ends the
/// objects of the active scene, so that the script hears of each of its objects. A call that is refused ends none, unless
/// it asks to unload the active scene itself.
/// </summary>
public static partial class SceneManagerImpl
{
    public static partial void Bind();

    /// nothing -> int
    private static void SceneManager_getSceneCount(MemoryStore store) => SharedInvokeStack.Return(SceneManager.Count);

    /// nothing -> int
    private static void SceneManager_getLoadedSceneCount(MemoryStore store) => SharedInvokeStack.Return(SceneManager.LoadedCount);

    /// nothing -> int scene
    private static void SceneManager_getActiveScene(MemoryStore store) => SharedInvokeStack.Return(SceneManager.ActiveScene);

    /// int scene
    private static void SceneManager_setActiveScene(MemoryStore store) => SceneManager.SetActive(store.Read<Scene>());

    /// text path -> int scene
    private static void SceneManager_GetSceneByPath(MemoryStore store) => SharedInvokeStack.Return(SceneManager.FindByPath(store.ReadStringByPointer()));

    /// text name -> int scene
    private static void SceneManager_GetSceneByName(MemoryStore store) => SharedInvokeStack.Return(SceneManager.FindByName(store.ReadStringByPointer()));

    /// int index -> int scene
    private static void SceneManager_GetSceneAt(MemoryStore store) => SharedInvokeStack.Return(SceneManager.SceneAt(store.Read<int>()));

    /// text name -> int scene
    private static void SceneManager_CreateScene(MemoryStore store)
    {
        string name = store.ReadStringByPointer();
        if (SceneManager.CanCreate(name))
            ClearCurrentActive();
        SharedInvokeStack.Return(SceneManager.Create(name));
    }

    /// text name, int `LocalPhysicsMode` -> int scene
    private static void SceneManager_CreateScene_1(MemoryStore store)
    {
        string name = store.ReadStringByPointer();
        var physics = store.Read<LocalPhysicsMode>();
        if (SceneManager.CanCreate(name))
            ClearCurrentActive();
        SharedInvokeStack.Return(SceneManager.Create(name, physics));
    }

    /// text name, int `LoadSceneMode`, int `LocalPhysicsMode` -> int scene, 0 for an unknown one
    private static void SceneManager_LoadScene(MemoryStore store)
    {
        string name = store.ReadStringByPointer();
        var mode = store.Read<LoadSceneMode>();
        var physics = store.Read<LocalPhysicsMode>();
        if (mode != LoadSceneMode.Additive && SceneManager.CanLoad(name))
            ClearCurrentActive();
        SharedInvokeStack.Return(SceneManager.Load(name, mode, physics));
    }

    /// text name, int `LoadSceneMode`, int `LocalPhysicsMode` -> bool whether it has begun
    private static void SceneManager_LoadSceneAsync(MemoryStore store)
    {
        string name = store.ReadStringByPointer();
        var mode = store.Read<LoadSceneMode>();
        var physics = store.Read<LocalPhysicsMode>();
        if (mode != LoadSceneMode.Additive && SceneManager.CanLoad(name))
            ClearCurrentActive();
        SharedInvokeStack.Return(SceneAsyncProcessor.LoadSceneAsync(name, mode, physics, ReportLoad(name)));
    }

    /// int scene, int `UnloadSceneOptions` -> bool whether it has begun
    private static void SceneManager_UnloadSceneAsync(MemoryStore store)
    {
        var scene = store.Read<Scene>();
        var options = store.Read<UnloadSceneOptions>();
        if (scene == SceneManager.ActiveScene || SceneManager.CanUnload(scene))
            ClearCurrentActive();
        SharedInvokeStack.Return(SceneAsyncProcessor.UnloadSceneAsync(scene, options, ReportUnload(scene)));
    }

    /// int scene source, int scene destination
    private static void SceneManager_MergeScenes(MemoryStore store)
    {
        var source = store.Read<Scene>();
        SceneManager.Merge(source, store.Read<Scene>());
    }

    /// handle object, int scene
    private static void SceneManager_MoveGameObjectToScene(MemoryStore store)
    {
        var root = store.ReadUnityObject<GameObject>();
        SceneManager.MoveToScene(root!, store.Read<Scene>());
    }

    /// text key, int `LoadSceneMode`, int `LocalPhysicsMode` -> bool whether it has begun
    [Serves(MethodSigCS.Addressable_LoadSceneAsync)]
    private static void SceneManager_LoadSceneAsyncByUUID(MemoryStore store)
    {
        string uuid = store.ReadStringByPointer();
        var mode = store.Read<LoadSceneMode>();
        var physics = store.Read<LocalPhysicsMode>();
        if (mode != LoadSceneMode.Additive && AssetSystem.ContainsScene(uuid))
            ClearCurrentActive();
        SharedInvokeStack.Return(SceneAsyncProcessor.LoadSceneAsyncByUUID(uuid, mode, physics, ReportLoad(uuid)));
    }

    /// int scene, int `UnloadSceneOptions` -> bool whether it has begun
    [Serves(MethodSigCS.Addressable_UnLoadSceneAsync)]
    private static void SceneManager_UnloadSceneAsyncByUUID(MemoryStore store)
    {
        var scene = store.Read<Scene>();
        var options = store.Read<UnloadSceneOptions>();
        if (scene == SceneManager.ActiveScene || SceneAsyncProcessor.CanUnloadByUUID(scene))
            ClearCurrentActive();
        SharedInvokeStack.Return(SceneAsyncProcessor.UnloadSceneAsyncByUUID(scene, options, ReportUnload(scene)));
    }

    private static Action<float> ReportLoad(string scene) => progress => InvokerForScript.SceneManagerAsyncLoadInvoke(scene, progress);

    private static Action<float> ReportUnload(Scene scene) => progress => InvokerForScript.SceneManagerAsyncUnloadInvoke(scene.Handle, progress);

    /// <summary>
    /// Destroys the active scene's objects; those that survive scene changes are in none. Told of the first ones, the script may
    /// still take others elsewhere.
    /// </summary>
    private static void ClearCurrentActive()
    {
        Scene scene = SceneManager.ActiveScene;
        var roots = new List<GameObject>();
        scene.GetRootObjects(roots);
        foreach (GameObject root in roots)
        {
            if (root != null && root.Transform.Parent == null && SceneManager.SceneOf(root) == scene)
                GameObjectWrapper.DestroyRootObject(root);
        }
    }
}
