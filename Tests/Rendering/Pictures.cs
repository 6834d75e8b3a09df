using Engine;
using Engine.Rendering;

namespace Tests.Rendering;

/// <summary>Reads what was drawn.</summary>
internal static class Pictures
{
    internal static RenderTexture Target(int width, int height, int depthBits = 24) =>
        new(new RenderTextureDescriptor(width, height, GraphicsFormat.Rgba8UNorm, depthBits));

    /// <summary>The pixels in rows from the bottom up.</summary>
    internal static Color32[] Read(Texture texture) => PictureFile.Read(texture);

    /// <summary>For looking at.</summary>
    internal static void Save(RenderTexture texture, string path) => PictureFile.Save(texture, path);
}
