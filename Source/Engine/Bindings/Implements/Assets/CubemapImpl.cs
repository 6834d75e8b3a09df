using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

public static class CubemapImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_Create_1, Asset_Cubemap_Create_1);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_Create_2, Asset_Cubemap_Create_2);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_Create_3, Asset_Cubemap_Create_3);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_getFormat, Asset_Cubemap_getFormat);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_SmoothEdges, Asset_Cubemap_SmoothEdges);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_GetPixel, Asset_Cubemap_GetPixel);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_GetPixels, Asset_Cubemap_GetPixels);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_SetPixel, Asset_Cubemap_SetPixel);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_SetPixels, Asset_Cubemap_SetPixels);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_ClearRequestedMipmapLevel, Asset_Cubemap_ClearRequestedMipmapLevel);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_IsRequestedMipmapLevelLoaded, Asset_Cubemap_IsRequestedMipmapLevelLoaded);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Cubemap_Apply, Asset_Cubemap_Apply);
    }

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
