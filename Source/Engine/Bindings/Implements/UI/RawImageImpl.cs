using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.RawImage>;

namespace Tulk.Impl;

/// <summary>Images that show a texture as it is.</summary>
public static partial class RawImageImpl
{
    public static partial void Bind();

    /// handle raw image -> twin, or 0
    private static void RawImage_GetMainTexture(MemoryStore store) => Get(store, static image => image.MainTexture.ToNativePointer());

    /// handle raw image -> twin, or 0
    private static void RawImage_GetTexture(MemoryStore store) => Get(store, static image => image.Texture.ToNativePointer());

    /// handle raw image -> rectangle
    private static void RawImage_GetUVRect(MemoryStore store) => Get(store, static image => image.UvRect);

    /// handle raw image, handle texture
    private static void RawImage_SetTexture(MemoryStore store) => UICalls.SetFound(store, static (RawImage image, Texture texture) => image.Texture = texture);

    /// handle raw image, rectangle
    private static void RawImage_SetUVRect(MemoryStore store) => Set<Rect>(store, static (image, value) => image.UvRect = value);

    /// handle raw image
    private static void RawImage_SetNativeSize(MemoryStore store) => Act(store, static image => image.SetNativeSize());
}
