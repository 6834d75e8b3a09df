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

    /// <summary>The texels of any format.</summary>
    internal static T[] Read<T>(Texture texture) where T : unmanaged
    {
        T[] texels = [];
        CommandBuffer commands = CommandBuffer.Get();
        commands.RequestAsyncReadback(texture, 0, readback => texels = readback.GetData<T>().ToArray());
        commands.WaitAllAsyncReadbackRequests();
        Graphics.Execute(commands);
        commands.Release();
        return texels;
    }

    /// <summary>For looking at.</summary>
    internal static void Save(RenderTexture texture, string path) => PictureFile.Save(texture, path);
}
