/*
 * Drives a frame graph frame by frame so that a test can follow its passes through setup and
 * rendering. The constructor attaches a report and begins the first frame, Add queues passes that
 * forward to two callbacks, and Run executes them, clears the graph and returns the report as
 * text. A second frame needs a new Begin before its passes are added, because Run does not start
 * one.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Tests.RenderPipeline;

/// <summary>A frame graph on the null device, with passes made of two callbacks each.</summary>
internal sealed class GraphHarness : IDisposable
{
    private readonly RenderContext _context = new();

    internal GraphHarness(FrameGraph? graph = null)
    {
        Graph = graph ?? new FrameGraph();
        Graph.Report = new FrameGraphReport();
        Begin();
    }

    internal FrameGraph Graph { get; }

    internal static TextureDesc Texture(int width = 64, int height = 32) =>
        new(new RenderTextureDescriptor(width, height, GraphicsFormat.Rgba8UNorm));

    internal void Begin()
    {
        _context.BeginFrame();
        Graph.Init(_context);
        Graph.SetCameraID(new CameraData());
    }

    internal void Add(
        string name, Action<GraphBuilder>? setup = null, Action<RenderPipelineContext>? render = null, FGPassFlag flag = FGPassFlag.None,
        bool supportRenderPass = false)
    {
        var pass = new CallbackPass { Setup = setup, Render = render };
        // Builder is filled in only after AddPass returns, so the setup callback gets a usable
        // builder only when the graph calls it later than that.
        pass.Builder = Graph.AddPass(name, flag, null, hasSample: true, supportRenderPass, pass);
    }

    /// <summary>Runs the frame, ends it and gives the account of it.</summary>
    internal string Run()
    {
        Graph.ExecuteRenderGraph();
        Graph.Clear();
        return Graph.Report!.ToString();
    }

    public void Dispose() => Graph.Shutdown();

    private sealed class CallbackPass : RendererBasePass
    {
        internal Action<GraphBuilder>? Setup;
        internal Action<RenderPipelineContext>? Render;
        internal GraphBuilder Builder;

        public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass) => Setup?.Invoke(Builder);

        public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass) => Render?.Invoke(context);
    }
}
