using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Materials as objects, and what concerns their textures. Their other values are the engine's own matter.</summary>
public static partial class MaterialImpl
{
    public static partial void Bind();

    /// handle material -> int instance id
    private static void Asset_Material_GetInstanceID(MemoryStore store)
    {
        var material = store.ReadUnityObject<Material>();
        SharedInvokeStack.Return(material != null ? material.InstanceId : 0);
    }

    /// handle shader -> twin, or 0
    private static void Asset_Material_CreateWithShader(MemoryStore store)
    {
        var shader = store.ReadUnityObject<Shader>();
        Material? material = shader != null ? new Material(shader) : null;
        SharedInvokeStack.Return(material.ToNativePointer());
    }

    /// handle source -> twin, or 0
    private static void Asset_Material_CreateWithMaterial(MemoryStore store)
    {
        var source = store.ReadUnityObject<Material>();
        Material? copy = source != null ? new Material(source) : null;
        SharedInvokeStack.Return(copy.ToNativePointer());
    }

    /// handle material -> twin, or 0
    private static void Asset_Material_getShader(MemoryStore store) => SharedInvokeStack.Return(Read(store).Shader.ToNativePointer());

    /// handle material -> twin, or 0
    private static void Asset_Material_getMainTexture(MemoryStore store) => SharedInvokeStack.Return(Read(store).MainTexture.ToNativePointer());

    /// handle material -> vector2
    private static void Asset_Material_getMainTextureOffset(MemoryStore store) => SharedInvokeStack.Return(Read(store).MainTextureOffset);

    /// handle material -> vector2
    private static void Asset_Material_getMainTextureScale(MemoryStore store) => SharedInvokeStack.Return(Read(store).MainTextureScale);

    /// handle material -> colour
    private static void Asset_Material_getColor(MemoryStore store) => SharedInvokeStack.Return(Read(store).Color);

    /// handle material, handle shader
    private static void Asset_Material_setShader(MemoryStore store)
    {
        Material material = Read(store);
        var wrapper = store.ReadManagedObject<ShaderWrapper>();
        material.Shader = (wrapper != null ? wrapper.shader : null)!; // the engine refuses to go without
    }

    /// handle material, handle texture
    private static void Asset_Material_setMainTexture(MemoryStore store) => Read(store).MainTexture = TextureImpl.ReadOptional(store);

    /// handle material, vector2
    private static void Asset_Material_setMainTextureOffset(MemoryStore store) => Read(store).MainTextureOffset = store.Read<Vector2>();

    /// handle material, vector2
    private static void Asset_Material_setMainTextureScale(MemoryStore store) => Read(store).MainTextureScale = store.Read<Vector2>();

    /// handle material, colour
    private static void Asset_Material_setColor(MemoryStore store) => Read(store).Color = store.Read<Color>();

    /// handle material, int property, handle texture
    private static void Asset_Material_SetTexture(MemoryStore store) => Read(store).SetTexture(store.Read<int>(), TextureImpl.ReadOptional(store));

    /// handle material, int property, handle render texture, int `RenderTextureSubElement`
    private static void Asset_Material_SetRenderTexture(MemoryStore store) =>
        Read(store).SetTexture(store.Read<int>(), RenderTextureImpl.ReadOptional(store), store.Read<RenderTextureSubElement>());

    /// handle material, int property -> twin, or 0
    private static void Asset_Material_GetTexture(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetTexture(store.Read<int>()).ToNativePointer());

    /// <summary>The material of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Material Read(MemoryStore store) => store.ReadManagedObject<MaterialWrapper>()!.material!;
}
