using StbImageWriteSharp;

namespace Engine.Rendering;

/// <summary>Pictures as files, for people to look at.</summary>
public static class PictureFile
{
    /// <summary>Waits for the device and writes the texture as PNG, without its alpha.</summary>
    public static void Save(RenderTexture texture, string path)
    {
        Color32[] pixels = Read(texture);
        int width = texture.Width;
        int height = texture.Height;
        var rgb = new byte[width * height * 3];
        for (int i = 0; i < pixels.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, width);
            int target = ((height - 1 - y) * width + x) * 3; // files begin with the upper row
            (rgb[target], rgb[target + 1], rgb[target + 2]) = (pixels[i].R, pixels[i].G, pixels[i].B);
        }
        using FileStream file = File.Create(path);
        new ImageWriter().WritePng(rgb, width, height, ColorComponents.RedGreenBlue, file);
    }

    /// <summary>Waits for the device. Rows from the bottom up.</summary>
    internal static Color32[] Read(Texture texture)
    {
        Color32[]? pixels = null;
        CommandBuffer commands = CommandBuffer.Get();
        commands.RequestAsyncReadback(texture, 0, readback => pixels = readback.GetData<Color32>().ToArray());
        commands.WaitAllAsyncReadbackRequests();
        Graphics.Execute(commands);
        commands.Release();
        return pixels!;
    }
}
