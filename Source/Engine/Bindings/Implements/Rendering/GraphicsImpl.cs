using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Copies between textures, done at once.</summary>
public static partial class GraphicsImpl
{
    public static partial void Bind();

    /// handle source, int element, int level, int x, int y, int width, int height (0 for all), handle destination, int element, int level, int x, int y
    private static void Graphics_CopyTexture(MemoryStore store)
    {
        Texture? source = TextureImpl.ReadOptional(store);
        int sourceElement = store.Read<int>();
        int sourceLevel = store.Read<int>();
        var region = store.Read<RectInt>();
        Texture? destination = TextureImpl.ReadOptional(store);
        int element = store.Read<int>();
        int level = store.Read<int>();
        var place = store.Read<Vector2Int>();
        if (source == null || destination == null)
            Log.Error("Graphics.CopyTexture error: src or dst is null.");
        else
            Graphics.CopyTexture(source, sourceElement, sourceLevel, region, destination, element, level, place);
    }

    /// handle texture, handle render texture
    private static void Graphics_Blit(MemoryStore store)
    {
        Texture? source = TextureImpl.ReadOptional(store);
        RenderTexture? destination = RenderTextureImpl.ReadOptional(store);
        if (source == null || destination == null)
            Log.Error("Graphics.Blit error: src or dst is null.");
        else
            Graphics.Blit(source, destination);
    }
}
