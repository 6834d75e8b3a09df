using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Textures that fill a volume.</summary>
public static partial class Texture3DImpl
{
    public static partial void Bind();

    /// int width, int height, int depth, int `TextureFormat`, int mip count, bool uninitialised -> twin
    private static void Asset_Tex3D_Create_1(MemoryStore store) => Create(store, static s => s.Read<int>());

    /// int width, int height, int depth, int `TextureFormat`, bool with smaller levels, bool uninitialised -> twin
    private static void Asset_Tex3D_Create_2(MemoryStore store) => Create(store, static s => s.Read<bool>() ? -1 : 1);

    /// int width, int height, int depth, int `GraphicsFormat`, int `TextureCreationFlags`, int mip count -> twin
    private static void Asset_Tex3D_Create_3(MemoryStore store) => Create(store, static s => s.Read<GraphicsFormat>());

    /// int width, int height, int depth, int `DefaultFormat`, int `TextureCreationFlags`, int mip count -> twin
    private static void Asset_Tex3D_Create_4(MemoryStore store) =>
        Create(store, static s => GraphicsCapabilities.Current.GetFormat(s.Read<DefaultFormat>()));

    /// handle texture 3D -> int
    private static void Asset_Tex3D_getDepth(MemoryStore store) => SharedInvokeStack.Return(Read(store).Depth);

    /// handle texture 3D -> int `TextureFormat`
    private static void Asset_Tex3D_getFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Format);

    /// handle texture 3D, float u, float v, float w, int mip level -> colour
    private static void Asset_Tex3D_GetPixelBilinear(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixelBilinear(store.Read<float>(), store.Read<float>(), store.Read<float>(), store.Read<int>()));

    /// handle texture 3D, int mip level -> array of colour
    private static void Asset_Tex3D_GetPixels(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetPixels(store.Read<int>()));

    /// handle texture 3D, block of colour, int mip level
    private static void Asset_Tex3D_SetPixels(MemoryStore store)
    {
        Texture3D texture = Read(store);
        Color[] colors = store.ReadNativeArrayFromPointer<Color>(inv_read_order: true, texture.Width * texture.Height * texture.Depth);
        texture.SetPixels(colors, store.Read<int>());
    }

    /// handle texture 3D, bool update mipmaps, bool make no longer readable
    private static void Asset_Tex3D_Apply(MemoryStore store) => Read(store).Apply(store.Read<bool>(), store.Read<bool>());

    /// handle texture 3D, int x, int y, int z, colour, int mip level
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
