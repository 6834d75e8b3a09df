using Engine;
using Engine.Rendering;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Flat textures: making them, their pixels, and the plain ones that are always there.</summary>
public static partial class Texture2DImpl
{
    public static partial void Bind();

    // Width, height, format, level count, linear, uninitialised, ignore the level limit, limit group -> the new texture.
    private static void Asset_Tex2D_Create_1(MemoryStore store)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        var format = store.Read<TextureFormat>();
        int mipCount = store.Read<int>();
        bool linear = store.Read<bool>();
        bool uninitialized = store.Read<bool>();
        bool ignoreMipmapLimit = store.Read<bool>();
        string group = store.ReadStringByPointer();
        var flags = uninitialized ? TextureCreationFlags.DontInitializePixels : TextureCreationFlags.None;
        var texture = new Texture2D(width, height, format, mipCount, linear, flags) { IgnoreMipmapLimit = ignoreMipmapLimit, MipmapLimitGroup = group };
        SharedInvokeStack.Return(texture.ToNativePointer());
    }

    // Width, height, graphics format, flags, level count, limit group -> the new texture.
    private static void Asset_Tex2D_Create_2(MemoryStore store) => Create(store, static s => s.Read<GraphicsFormat>());

    // The same with a format that is named by its use.
    private static void Asset_Tex2D_Create_3(MemoryStore store) =>
        Create(store, static s => GraphicsCapabilities.Current.GetFormat(s.Read<DefaultFormat>()));

    // Width, height, format, with smaller levels -> the new texture.
    private static void Asset_Tex2D_Create_4(MemoryStore store)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        var format = store.Read<TextureFormat>();
        int mipCount = store.Read<bool>() ? -1 : 1;
        SharedInvokeStack.Return(new Texture2D(width, height, format, mipCount).ToNativePointer());
    }

    private static void Asset_Tex2D_getFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Format);

    private static void Asset_Tex2D_getIsIgnoreMipmapLimit(MemoryStore store) => SharedInvokeStack.Return(Read(store).IgnoreMipmapLimit);

    private static void Asset_Tex2D_getIsStreamingMipmaps(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsStreamingMipmaps);

    private static void Asset_Tex2D_getMipmapLimitGroup(MemoryStore store) => SharedInvokeStack.Return(Read(store).MipmapLimitGroup);

    private static void Asset_Tex2D_getActiveMipmapLimit(MemoryStore store) => SharedInvokeStack.Return(Read(store).ActiveMipmapLimit);

    private static void Asset_Tex2D_getStreamingMipmapsPriority(MemoryStore store) => SharedInvokeStack.Return(Read(store).StreamingMipmapsPriority);

    private static void Asset_Tex2D_getRequestedMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).RequestedMipmapLevel);

    private static void Asset_Tex2D_getMinimumMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).MinimumMipmapLevel);

    private static void Asset_Tex2D_getCalculatedMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).CalculatedMipmapLevel);

    private static void Asset_Tex2D_getDesiredMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).DesiredMipmapLevel);

    private static void Asset_Tex2D_getLoadingMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).LoadingMipmapLevel);

    private static void Asset_Tex2D_getLoadedMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).LoadedMipmapLevel);

    private static void Asset_Tex2D_setIsIgnoreMipmapLimit(MemoryStore store) => Read(store).IgnoreMipmapLimit = store.Read<bool>();

    private static void Asset_Tex2D_setRequestedMipmapLevel(MemoryStore store) => Read(store).RequestedMipmapLevel = store.Read<int>();

    private static void Asset_Tex2D_setMinimumMipmapLevel(MemoryStore store) => Read(store).MinimumMipmapLevel = store.Read<int>();

    private static void Asset_Tex2D_Compress(MemoryStore store) => Read(store).Compress(store.Read<bool>());

    private static void Asset_Tex2D_ClearRequestedMipmapLevel(MemoryStore store) => Read(store).ClearRequestedMipmapLevel();

    private static void Asset_Tex2D_IsRequestedMipmapLevelLoaded(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsRequestedMipmapLevelLoaded);

    private static void Asset_Tex2D_ClearMinimumMipmapLevel(MemoryStore store) => Read(store).ClearMinimumMipmapLevel();

    // Texture, x, y, level -> colour.
    private static void Asset_Tex2D_GetPixel(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixel(store.Read<int>(), store.Read<int>(), store.Read<int>()));

    // Texture, u, v, level -> colour.
    private static void Asset_Tex2D_GetPixelBilinear(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixelBilinear(store.Read<float>(), store.Read<float>(), store.Read<int>()));

    private static void Asset_Tex2D_GetPixels(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<int>()));

    // Texture, x, y, width, height, level -> colours of the block.
    private static void Asset_Tex2D_GetPixels_1(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<RectInt>(), store.Read<int>()));

    private static void Asset_Tex2D_GetRawTextureData(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetRawData());

    // Texture, x, y, colour, level.
    private static void Asset_Tex2D_SetPixel(MemoryStore store) => Read(store).SetPixel(store.Read<int>(), store.Read<int>(), store.Read<Color>(), store.Read<int>());

    // Texture, address and count of the colours, level.
    private static void Asset_Tex2D_SetPixels(MemoryStore store)
    {
        Texture2D texture = Read(store);
        using var colors = new AutoFetchPtr<Color>(store, reverse_read: true, auto_fetch: false, texture.Width * texture.Height);
        texture.SetPixels(colors.managed, store.Read<int>());
    }

    // Texture, x, y, width, height, address and count of the colours, level.
    private static void Asset_Tex2D_SetPixels_1(MemoryStore store)
    {
        Texture2D texture = Read(store);
        var block = store.Read<RectInt>();
        using var colors = new AutoFetchPtr<Color>(store, reverse_read: true, auto_fetch: false, texture.Width * texture.Height);
        texture.SetPixels(block, colors.managed, store.Read<int>());
    }

    // Texture, address and length of the bytes, which are read in place.
    private static void Asset_Tex2D_LoadRawTextureData(MemoryStore store)
    {
        Texture2D texture = Read(store);
        Span<byte> data = default;
        store.Read(ref data, reverse_read: true);
        texture.LoadRawData(data);
    }

    // Texture, make the smaller levels, drop the pixels in memory.
    private static void Asset_Tex2D_Apply(MemoryStore store) => Read(store).Apply(store.Read<bool>(), store.Read<bool>());

    private static void Asset_Tex2D_Reinitialize(MemoryStore store) => Read(store).Reinitialize(store.Read<int>(), store.Read<int>());

    private static void Asset_Tex2D_GetWhiteTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.White.ToNativePointer());

    private static void Asset_Tex2D_GetBlackTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.Black.ToNativePointer());

    private static void Asset_Tex2D_GetRedTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.Red.ToNativePointer());

    private static void Asset_Tex2D_GetGrayTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.Gray.ToNativePointer());

    private static void Asset_Tex2D_GetLinearGrayTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.LinearGray.ToNativePointer());

    private static void Asset_Tex2D_GetNormalTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.Normal.ToNativePointer());

    /// <summary>The texture of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Texture2D Read(MemoryStore store) => store.ReadUnityObject<Texture2D>()!;

    private static void Create(MemoryStore store, Func<MemoryStore, GraphicsFormat> readFormat)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        GraphicsFormat format = readFormat(store);
        var flags = store.Read<TextureCreationFlags>();
        int mipCount = store.Read<int>();
        string group = store.ReadStringByPointer();
        SharedInvokeStack.Return(new Texture2D(width, height, format, mipCount, flags) { MipmapLimitGroup = group }.ToNativePointer());
    }
}
