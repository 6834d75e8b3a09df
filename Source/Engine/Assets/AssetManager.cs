using Engine;
using Tulk.Impl;

namespace Tulk;

/// <summary>Loads assets by key, for the script or for other parts of the system. Main thread only.</summary>
public static partial class AssetManager
{
    /// <summary>By the exact class of the loaded object.</summary>
    internal static readonly Dictionary<Type, LoadAsset> loader = [];

    private static Action<EngineObject>? assetDebuggerCallback;

    /// <summary>Gives a loaded object its wrapper. <paramref name="new_load"/> tells that it was made now and has no twin yet.</summary>
    public delegate AssetWrapper? LoadAsset(EngineObject asset, out bool new_load);

    /// <summary>The handler gets every object that the script loads by key, before it is wrapped.</summary>
    public static void SetAssetDebuggerCallback(Action<EngineObject>? callback) => assetDebuggerCallback = callback;

    /// <summary>
    /// Starts to load an asset for the script, which hears of the end in a later frame. False when the load could not
    /// be started: then nothing follows.
    /// </summary>
    public static bool Load(string key)
    {
        try
        {
            int session = ManagedInvokeBridge.session;
            AssetSystem.Load<EngineObject>(key).OnCompleted(handle => OnLoaded(key, handle, session));
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }

    /// <summary>Loads an asset for the system. The callback gets the handle, also of a failed load, and has to release it.</summary>
    public static void Load(string key, Action<AssetHandle<EngineObject>>? callback)
    {
        try
        {
            AssetSystem.Load<EngineObject>(key).OnCompleted(handle =>
            {
                if (callback is null)
                    handle.Release();
                else
                    callback(handle);
            });
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    private static void OnLoaded(string key, AssetHandle<EngineObject> handle, int session)
    {
        // The wrapper keeps the handle that it was made or upgraded with; every other one ends here.
        bool kept = false;
        try
        {
            if (ManagedInvokeBridge.IsSession(session))
                kept = Deliver(key, handle);
        }
        finally
        {
            if (!kept)
                handle.Release();
        }
    }

    /// <summary>Tells the script what became of a load. True when the wrapper has taken the handle.</summary>
    private static bool Deliver(string key, AssetHandle<EngineObject> handle)
    {
        EngineObject? asset = handle.Result;
        if (asset == null)
        {
            if (handle.Error is { } error)
                Log.Warning(error.Message); // the script's message does not say why
            InvokerForScript.AssetOnLoadFailed(key, $"AssetManager.Load can not load target id<{key}>");
            return false;
        }

        assetDebuggerCallback?.Invoke(asset);
        bool new_load = false;
        AssetWrapper? wrapper = loader.TryGetValue(asset.GetType(), out LoadAsset? load) ? load(asset, out new_load) : null;
        if (wrapper == null)
        {
            InvokerForScript.AssetOnLoadFailed(key, $"AssetManager.Load can not load target type<{asset.GetType().FullName}>!");
            return false;
        }

        bool kept = false;
        if (new_load)
        {
            Keep(wrapper, key);
            wrapper.Setup();
            kept = true;
        }
        else if (!wrapper.loaded_has_been_called && !ReferenceEquals(wrapper.obj, asset))
        {
            Log.Error($"Failed to upgrade assset [uuid:{key}]");
        }
        else if (!wrapper.loaded_has_been_called)
        {
            Keep(wrapper, key);
            kept = true;
            InvokerForScript.AssetUpgradeToFileAssets(wrapper.native_token, key);
        }
        InvokerForScript.AssetOnLoadCallback(wrapper.native_token);
        return kept;

        void Keep(AssetWrapper target, string uuid)
        {
            target.uuid = uuid;
            target.handle = handle;
            target.loaded_has_been_called = true;
        }
    }
}
