using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Property blocks as objects, and their textures. Their other values are the engine's own matter.</summary>
public static partial class MaterialPropertyBlockImpl
{
    public static partial void Bind();

    /// twin -> handle, int64 by which the engine's own calls name the block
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

    /// handle material property block
    private static void MaterialPropertyBlock_Destroy(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<MaterialPropertyBlockWrapper>();
        if (wrapper != null)
            wrapper.Destroy();
    }

    /// handle material property block, int property, handle texture or 0
    private static void MaterialPropertyBlock_SetTexture(MemoryStore store)
    {
        int handle = store.Read<int>();
        int property = store.Read<int>();
        SetTexture<TextureWrapper>(handle, property, store.Read<int>(), RenderTextureSubElement.Default);
    }

    /// handle material property block, int property, handle render texture or 0, int `RenderTextureSubElement`
    private static void MaterialPropertyBlock_SetTexture_ele(MemoryStore store)
    {
        int handle = store.Read<int>();
        int property = store.Read<int>();
        int texture = store.Read<int>();
        SetTexture<RenderTextureWrapper>(handle, property, texture, store.Read<RenderTextureSubElement>());
    }

    /// handle material property block, int property -> twin, or 0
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
