using Engine;
using Engine.Rendering;

namespace Tests.Rendering;

/// <summary>Reads what was drawn.</summary>
internal static class Pictures
{
    internal static RenderTexture Target(int width, int height, int depthBits = 24) =>
        new(new RenderTextureDescriptor(width, height, GraphicsFormat.Rgba8UNorm, depthBits));

    /// <summary>The pixels in rows from the bottom up.</summary>
    internal static Color32[] Read(Texture texture)
    {
        Color32[]? pixels = null;
        CommandBuffer commands = CommandBuffer.Get();
        commands.RequestAsyncReadback(texture, 0, r => pixels = r.GetData<Color32>().ToArray());
        commands.WaitAllAsyncReadbackRequests();
        var context = new RenderContext();
        context.Execute(commands);
        context.Submit();
        commands.Release();
        return pixels!;
    }

    /// <summary>For looking at, from the top down.</summary>
    internal static void Save(Texture texture, string path)
    {
        Color32[] pixels = Read(texture);
        var bytes = new byte[pixels.Length * 4];
        for (int y = 0; y < texture.Height; y++)
        {
            for (int x = 0; x < texture.Width; x++)
            {
                Color32 c = pixels[(texture.Height - 1 - y) * texture.Width + x];
                int i = (y * texture.Width + x) * 4;
                (bytes[i], bytes[i + 1], bytes[i + 2], bytes[i + 3]) = (c.R, c.G, c.B, 255);
            }
        }
        using FileStream file = File.Create(path);
        new StbImageWriteSharp.ImageWriter().WritePng(bytes, texture.Width, texture.Height, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file);
    }
}
