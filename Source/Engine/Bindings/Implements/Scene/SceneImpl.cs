using Engine;

namespace Tulk.Impl;

/// <summary>What is known about one scene. The script names a scene by its engine handle.</summary>
public static partial class SceneImpl
{
    public static partial void Bind();

    /// int scene -> int
    private static void Scene_getBuildIndex(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().BuildIndex);

    /// int scene -> int
    private static void Scene_getRootCount(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().RootCount);

    /// int scene -> bool
    private static void Scene_getIsDirty(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsDirty);

    /// int scene -> bool
    private static void Scene_getIsLoaded(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsLoaded);

    /// int scene -> bool
    private static void Scene_getIsSubScene(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsSubScene);

    /// int scene -> bool
    private static void Scene_getIsValid(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsValid);

    /// int scene -> text
    private static void Scene_getPath(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().Path);

    /// int scene -> text
    private static void Scene_getName(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().Name);

    /// int scene -> array of twin, none for no scene
    private static void Scene_GetRootGameObjects(MemoryStore store)
    {
        var scene = store.Read<Scene>();
        var roots = new List<GameObject>();
        scene.GetRootObjects(roots);
        LongPtr[]? pointers = scene.IsValid ? [.. roots.Select(static root => root.ToNativePointer())] : null;
        SharedInvokeStack.Return(pointers);
    }
}
