using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Flat textures: making them, their pixels, and the plain ones that are always there.</summary>
public static partial class Texture2DImpl
{
    public static partial void Bind();

    /// int width, int height, int `TextureFormat`, int mip count, bool linear, bool uninitialized, bool ignore mipmap limit, text group -> twin, or 0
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

    /// int width, int height, int `GraphicsFormat`, int `TextureCreationFlags`, int mip count, text limit group -> twin
    private static void Asset_Tex2D_Create_2(MemoryStore store) => Create(store, static s => s.Read<GraphicsFormat>());

    /// int width, int height, int `DefaultFormat`, int `TextureCreationFlags`, int mip count, text limit group -> twin
    private static void Asset_Tex2D_Create_3(MemoryStore store) =>
        Create(store, static s => GraphicsCapabilities.Current.GetFormat(s.Read<DefaultFormat>()));

    /// int width, int height, int `TextureFormat`, bool with smaller levels -> twin
    private static void Asset_Tex2D_Create_4(MemoryStore store)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        var format = store.Read<TextureFormat>();
        int mipCount = store.Read<bool>() ? -1 : 1;
        SharedInvokeStack.Return(new Texture2D(width, height, format, mipCount).ToNativePointer());
    }

    /// handle texture 2D -> int `TextureFormat`
    private static void Asset_Tex2D_getFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Format);

    /// handle texture 2D -> bool
    private static void Asset_Tex2D_getIsIgnoreMipmapLimit(MemoryStore store) => SharedInvokeStack.Return(Read(store).IgnoreMipmapLimit);

    /// handle texture 2D -> bool
    private static void Asset_Tex2D_getIsStreamingMipmaps(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsStreamingMipmaps);

    /// handle texture 2D -> text
    private static void Asset_Tex2D_getMipmapLimitGroup(MemoryStore store) => SharedInvokeStack.Return(Read(store).MipmapLimitGroup);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getActiveMipmapLimit(MemoryStore store) => SharedInvokeStack.Return(Read(store).ActiveMipmapLimit);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getStreamingMipmapsPriority(MemoryStore store) => SharedInvokeStack.Return(Read(store).StreamingMipmapsPriority);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getRequestedMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).RequestedMipmapLevel);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getMinimumMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).MinimumMipmapLevel);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getCalculatedMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).CalculatedMipmapLevel);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getDesiredMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).DesiredMipmapLevel);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getLoadingMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).LoadingMipmapLevel);

    /// handle texture 2D -> int
    private static void Asset_Tex2D_getLoadedMipmapLevel(MemoryStore store) => SharedInvokeStack.Return(Read(store).LoadedMipmapLevel);

    /// handle texture 2D, bool
    private static void Asset_Tex2D_setIsIgnoreMipmapLimit(MemoryStore store) => Read(store).IgnoreMipmapLimit = store.Read<bool>();

    /// handle texture 2D, int
    private static void Asset_Tex2D_setRequestedMipmapLevel(MemoryStore store) => Read(store).RequestedMipmapLevel = store.Read<int>();

    /// handle texture 2D, int
    private static void Asset_Tex2D_setMinimumMipmapLevel(MemoryStore store) => Read(store).MinimumMipmapLevel = store.Read<int>();

    /// handle texture 2D, bool high quality
    private static void Asset_Tex2D_Compress(MemoryStore store) => Read(store).Compress(store.Read<bool>());

    /// handle texture 2D
    private static void Asset_Tex2D_ClearRequestedMipmapLevel(MemoryStore store) => Read(store).ClearRequestedMipmapLevel();

    /// handle texture 2D -> bool
    private static void Asset_Tex2D_IsRequestedMipmapLevelLoaded(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsRequestedMipmapLevelLoaded);

    /// handle texture 2D
    private static void Asset_Tex2D_ClearMinimumMipmapLevel(MemoryStore store) => Read(store).ClearMinimumMipmapLevel();

    /// handle texture 2D, int x, int y, int mip level -> colour
    private static void Asset_Tex2D_GetPixel(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixel(store.Read<int>(), store.Read<int>(), store.Read<int>()));

    /// handle texture 2D, float u, float v, int mip level -> colour
    private static void Asset_Tex2D_GetPixelBilinear(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixelBilinear(store.Read<float>(), store.Read<float>(), store.Read<int>()));

    /// handle texture 2D, int mip level -> array of colour
    private static void Asset_Tex2D_GetPixels(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<int>()));

    /// handle texture 2D, int x, int y, int width, int height, int mip level -> array of colour
    private static void Asset_Tex2D_GetPixels_1(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<RectInt>(), store.Read<int>()));

    /// handle texture 2D -> array of byte: all levels, each from its bottom row up
    private static void Asset_Tex2D_GetRawTextureData(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetRawData());

    /// handle texture 2D, int x, int y, colour, int mip level
    private static void Asset_Tex2D_SetPixel(MemoryStore store) => Read(store).SetPixel(store.Read<int>(), store.Read<int>(), store.Read<Color>(), store.Read<int>());

    /// handle texture 2D, block of colour, int mip level
    private static void Asset_Tex2D_SetPixels(MemoryStore store)
    {
        Texture2D texture = Read(store);
        using var colors = new AutoFetchPtr<Color>(store, reverse_read: true, auto_fetch: false, texture.Width * texture.Height);
        texture.SetPixels(colors.managed, store.Read<int>());
    }

    /// handle texture 2D, int x, int y, int width, int height, block of colour, int mip level
    private static void Asset_Tex2D_SetPixels_1(MemoryStore store)
    {
        Texture2D texture = Read(store);
        var block = store.Read<RectInt>();
        using var colors = new AutoFetchPtr<Color>(store, reverse_read: true, auto_fetch: false, texture.Width * texture.Height);
        texture.SetPixels(block, colors.managed, store.Read<int>());
    }

    /// handle texture 2D, block of byte data
    private static void Asset_Tex2D_LoadRawTextureData(MemoryStore store)
    {
        Texture2D texture = Read(store);
        Span<byte> data = default;
        store.Read(ref data, reverse_read: true);
        texture.LoadRawData(data);
    }

    /// handle texture 2D, bool update mipmaps, bool make no longer readable
    private static void Asset_Tex2D_Apply(MemoryStore store) => Read(store).Apply(store.Read<bool>(), store.Read<bool>());

    /// handle texture 2D, int width, int height
    private static void Asset_Tex2D_Reinitialize(MemoryStore store) => Read(store).Reinitialize(store.Read<int>(), store.Read<int>());

    /// nothing -> twin, or 0
    private static void Asset_Tex2D_GetWhiteTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.White.ToNativePointer());

    /// nothing -> twin, or 0
    private static void Asset_Tex2D_GetBlackTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.Black.ToNativePointer());

    /// nothing -> twin, or 0
    private static void Asset_Tex2D_GetRedTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.Red.ToNativePointer());

    /// nothing -> twin, or 0
    private static void Asset_Tex2D_GetGrayTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.Gray.ToNativePointer());

    /// nothing -> twin, or 0
    private static void Asset_Tex2D_GetLinearGrayTexture(MemoryStore store) => SharedInvokeStack.Return(Texture2D.LinearGray.ToNativePointer());

    /// nothing -> twin, or 0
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
