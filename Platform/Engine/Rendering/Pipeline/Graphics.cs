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
