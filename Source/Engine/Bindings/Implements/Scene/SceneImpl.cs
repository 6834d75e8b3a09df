using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>What is known about one scene. The script names a scene by its engine handle.</summary>
public static partial class SceneImpl
{
    public static partial void Bind();

    private static void Scene_getBuildIndex(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().BuildIndex);

    private static void Scene_getRootCount(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().RootCount);

    private static void Scene_getIsDirty(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsDirty);

    private static void Scene_getIsLoaded(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsLoaded);

    private static void Scene_getIsSubScene(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsSubScene);

    private static void Scene_getIsValid(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().IsValid);

    private static void Scene_getPath(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().Path);

    private static void Scene_getName(MemoryStore store) => SharedInvokeStack.Return(store.Read<Scene>().Name);

    // Scene -> count of variable length, pointers of the roots in their order; count -1 for no scene.
    private static void Scene_GetRootGameObjects(MemoryStore store)
    {
        var scene = store.Read<Scene>();
        var roots = new List<GameObject>();
        scene.GetRootObjects(roots);
        LongPtr[]? pointers = scene.IsValid ? [.. roots.Select(static root => root.ToNativePointer())] : null;
        SharedInvokeStack.Return(pointers);
    }
}
