using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>What textures of all kinds have.</summary>
public static partial class TextureImpl
{
    public static partial void Bind();

    private static void Asset_Tex_getMipmapCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).MipCount);

    private static void Asset_Tex_getWidth(MemoryStore store) => SharedInvokeStack.Return(Read(store).Width);

    private static void Asset_Tex_getHeight(MemoryStore store) => SharedInvokeStack.Return(Read(store).Height);

    private static void Asset_Tex_getIsReadable(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsReadable);

    private static void Asset_Tex_getWrapMode(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapMode);

    private static void Asset_Tex_getWrapModeU(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapModeU);

    private static void Asset_Tex_getWrapModeV(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapModeV);

    private static void Asset_Tex_getWrapModeW(MemoryStore store) => SharedInvokeStack.Return(Read(store).WrapModeW);

    private static void Asset_Tex_getGraphicsFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).GraphicsFormat);

    private static void Asset_Tex_getFilterMode(MemoryStore store) => SharedInvokeStack.Return(Read(store).FilterMode);

    private static void Asset_Tex_getAnisoLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).AnisoLevel);

    private static void Asset_Tex_getMipmapBias(MemoryStore store) => SharedInvokeStack.Return(Read(store).MipmapBias);

    private static void Asset_Tex_getTexelSize(MemoryStore store) => SharedInvokeStack.Return(Read(store).TexelSize);

    private static void Asset_Tex_getUpdateCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).UpdateCount);

    private static void Asset_Tex_setWidth(MemoryStore store) => Read(store).Width = store.Read<int>();

    private static void Asset_Tex_setHeight(MemoryStore store) => Read(store).Height = store.Read<int>();

    private static void Asset_Tex_setWrapMode(MemoryStore store) => Read(store).WrapMode = store.Read<TextureWrapMode>();

    private static void Asset_Tex_setWrapModeU(MemoryStore store) => Read(store).WrapModeU = store.Read<TextureWrapMode>();

    private static void Asset_Tex_setWrapModeV(MemoryStore store) => Read(store).WrapModeV = store.Read<TextureWrapMode>();

    private static void Asset_Tex_setWrapModeW(MemoryStore store) => Read(store).WrapModeW = store.Read<TextureWrapMode>();

    private static void Asset_Tex_setFilterMode(MemoryStore store) => Read(store).FilterMode = store.Read<FilterMode>();

    private static void Asset_Tex_setAnisoLevel(MemoryStore store) => Read(store).AnisoLevel = store.Read<int>();

    private static void Asset_Tex_setMipmapBias(MemoryStore store) => Read(store).MipmapBias = store.Read<float>();

    private static void Asset_Tex_IncrementUpdateCount(MemoryStore store) => Read(store).IncrementUpdateCount();

    private static void Asset_Tex_GetAnisotropicFiltering(MemoryStore store) => SharedInvokeStack.Return(Texture.AnisotropicFiltering);

    private static void Asset_Tex_GetTotalTextureMemory(MemoryStore store) => SharedInvokeStack.Return((ulong)Texture.TotalMemory);

    private static void Asset_Tex_SetAnisotropicFiltering(MemoryStore store) => Texture.AnisotropicFiltering = store.Read<AnisotropicFiltering>();

    // Forced minimum, global maximum.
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
