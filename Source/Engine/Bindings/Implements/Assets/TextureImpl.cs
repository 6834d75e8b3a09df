using Engine;

namespace Tulk.Impl;

/// <summary>What textures of all kinds have.</summary>
public static partial class TextureImpl
{
    public static partial void Bind();

    /// handle texture -> int
    private static void Asset_Tex_getMipmapCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).MipCount);

    /// handle texture -> int
    private static void Asset_Tex_getWidth(MemoryStore store) => SharedInvokeStack.Return(Read(store).Width);

    /// handle texture -> int
    private static void Asset_Tex_getHeight(MemoryStore store) => SharedInvokeStack.Return(Read(store).Height);

    /// handle texture -> bool
    private static void Asset_Tex_getIsReadable(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsReadable);

    /// handle texture -> int `TextureWrapMode`
    private static void Asset_Tex_getWrapMode(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapMode);

    /// handle texture -> int `TextureWrapMode`
    private static void Asset_Tex_getWrapModeU(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapModeU);

    /// handle texture -> int `TextureWrapMode`
    private static void Asset_Tex_getWrapModeV(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapModeV);

    /// handle texture -> int `TextureWrapMode`
    private static void Asset_Tex_getWrapModeW(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapModeW);

    /// handle texture -> int `GraphicsFormat`
    private static void Asset_Tex_getGraphicsFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).GraphicsFormat);

    /// handle texture -> int `FilterMode`
    private static void Asset_Tex_getFilterMode(MemoryStore store) => SharedInvokeStack.Return(Read(store).FilterMode);

    /// handle texture -> int
    private static void Asset_Tex_getAnisoLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).AnisoLevel);

    /// handle texture -> float
    private static void Asset_Tex_getMipmapBias(MemoryStore store) => SharedInvokeStack.Return(Read(store).MipmapBias);

    /// handle texture -> vector2
    private static void Asset_Tex_getTexelSize(MemoryStore store) => SharedInvokeStack.Return(Read(store).TexelSize);

    /// handle texture -> uint
    private static void Asset_Tex_getUpdateCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).UpdateCount);

    /// handle texture, int
    private static void Asset_Tex_setWidth(MemoryStore store) => Read(store).Width = store.Read<int>();

    /// handle texture, int
    private static void Asset_Tex_setHeight(MemoryStore store) => Read(store).Height = store.Read<int>();

    /// handle texture, int `TextureWrapMode`
    private static void Asset_Tex_setWrapMode(MemoryStore store) => Read(store).WrapMode = store.Read<TextureWrapMode>();

    /// handle texture, int `TextureWrapMode`
    private static void Asset_Tex_setWrapModeU(MemoryStore store) => Read(store).WrapModeU = store.Read<TextureWrapMode>();

    /// handle texture, int `TextureWrapMode`
    private static void Asset_Tex_setWrapModeV(MemoryStore store) => Read(store).WrapModeV = store.Read<TextureWrapMode>();

    /// handle texture, int `TextureWrapMode`
    private static void Asset_Tex_setWrapModeW(MemoryStore store) => Read(store).WrapModeW = store.Read<TextureWrapMode>();

    /// handle texture, int `FilterMode`
    private static void Asset_Tex_setFilterMode(MemoryStore store) => Read(store).FilterMode = store.Read<FilterMode>();

    /// handle texture, int
    private static void Asset_Tex_setAnisoLevel(MemoryStore store) => Read(store).AnisoLevel = store.Read<int>();

    /// handle texture, float
    private static void Asset_Tex_setMipmapBias(MemoryStore store) => Read(store).MipmapBias = store.Read<float>();

    /// handle texture
    private static void Asset_Tex_IncrementUpdateCount(MemoryStore store) => Read(store).IncrementUpdateCount();

    /// nothing -> int `AnisotropicFiltering`
    private static void Asset_Tex_GetAnisotropicFiltering(MemoryStore store) => SharedInvokeStack.Return(Texture.AnisotropicFiltering);

    /// nothing -> uint64
    private static void Asset_Tex_GetTotalTextureMemory(MemoryStore store) => SharedInvokeStack.Return((ulong)(Texture.TotalMemory + PixelTexture.WaitingMemory));

    /// int `AnisotropicFiltering`
    private static void Asset_Tex_SetAnisotropicFiltering(MemoryStore store) => Texture.AnisotropicFiltering = store.Read<AnisotropicFiltering>();

    /// int forced minimum, int global maximum
    private static void Asset_Tex_SetGlobalAnisotropicFilteringLimits(MemoryStore store) =>
        Texture.SetGlobalAnisotropicFilteringLimits(store.Read<int>(), store.Read<int>());

    /// <summary>A texture of any kind, or null for a handle that names none.</summary>
    internal static Texture? ReadOptional(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<TextureWrapper>();
        return wrapper != null ? wrapper.texture : null;
    }

    /// <summary>The texture of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Texture Read(MemoryStore store) => store.ReadUnityObject<Texture>()!;
}
