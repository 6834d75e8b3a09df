using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// Takes the work of a frame in order and does it at <see cref="Submit"/>. What was never submitted is dropped when the
/// next frame begins. Main thread.
/// </summary>
public sealed partial class RenderContext
{
    private readonly CommandStream _queue = new();

    /// <summary>Takes front faces for back faces in all that is submitted while it is set.</summary>
    public bool InvertCulling { get; set; }

    /// <summary>Takes over the commands that are recorded now; the buffer can be cleared and used again at once.</summary>
    public void Execute(CommandBuffer commands) => _queue.Append(commands.Stream);

    /// <summary>For work that may run beside the drawing. This device has one queue: the work runs in order.</summary>
    public void ExecuteAsync(CommandBuffer commands) => _queue.Append(commands.Stream);

    /// <summary>The view, projection and target of a camera, and the built-in shader values that tell of it.</summary>
    public void SetupCamera(Camera camera) => _queue.Add(new SetupCamera(), default, camera);

    /// <summary>Finds what a camera sees, now.</summary>
    public CullingResults Cull(in CullingParameters parameters) => SceneCulling.Cull(parameters);

    /// <summary>Draws visible objects; the given states take the place of their shaders'.</summary>
    public void DrawRenderers(CullingResults results, in DrawingSettings drawing, in FilteringSettings filtering, in RenderStateBlock states = default) =>
        _queue.Add(new DrawRenderers(filtering, states), default, results, RendererDraw.Take(drawing));

    /// <summary>
    /// The same with states by the value of a shader tag: each object takes those of the last entry whose value its shader
    /// has, or none.
    /// </summary>
    public void DrawRenderers(
        CullingResults results, in DrawingSettings drawing, in FilteringSettings filtering,
        ShaderTagId tagName, ReadOnlySpan<ShaderTagId> tagValues, ReadOnlySpan<RenderStateBlock> states) =>
        _queue.Add(new DrawRenderers(filtering, default), default, results, RendererDraw.Take(drawing, tagName, tagValues, states));

    /// <summary>Draws the depths of what throws shadows, with the view and projection that are set at that time.</summary>
    public void DrawShadows(in ShadowDrawingSettings settings) =>
        _queue.Add(new DrawShadows(settings.LightIndex, settings.Split, settings.UseRenderingLayerMaskTest), default, settings.Results);

    /// <summary>
    /// Begins a native render pass: several steps that draw to the same pictures, and to each other's, without writing them
    /// to memory in between. A depth index of -1 stands for none.
    /// </summary>
    public void BeginRenderPass(int width, int height, int samples, ReadOnlySpan<AttachmentDescriptor> attachments, int depthIndex = -1) =>
        _queue.Add(new BeginRenderPass(width, height, samples, depthIndex), MemoryMarshal.AsBytes(attachments));

    /// <summary>
    /// Begins a step that draws to some attachments. It reads others at the pixel that is drawn: shaders find them as
    /// textures under the names _InputAttachment0 and so on.
    /// </summary>
    public void BeginSubPass(ReadOnlySpan<int> colors, ReadOnlySpan<int> inputs = default)
    {
        Span<int> numbers = stackalloc int[colors.Length + inputs.Length];
        colors.CopyTo(numbers);
        inputs.CopyTo(numbers[colors.Length..]);
        _queue.Add(new BeginSubPass(colors.Length), MemoryMarshal.AsBytes<int>(numbers));
    }

    /// <summary>Nothing is left to do here on this device: the next step or the end of the pass follows.</summary>
    public void EndSubPass()
    {
    }

    public void EndRenderPass() => _queue.Add(new EndRenderPass());

    /// <summary>Fills what is still at the far plane with the scene's sky, as the camera's matrices are at that time.</summary>
    public void DrawSky(Camera camera) => _queue.Add(new DrawSky(), default, camera);

    /// <summary>Draws nothing: no camera of a player shows the edges of its objects.</summary>
    public void DrawWireOverlay(Camera camera)
    {
    }

    /// <summary>Does all queued work.</summary>
    public void Submit()
    {
        try
        {
            GraphicsDevice.Current.Execute(_queue, InvertCulling);
        }
        finally
        {
            RendererDraw.ReturnAll(_queue);
            _queue.Clear();
        }
    }

    /// <summary>The queued work in order, one readable line each.</summary>
    public IReadOnlyList<string> List() => CommandListing.List(_queue);

    /// <summary>Drops what was not submitted.</summary>
    internal void BeginFrame()
    {
        RendererDraw.ReturnAll(_queue);
        _queue.Clear();
        InvertCulling = false;
    }
}
