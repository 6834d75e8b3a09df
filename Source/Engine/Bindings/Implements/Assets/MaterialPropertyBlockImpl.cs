using Engine;
using Engine.Rendering;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Property blocks as objects, and their textures. Their other values are the engine's own matter.</summary>
public static partial class MaterialPropertyBlockImpl
{
    public static partial void Bind();

    // Twin that the script has made -> int handle, 8 bytes by which the engine's own calls name the block.
    private static void MaterialPropertyBlock_Alloc(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        if (twin == 0)
            throw new NullReferenceException("MaterialPropertyBlock_Alloc handle");
        var block = new MaterialPropertyBlock();
        var wrapper = new MaterialPropertyBlockWrapper(block, twin);

        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(wrapper.managed_token);
        answer.Write(block.NativeHandle);
        SharedInvokeStack.Push();
    }

    private static void MaterialPropertyBlock_Destroy(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<MaterialPropertyBlockWrapper>();
        if (wrapper != null)
            wrapper.Destroy();
    }

    // Block, property id, texture or 0.
    private static void MaterialPropertyBlock_SetTexture(MemoryStore store)
    {
        int handle = store.Read<int>();
        int property = store.Read<int>();
        SetTexture<TextureWrapper>(handle, property, store.Read<int>(), RenderTextureSubElement.Default);
    }

    // Block, property id, render texture or 0, which part of it.
    private static void MaterialPropertyBlock_SetTexture_ele(MemoryStore store)
    {
        int handle = store.Read<int>();
        int property = store.Read<int>();
        int texture = store.Read<int>();
        SetTexture<RenderTextureWrapper>(handle, property, texture, store.Read<RenderTextureSubElement>());
    }

    // Block, property id -> the texture, or 0.
    private static void MaterialPropertyBlock_GetTexture(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<MaterialPropertyBlockWrapper>();
        int property = store.Read<int>();
        SharedInvokeStack.Return(wrapper != null ? wrapper.property_block!.GetTexture(property).ToNativePointer() : 0);
    }

    private static void SetTexture<TWrapper>(int handle, int property, int textureHandle, RenderTextureSubElement element) where TWrapper : TextureWrapper
    {
        var wrapper = BindingObjectManager.Find<MaterialPropertyBlockWrapper>(handle);
        if (wrapper == null)
            return;
        var texture = textureHandle != 0 ? BindingObjectManager.Find<TWrapper>(textureHandle) : null;
        if (textureHandle != 0 && texture == null)
            Log.Error("MaterialPropertyBlock_SetTexture Get Texture Token But No Wrapper !");
        else
            wrapper.property_block!.SetTexture(property, texture != null ? texture.texture : null, element);
    }
}
