using Engine;

namespace Tulk.Impl;

/// <summary>Loading by key and copying templates. Also registers the classes that serve each kind of asset.</summary>
public static partial class AssetImpl
{
    public static void Bind()
    {
        BindHandlers();

        ShaderImpl.Bind();
        MaterialImpl.Bind();
        MaterialPropertyBlockImpl.Bind();
        MeshImpl.Bind();
        TextureImpl.Bind();
        Texture2DImpl.Bind();
        Texture3DImpl.Bind();
        CubemapImpl.Bind();
        RenderTextureImpl.Bind();
        TextAssetImpl.Bind();
        FontImpl.Bind();
        AnimationClipImpl.Bind();
        SpriteImpl.Bind();
    }

    private static partial void BindHandlers();

    /// text key -> bool whether the load has begun; `AssetOnLoadCallback` or `AssetOnLoadFailed` follows
    private static void Asset_Load(MemoryStore store) => SharedInvokeStack.Return(AssetManager.Load(store.ReadStringByPointer()));

    /// handle asset -> uint bytes
    private static void Asset_GetSize(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<AssetWrapper>();
        long size = wrapper != null ? wrapper.GetAssetSize() : 0;
        if (wrapper != null && size == 0)
            Log.Warning("size is zero! object :: " + wrapper.obj!.GetType().Name);
        if (size > uint.MaxValue)
            Log.Warning("Asset_GetSize overflow!");
        SharedInvokeStack.Return((uint)Math.Min(size, uint.MaxValue));
    }

    /// handle template -> twin of the copy, or 0
    private static void Asset_Prefab_Instantiate(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<Prefab>();
        GameObject? copy = null;
        if (wrapper != null)
            copy = EngineObject.Instantiate(wrapper.prefab!);
        else
            Log.Error("can not find prefab!");
        SharedInvokeStack.Return(copy.ToNewNativePointer());
    }
}
