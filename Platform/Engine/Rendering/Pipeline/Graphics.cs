using System.Numerics;
using Engine.Rendering.OpenGL;

namespace Engine.Rendering;

/// <summary>Drawing as a whole: the device, the window that shows its pictures, and work that is done at once.</summary>
public static class Graphics
{
    private static readonly RenderContext Immediate = new();
    private static GameWindow? _window;

    /// <summary>
    /// Draws into the window from now on, once a frame. The window's context must be current on this thread.
    /// </summary>
    /// <param name="layered">Plays a device of the newer interfaces, with the same driver.</param>
    public static void Start(GameWindow window, bool layered = false)
    {
        Stop();
        _window = window;
        GraphicsDevice.Current = new OpenGLDevice(window.GetProcAddress, layered);
        MainLoop.Add(LoopPhase.Render, DrawFrame);
    }

    /// <summary>Ends the device; what is drawn from now on goes nowhere.</summary>
    public static void Stop()
    {
        if (_window is null)
            return;
        MainLoop.Remove(LoopPhase.Render, DrawFrame);
        RenderPipelineHost.Reset();
        GraphicsDevice.Current.Dispose();
        GraphicsDevice.Current = new NullDevice();
        _window = null;
    }

    /// <summary>Copies a texture over the whole of another, stretched, now.</summary>
    public static void Blit(Texture source, RenderTexture destination) => GraphicsDevice.Current.Blit(source, destination);

    /// <summary>Copies one level of one layer, or a region of it, now. A region without a size stands for all.</summary>
    public static void CopyTexture(
        Texture source, int sourceElement, int sourceMip, RectInt region,
        Texture destination, int destinationElement, int destinationMip, Vector2Int place) =>
        GraphicsDevice.Current.CopyTexture(source, sourceElement, sourceMip, region, destination, destinationElement, destinationMip, place);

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

    /// <summary>The same in many places at once.</summary>
    public static void DrawMeshInstanced(
        Mesh mesh, ReadOnlySpan<Matrix4x4> worlds, Material material, int subMesh = 0, int layer = 0, Camera? camera = null,
        MaterialPropertyBlock? properties = null, ShadowCastingMode shadows = ShadowCastingMode.On)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)layer, 31u, nameof(layer));
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)subMesh, (uint)mesh.SubMeshCount, nameof(subMesh));
        PropertySheet? values = null;
        if (properties is { IsEmpty: false })
        {
            values = new PropertySheet();
            values.CopyFrom(properties.Values);
        }
        foreach (ref readonly Matrix4x4 world in worlds)
            SceneRenderers.Queue(mesh, subMesh, material, world, layer, camera, values, shadows);
    }

    /// <summary>Does the recorded commands now.</summary>
    public static void Execute(CommandBuffer commands)
    {
        Immediate.Execute(commands);
        Immediate.Submit();
    }

    private static void DrawFrame()
    {
        RenderPipelineHost.RenderFrame();
        (int width, int height) = _window!.PixelSize;
        GraphicsDevice.Current.Present(BackBuffer.Texture, width, height);
        _window.SwapBuffers();
    }
}
