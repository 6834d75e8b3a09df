using Engine;
using Engine.UI;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Images that show a texture as it is.</summary>
public static partial class RawImageImpl
{
    public static partial void Bind();

    private static void RawImage_GetMainTexture(MemoryStore store) => Get(store, static image => image.MainTexture.ToNativePointer());
    private static void RawImage_GetTexture(MemoryStore store) => Get(store, static image => image.Texture.ToNativePointer());
    private static void RawImage_GetUVRect(MemoryStore store) => Get(store, static image => image.UvRect);
    private static void RawImage_SetTexture(MemoryStore store) => UICalls.SetFound(store, static (RawImage image, Texture texture) => image.Texture = texture);
    private static void RawImage_SetUVRect(MemoryStore store) => Set<Rect>(store, static (image, value) => image.UvRect = value);
    private static void RawImage_SetNativeSize(MemoryStore store) => ComponentCalls.Act<RawImage>(store, static image => image.SetNativeSize());

    private static void Get<T>(MemoryStore store, Func<RawImage, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<RawImage, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
