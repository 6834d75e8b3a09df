/*
 * Tells the script about loaded assets and the progress of scenes, and asks it to make the twins
 * of asset wrappers. Each call opens the shared store with Begin, which writes the id, and then
 * appends its arguments in the order in which the script has to read them. Plain notices end in
 * PushInvoke and expect no answer. Requests for twins all go through __AllocAsset, which returns
 * the address that the script answers. Since there is only one store, nothing between Begin and
 * the push may start another call.
 */
namespace Tulk;

/// <summary>Assets and scenes. Asset wrappers ask for their twin with their key, if they have one, and their handle.</summary>
public static unsafe partial class InvokerForScript
{
    public static void AssetOnLoadCallback(LongPtr asset)
    {
        // Begin hands back the store with the id already in it, so a single argument can be
        // chained on.
        Begin(MethodSigScript.AssetOnLoadCallback).Write(asset);
        PushInvoke();
    }

    /// <summary>
    /// Names the asset by its key, because this message carries no twin; either string may be null.
    /// </summary>
    public static void AssetOnLoadFailed(string? key, string? message)
    {
        MemoryStore store = Begin(MethodSigScript.AssetOnLoadFailed);
        store.Write(key);
        store.Write(message);
        PushInvoke();
    }

    /// <summary>An asset that the script knows without a key has been loaded by that key.</summary>
    public static void AssetUpgradeToFileAssets(LongPtr asset, string? key)
    {
        MemoryStore store = Begin(MethodSigScript.AssetUpgradeToFileAssets);
        store.Write(asset);
        store.Write(key);
        PushInvoke();
    }

    /// <summary><paramref name="progress"/> runs from 0 to 1.</summary>
    public static void SceneManagerAsyncLoadInvoke(string? scene, float progress)
    {
        MemoryStore store = Begin(MethodSigScript.SceneManagerAsyncLoadInvoke);
        store.Write(scene);
        store.Write(progress);
        PushInvoke();
    }

    /// <summary>
    /// The scene goes as a number here, while the notice for loading sends a string, so the two
    /// messages are not laid out alike.
    /// </summary>
    public static void SceneManagerAsyncUnloadInvoke(int scene, float progress)
    {
        MemoryStore store = Begin(MethodSigScript.SceneManagerAsyncUnloadInvoke);
        store.Write(scene);
        store.Write(progress);
        PushInvoke();
    }

    public static LongPtr AssetPrefabAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetPrefabAlloc);

    public static LongPtr AssetShaderAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetShaderAlloc);

    public static LongPtr AssetTexture2DAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetTexture2DAlloc);

    public static LongPtr AssetTexture3DAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetTexture3DAlloc);

    public static LongPtr AssetCubemapAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetCubemapAlloc);

    public static LongPtr AssetRenderTextureAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetRenderTextureAlloc);

    public static LongPtr AssetMaterialAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetMaterialAlloc);

    public static LongPtr AssetMeshAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetMeshAlloc);

    /// <summary>
    /// The id is AssetTextAlloc, shorter than the method's name, so a search for one does not find
    /// the other.
    /// </summary>
    public static LongPtr AssetTextAssetAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetTextAlloc);

    public static LongPtr AssetFontAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetFontAlloc);

    public static LongPtr AssetTMPFontAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetTMPFontAlloc);

    public static LongPtr AssetVideoClipAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetVideoClipAlloc);

    public static LongPtr AssetAnimationClipAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetAnimationClipAlloc);

    public static LongPtr AssetSpriteAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetSpriteAlloc);

    public static LongPtr AssetRenderPipelineAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetRenderPipelineAssetAlloc);

    public static LongPtr AssetRTAnimatorControllerAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetRTAnimatorControllerAlloc);

    public static LongPtr AssetAnimatorOverrideControllerAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetAnimatorOverrideControllerAlloc);

    public static LongPtr AssetLightProbesAlloc(string? key, int handle) => __AllocAsset(key, handle, MethodSigScript.AssetLightProbesAlloc);

    /// <summary>
    /// Sends key and handle for one kind of asset; only the id differs between the callers. For
    /// example, AssetMeshAlloc("a", 7) writes the id, "a" and 7, and returns the address of the new
    /// twin. An answer of 0 is returned as it is, and BindingObject.SetupNewTwin turns it into an
    /// error.
    /// </summary>
    private static LongPtr __AllocAsset(string? key, int handle, MethodSigScript sig)
    {
        MemoryStore store = Begin(sig);
        store.Write(key);
        store.Write(handle);
        // The id is passed once more because PushForTwin keeps it in LastTwinRequest and names it
        // in the error when the answer is too short.
        return PushForTwin(sig);
    }
}
