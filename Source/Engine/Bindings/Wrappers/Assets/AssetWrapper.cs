using Engine;

namespace Tulk;

/// <summary>
/// Stands for one asset. It holds the load that brought the asset by its key, and gives it back at its end; an asset
/// that the script met on another object has neither. Its twin is always the script's own.
/// </summary>
public abstract class AssetWrapper : BindingObject
{
    /// <summary>The key of the load that made or upgraded the wrapper.</summary>
    public string? uuid;

    public EngineObject? obj;

    /// <summary>Not valid for an asset without a key.</summary>
    public AssetHandle<EngineObject> handle;

    /// <summary>The script has loaded the asset by key.</summary>
    public bool loaded_has_been_called;

    protected AssetWrapper(EngineObject obj)
        : base(obj) => this.obj = obj;

    /// <summary>Asks the script for a twin.</summary>
    public abstract void Setup();

    public void Setup(LongPtr twin) => SetupNewTwin(twin, auto_free: false);

    /// <summary>In bytes.</summary>
    public virtual long GetAssetSize() => obj!.RuntimeMemorySize;

    /// <summary>
    /// The wrapper of an asset, made and set up on first use; null for no asset. This may call the script: never while
    /// an answer or a call is being written.
    /// </summary>
    internal static TWrapper? FindOrMake<TAsset, TWrapper>(TAsset? asset, Func<TAsset, TWrapper> make)
        where TAsset : EngineObject
        where TWrapper : AssetWrapper
    {
        if (asset == null)
            return null;
        var wrapper = BindingObjectManager.FindWrapper<TWrapper>(asset);
        if (wrapper == null)
        {
            wrapper = make(asset);
            wrapper.Setup();
        }
        return wrapper;
    }

    internal static LongPtr PointerOf<TAsset, TWrapper>(TAsset? asset, Func<TAsset, TWrapper> make)
        where TAsset : EngineObject
        where TWrapper : AssetWrapper =>
        FindOrMake(asset, make) is { } wrapper ? wrapper.native_token : 0;

    protected void Setup(Func<string?, int, LongPtr> request) => SetupNewTwin(token => request(uuid, token), auto_free: false);

    protected override void OnDestroy()
    {
        uuid = null;
        obj = null;
        handle.Release();
    }

    protected override void OnDrop() => handle.Release();
}
