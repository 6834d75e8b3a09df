namespace Engine.Rendering;

/// <summary>Draws all cameras of a frame. The engine calls it once a frame on the main thread.</summary>
public abstract class RenderPipeline : IDisposable
{
    /// <summary>Observers of what is drawn. A pipeline raises these by the methods below.</summary>
    public static event Action<RenderContext, IReadOnlyList<Camera>>? FrameBeginning;

    public static event Action<RenderContext, IReadOnlyList<Camera>>? FrameEnded;

    public static event Action<RenderContext, Camera>? CameraBeginning;

    public static event Action<RenderContext, Camera>? CameraEnded;

    public bool IsDisposed { get; private set; }

    public void Dispose()
    {
        if (IsDisposed)
            return;
        IsDisposed = true;
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected abstract void Render(RenderContext context, List<Camera> cameras);

    /// <summary>Whether a camera's own target gets a picture from it. One that draws nothing, or elsewhere, leaves what is there.</summary>
    protected internal virtual bool FillsTargetOf(Camera camera) => true;

    protected virtual void Dispose(bool disposing)
    {
    }

    protected static void BeginFrameRendering(RenderContext context, IReadOnlyList<Camera> cameras) => FrameBeginning?.Invoke(context, cameras);

    protected static void EndFrameRendering(RenderContext context, IReadOnlyList<Camera> cameras) => FrameEnded?.Invoke(context, cameras);

    protected static void BeginCameraRendering(RenderContext context, Camera camera)
    {
        Camera.Current = camera;
        CameraBeginning?.Invoke(context, camera);
    }

    protected static void EndCameraRendering(RenderContext context, Camera camera)
    {
        CameraEnded?.Invoke(context, camera);
        Camera.Current = null;
    }

    internal void CallRender(RenderContext context, List<Camera> cameras) => Render(context, cameras);
}
