using System.Numerics;
using Engine.Rendering.OpenGL;

namespace Engine.Rendering;

/// <summary>Drawing as a whole: the device, the window that shows its pictures, and work that is done at once.</summary>
public static class Graphics
{
    /// <summary>In one call. They are culled as a whole, or are a draw each: a larger field is best cut into patches.</summary>
    public const int MostInstances = 16_384;

    private static readonly RenderContext Immediate = new();
    private static IDrawingSurface? _window;

    /// <summary>Something was drawn with the error shader; the log says what.</summary>
    public static bool HasMetFaultyShaders { get; internal set; }

    /// <summary>
    /// Draws into the window from now on, once a frame. The window's context must be current on this thread.
    /// </summary>
    /// <param name="layered">Plays a device of the newer interfaces, with the same driver.</param>
    public static void Start(IDrawingSurface window, bool layered = false)
    {
        Stop();
        _window = window;
        GraphicsDevice.Current = new OpenGLDevice(window.GetProcAddress, layered);
    }

    /// <summary>Ends the device; what is drawn from now on goes nowhere.</summary>
    public static void Stop()
    {
        if (_window is null)
            return;
        RenderPipelineHost.Reset();
        GraphicsDevice.Current.Dispose();
        GraphicsDevice.Current = new NullDevice();
        _window = null;
    }

    /// <summary>Copies a texture, as shaders see it, over the whole of another, stretched, now.</summary>
    public static void Blit(Texture source, RenderTexture destination) => TextureBlit.Draw(source, destination);

    /// <summary>Copies one level of one layer, or a region of it, now. A region without a size stands for all.</summary>
    public static void CopyTexture(
        Texture source, int sourceElement, int sourceMip, RectInt region,
        Texture destination, int destinationElement, int destinationMip, Vector2Int place)
    {
        (int wholeWidth, int wholeHeight) = SizeOf(source, sourceElement, sourceMip);
        (int roomWidth, int roomHeight) = SizeOf(destination, destinationElement, destinationMip);
        int width = region.Width > 0 ? region.Width : wholeWidth, height = region.Height > 0 ? region.Height : wholeHeight;
        if (!Fits(region.X, width, wholeWidth) || !Fits(region.Y, height, wholeHeight) || !Fits(place.X, width, roomWidth) || !Fits(place.Y, height, roomHeight))
            throw new ArgumentException($"{width} x {height} pixels cannot be copied from {region.X}, {region.Y} of {wholeWidth} x {wholeHeight} to {place.X}, {place.Y} of {roomWidth} x {roomHeight}.");
        if (source.GraphicsFormat.BlockSize() != destination.GraphicsFormat.BlockSize())
            throw new ArgumentException($"Pixels cannot be copied as they are from {source.GraphicsFormat} to {destination.GraphicsFormat}.");
        GraphicsDevice.Current.CopyTexture(source, sourceElement, sourceMip, region, destination, destinationElement, destinationMip, place);

        static bool Fits(int start, int length, int size) => start >= 0 && length <= size - start;
    }

    /// <summary>
    /// Draws one part of a mesh in the next picture, as if an object had it: in its place by distance and queue, lit and with
    /// shadows.
    /// </summary>
    /// <param name="camera">The only one that sees it, or null for all.</param>
    /// <param name="properties">Values in front of the material's; the block can be used again at once.</param>
    public static void DrawMesh(
        Mesh mesh, in Matrix4x4 world, Material material, int subMesh = 0, int layer = 0, Camera? camera = null,
        MaterialPropertyBlock? properties = null, ShadowCastingMode shadows = ShadowCastingMode.On) =>
        DrawMeshInstanced(mesh, [world], material, subMesh, layer, camera, properties, shadows);

    /// <summary>
    /// The same in many places at once. With a material that allows instancing they stay one draw, culled and sorted as a
    /// whole, so that a shader finds each one's entry in the block's arrays by its number. Where objects are drawn without
    /// sorting, such draws follow one another as they were queued.
    /// </summary>
    public static void DrawMeshInstanced(
        Mesh mesh, ReadOnlySpan<Matrix4x4> worlds, Material material, int subMesh = 0, int layer = 0, Camera? camera = null,
        MaterialPropertyBlock? properties = null, ShadowCastingMode shadows = ShadowCastingMode.On)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(worlds.Length, MostInstances, nameof(worlds));
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)layer, 31u, nameof(layer));
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)subMesh, (uint)mesh.SubMeshCount, nameof(subMesh));
        PropertySheet? values = properties is { IsEmpty: false } ? properties.Values : null;
        SceneRenderers.Queue(new QueuedMesh(mesh, subMesh, material, layer, camera, values, shadows), worlds);
    }

    /// <summary>Does the recorded commands now.</summary>
    public static void Execute(CommandBuffer commands)
    {
        Immediate.Execute(commands);
        Immediate.Submit();
    }

    /// <summary>The size of one level of a layer, face or slice that is there.</summary>
    private static (int Width, int Height) SizeOf(Texture texture, int element, int mip)
    {
        if ((uint)mip >= (uint)texture.MipCount)
            throw new ArgumentOutOfRangeException(nameof(mip), mip, $"The texture '{texture.Name}' has {texture.MipCount} levels.");
        int count = texture.ElementCount(mip);
        if ((uint)element >= (uint)count)
            throw new ArgumentOutOfRangeException(nameof(element), element, $"The texture '{texture.Name}' has {count} layers.");
        return (Math.Max(1, texture.Width >> mip), Math.Max(1, texture.Height >> mip));
    }

    /// <summary>Without a window no frame is drawn unless somebody asks the pipeline for it.</summary>
    internal static void DrawFrame()
    {
        if (_window is null)
            return;
        RenderPipelineHost.RenderFrame();
        (int width, int height) = _window.PixelSize;
        GraphicsDevice.Current.Present(BackBuffer.Texture, width, height);
        _window.SwapBuffers();
    }
}
