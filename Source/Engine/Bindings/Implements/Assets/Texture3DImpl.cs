using Engine;
using Engine.Rendering;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Textures that fill a volume.</summary>
public static partial class Texture3DImpl
{
    public static partial void Bind();

    // Width, height, depth, format, level count, uninitialised -> the new texture.
    private static void Asset_Tex3D_Create_1(MemoryStore store) => Create(store, static s => s.Read<int>());

    // The same with a bool in place of the level count: with smaller levels.
    private static void Asset_Tex3D_Create_2(MemoryStore store) => Create(store, static s => s.Read<bool>() ? -1 : 1);

    // Width, height, depth, graphics format, flags, level count -> the new texture.
    private static void Asset_Tex3D_Create_3(MemoryStore store) => Create(store, static s => s.Read<GraphicsFormat>());

    // The same with a format that is named by its use.
    private static void Asset_Tex3D_Create_4(MemoryStore store) =>
        Create(store, static s => GraphicsCapabilities.Current.GetFormat(s.Read<DefaultFormat>()));

    private static void Asset_Tex3D_getDepth(MemoryStore store) => SharedInvokeStack.Return(Read(store).Depth);

    private static void Asset_Tex3D_getFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Format);

    // Texture, u, v, w, level -> colour.
    private static void Asset_Tex3D_GetPixelBilinear(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixelBilinear(store.Read<float>(), store.Read<float>(), store.Read<float>(), store.Read<int>()));

    private static void Asset_Tex3D_GetPixels(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<int>()));

    // Texture, address and count of the colours, level.
    private static void Asset_Tex3D_SetPixels(MemoryStore store)
    {
        Texture3D texture = Read(store);
        Color[] colors = store.ReadNativeArrayFromPointer<Color>(inv_read_order: true, texture.Width * texture.Height * texture.Depth);
        texture.SetPixels(colors, store.Read<int>());
    }

    // Texture, make the smaller levels, drop the pixels in memory.
    private static void Asset_Tex3D_Apply(MemoryStore store) => Read(store).Apply(store.Read<bool>(), store.Read<bool>());

    // Texture, x, y, z, colour, level.
    private static void Asset_Tex3D_SetPixel(MemoryStore store) => Read(store).SetPixel(store.Read<int>(), store.Read<int>(), store.Read<int>(), store.Read<Color>(), store.Read<int>());

    /// <summary>The texture of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Texture3D Read(MemoryStore store) => store.ReadUnityObject<Texture3D>()!;

    private static void Create(MemoryStore store, Func<MemoryStore, int> readMipCount)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        int depth = store.Read<int>();
        var format = store.Read<TextureFormat>();
        int mipCount = readMipCount(store);
        var flags = store.Read<bool>() ? TextureCreationFlags.DontInitializePixels : TextureCreationFlags.None;
        SharedInvokeStack.Return(new Texture3D(width, height, depth, format, mipCount, flags).ToNativePointer());
    }

    private static void Create(MemoryStore store, Func<MemoryStore, GraphicsFormat> readFormat)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        int depth = store.Read<int>();
        GraphicsFormat format = readFormat(store);
        var flags = store.Read<TextureCreationFlags>();
        SharedInvokeStack.Return(new Texture3D(width, height, depth, format, store.Read<int>(), flags).ToNativePointer());
    }
}
