/*
 * Times a chain of passes in which each reads the picture of the one before. Run creates the
 * passes once and then, in the measured step, records them into the graph, executes it, clears it
 * and submits. EffectPass registers itself with the graph, declares its resources in
 * LocalSetupFunction and draws with them in LocalRenderFunction.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>
/// A frame graph of 60 passes with 80 textures and buffers on the null device: recorded, compiled and run, the way a camera
/// with many effects does it.
/// </summary>
internal static class FrameGraphBenchmark
{
    private const int PassCount = 60;

    internal static void Run()
    {
        var graph = new FrameGraph();
        var context = new RenderContext();
        var camera = new CameraData();
        var passes = new EffectPass[PassCount];
        // Passes 0, 3, 6 up to 57 make a buffer: 20 buffers and 60 textures are the 80 resources.
        for (int i = 0; i < PassCount; i++)
            passes[i] = new EffectPass("Pass " + i, i > 0 ? passes[i - 1] : null, i % 3 == 0, i == PassCount - 1);

        Measure.Report("frame graph, 60 passes, 80 resources", 1, () =>
        {
            graph.Init(context);
            graph.SetCameraID(camera);
            // The passes use neither rendering data nor frame data, so null will do for both.
            foreach (EffectPass pass in passes)
                pass.AddFrameGraphPass(graph, null!, null!);
            graph.ExecuteRenderGraph();
            graph.Clear();
            context.Submit();
        });
        // Comes after the measuring, as the same graph is used again in each repetition.
        graph.Shutdown();
    }

    /// <summary>Reads what the pass before it drew and draws the next picture; every third one makes a buffer too.</summary>
    private sealed class EffectPass(string name, EffectPass? before, bool makesBuffer, bool isLast) : RendererBasePass
    {
        private readonly int _value = Shader.PropertyToId("_BenchmarkValue");
        private TextureResource? _picture;

        /// <summary>
        /// Keeps the builder, through which the setup declares resources. Nothing reads the last
        /// picture, so its pass must not be culled; the passes before it are needed through the
        /// chain of reads.
        /// </summary>
        public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData) =>
            m_Builder = frameGraph.AddPass(name, isLast ? FGPassFlag.NeverCull : FGPassFlag.None, null, true, false, this);

        public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
        {
            // The earlier pass must have been set up first in this frame, or its _picture would be
            // missing or left from the last one. Pass 0 has no source.
            if (before is not null)
                m_Builder.ConsumeResource(before._picture);
            var description = new TextureDesc(new RenderTextureDescriptor(1280, 720, GraphicsFormat.Rgba8UNorm));
            _picture = m_Builder.ProduceResource(m_Builder.CreateTexture(description, "_Picture", optimized: false));
            if (makesBuffer)
                m_Builder.CreateComputeBuffer(new ComputeBufferDesc(256, 16, GraphicsBufferType.Default, GraphicsBufferUsage.Immutable), "_Values", false);
        }

        public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
        {
            CommandBufferEx cmd = context.CurrentCommandBufferEX;
            // Binds the texture that was declared as consumed in the setup.
            if (before is not null)
                cmd.SetDynamicTexture(ShaderPropertyId._SourceTex, before._picture!);
            cmd.SetRenderTargetAndViewport(_picture!);
            cmd.SetGlobalVector(_value, Vector4.One);
            cmd.ClearRenderTarget(ClearFlags.Color, Color.Black);
        }
    }
}
