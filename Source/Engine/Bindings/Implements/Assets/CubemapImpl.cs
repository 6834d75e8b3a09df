using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

public static partial class CubemapImpl
{
    public static partial void Bind();

    /// int width, int `TextureFormat`, int mip count, bool uninitialised -> twin
    private static void Asset_Cubemap_Create_1(MemoryStore store)
    {
        int width = store.Read<int>();
        var format = store.Read<TextureFormat>();
        int mipCount = store.Read<int>();
        var flags = store.Read<bool>() ? TextureCreationFlags.DontInitializePixels : TextureCreationFlags.None;
        SharedInvokeStack.Return(new Cubemap(width, format, mipCount, flags: flags).ToNativePointer());
    }

    /// int width, int `DefaultFormat`, int `TextureCreationFlags`, int mip count -> twin
    private static void Asset_Cubemap_Create_2(MemoryStore store) =>
        Create(store, static s => GraphicsCapabilities.Current.GetFormat(s.Read<DefaultFormat>()));

    /// int width, int `GraphicsFormat`, int `TextureCreationFlags`, int mip count -> twin
    private static void Asset_Cubemap_Create_3(MemoryStore store) => Create(store, static s => s.Read<GraphicsFormat>());

    /// handle cubemap -> int `TextureFormat`
    private static void Asset_Cubemap_getFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Format);

    /// handle cubemap, int smooth region width
    private static void Asset_Cubemap_SmoothEdges(MemoryStore store) => Read(store).SmoothEdges(store.Read<int>());

    /// handle cubemap, int `CubemapFace`, int x, int y, int mip level -> colour
    private static void Asset_Cubemap_GetPixel(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixel(store.Read<CubemapFace>(), store.Read<int>(), store.Read<int>(), store.Read<int>()));

    /// handle cubemap, int `CubemapFace`, int mip level -> array of colour
    private static void Asset_Cubemap_GetPixels(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<CubemapFace>(), store.Read<int>()));

    /// handle cubemap, int `CubemapFace`, int x, int y, colour, int mip level
    private static void Asset_Cubemap_SetPixel(MemoryStore store) => Read(store).SetPixel(store.Read<CubemapFace>(), store.Read<int>(), store.Read<int>(), store.Read<Color>(), store.Read<int>());

    /// handle cubemap, block of colour, int `CubemapFace`, int mip level
    private static void Asset_Cubemap_SetPixels(MemoryStore store)
    {
        Cubemap cubemap = Read(store);
        Color[] colors = store.ReadNativeArrayFromPointer<Color>(inv_read_order: true, cubemap.Width * cubemap.Height);
        cubemap.SetPixels(colors, store.Read<CubemapFace>(), store.Read<int>());
    }

    /// handle cubemap
    private static void Asset_Cubemap_ClearRequestedMipmapLevel(MemoryStore store) => Read(store).ClearRequestedMipmapLevel();

    /// handle cubemap -> bool
    private static void Asset_Cubemap_IsRequestedMipmapLevelLoaded(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsRequestedMipmapLevelLoaded);

    /// handle cubemap, bool update mipmaps, bool make no longer readable
    private static void Asset_Cubemap_Apply(MemoryStore store) => Read(store).Apply(store.Read<bool>(), store.Read<bool>());

    /// <summary>The cube map of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Cubemap Read(MemoryStore store) => store.ReadUnityObject<Cubemap>()!;

    private static void Create(MemoryStore store, Func<MemoryStore, GraphicsFormat> readFormat)
    {
        int width = store.Read<int>();
        GraphicsFormat format = readFormat(store);
        var flags = store.Read<TextureCreationFlags>();
        SharedInvokeStack.Return(new Cubemap(width, format, store.Read<int>(), flags).ToNativePointer());
    }
}
