namespace Engine.Rendering;

/// <summary>
/// Makes the pipeline of the asset in use, calls it once a frame with all cameras and disposes it when another asset
/// takes over.
/// </summary>
public static class RenderPipelineHost
{
    private static readonly RenderContext Context = new();
    private static readonly List<Camera> Cameras = [];
    private static RenderPipelineAsset? _asset;
    private static bool _isDrawing;

    /// <summary>The pipeline in use, or null.</summary>
    public static RenderPipeline? Current { get; private set; }

    /// <summary>After the last camera: what is drawn over the finished frame.</summary>
    internal static event Action<RenderContext>? FrameFinished;

    /// <summary>Draws a frame into the back buffer and the cameras' textures.</summary>
    public static void RenderFrame()
    {
        _isDrawing = true;
        try
        {
            DrawCameras();
        }
        finally
        {
            _isDrawing = false;
            SceneRenderers.DropQueued();
        }
    }

    /// <summary>Disposes the pipeline; the next frame makes a new one.</summary>
    public static void Reset()
    {
        _asset = null;
        Current?.Dispose();
        Current = null;
    }

    /// <summary>One camera between two frames. Meshes that wait for the next frame are drawn, and go on waiting.</summary>
    internal static void RenderAlone(Camera camera)
    {
        if (_isDrawing)
            throw new InvalidOperationException("A camera cannot be drawn while others are.");
        int waiting = SceneRenderers.BeginQueue();
        _isDrawing = true;
        try
        {
            RefreshPipeline();
            Context.BeginFrame();
            SceneCulling.ReuseResults();
            Current?.CallRender(Context, [camera]);
        }
        finally
        {
            _isDrawing = false;
            SceneRenderers.DropQueued(kept: waiting); // the pipeline queues its own anew each time that it draws the camera
        }
    }

    private static void DrawCameras()
    {
        RefreshPipeline();
        GraphicsDevice.Current.BeginFrame();
        Context.BeginFrame();
        SceneCulling.BeginFrame();
        SceneCulling.ReuseResults();
        TemporaryTextures.DropOld();
        if (Current is null)
            return;
        DebugLines.Show();
        Cameras.Clear();
        Cameras.AddRange(Camera.All);
        if (!Cameras.Exists(FillsWindow))
            ClearPicture();
        Current.CallRender(Context, Cameras);
        FrameFinished?.Invoke(Context);
    }

    private static bool FillsWindow(Camera camera) =>
        camera.TargetTexture == null && camera.Rect is { X: <= 0, Y: <= 0, XMax: >= 1, YMax: >= 1 } && Current!.FillsTargetOf(camera);

    /// <summary>Where no camera draws the last frame's picture would stay, with what was drawn over it.</summary>
    private static void ClearPicture()
    {
        CommandBuffer commands = CommandBuffer.Get("Clear");
        commands.SetRenderTarget(BackBuffer.Texture);
        commands.ClearRenderTarget(ClearFlags.Color, Color.Black);
        Context.Execute(commands);
        Context.Submit();
        commands.Release();
    }

    private static void RefreshPipeline()
    {
        RenderPipelineAsset? wanted = GraphicsSettings.CurrentPipelineAsset;
        if (ReferenceEquals(wanted, _asset) && Current is null == ReferenceEquals(wanted, null))
            return;
        Reset();
        if (ReferenceEquals(wanted, null))
            return;
        Current = wanted.CallCreatePipeline();
        _asset = wanted;
    }
}
