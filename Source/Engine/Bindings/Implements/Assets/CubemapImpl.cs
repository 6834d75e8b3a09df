using Engine;
using Engine.Rendering;

namespace Tulk.Impl;
#pragma warning disable HOST003

public static partial class CubemapImpl
{
    public static partial void Bind();

    // Width, format, level count, uninitialised -> the new cube map.
    private static void Asset_Cubemap_Create_1(MemoryStore store)
    {
        int width = store.Read<int>();
        var format = store.Read<TextureFormat>();
        int mipCount = store.Read<int>();
        var flags = store.Read<bool>() ? TextureCreationFlags.DontInitializePixels : TextureCreationFlags.None;
        SharedInvokeStack.Return(new Cubemap(width, format, mipCount, flags: flags).ToNativePointer());
    }

    // Width, format named by its use, flags, level count -> the new cube map.
    private static void Asset_Cubemap_Create_2(MemoryStore store) =>
        Create(store, static s => GraphicsCapabilities.Current.GetFormat(s.Read<DefaultFormat>()));

    // The same with a graphics format.
    private static void Asset_Cubemap_Create_3(MemoryStore store) => Create(store, static s => s.Read<GraphicsFormat>());

    private static void Asset_Cubemap_getFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Format);

    private static void Asset_Cubemap_SmoothEdges(MemoryStore store) => Read(store).SmoothEdges(store.Read<int>());

    // Cube map, face, x, y, level -> colour.
    private static void Asset_Cubemap_GetPixel(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixel(store.Read<CubemapFace>(), store.Read<int>(), store.Read<int>(), store.Read<int>()));

    private static void Asset_Cubemap_GetPixels(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<CubemapFace>(), store.Read<int>()));

    // Cube map, face, x, y, colour, level.
    private static void Asset_Cubemap_SetPixel(MemoryStore store) => Read(store).SetPixel(store.Read<CubemapFace>(), store.Read<int>(), store.Read<int>(), store.Read<Color>(), store.Read<int>());

    // Cube map, address and count of the colours, face, level.
    private static void Asset_Cubemap_SetPixels(MemoryStore store)
    {
        Cubemap cubemap = Read(store);
        Color[] colors = store.ReadNativeArrayFromPointer<Color>(inv_read_order: true, cubemap.Width * cubemap.Height);
        cubemap.SetPixels(colors, store.Read<CubemapFace>(), store.Read<int>());
    }

    private static void Asset_Cubemap_ClearRequestedMipmapLevel(MemoryStore store) => Read(store).ClearRequestedMipmapLevel();

    private static void Asset_Cubemap_IsRequestedMipmapLevelLoaded(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsRequestedMipmapLevelLoaded);

    // Cube map, make the smaller levels, drop the pixels in memory.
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
