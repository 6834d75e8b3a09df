/*
 * Checks that switching render features gives the pipeline a new renderer on the next frame, and
 * that features which depend on each other can be switched without an endless walk. The first test
 * draws frames through the harness and compares the renderers by reference. The second works on a
 * bare data object and draws nothing.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class RendererRebuildTests : IDisposable
{
    private readonly PipelineHarness _pipeline = new(64, 36);

    public void Dispose() => _pipeline.Dispose();

    [Fact]
    public void Switching_features_builds_a_new_renderer_once_on_the_next_frame()
    {
        _pipeline.Make<Camera>();
        FrameGraphRenderer first = DrawAndGetRenderer();
        FrameGraphRendererData data = _pipeline.Renderer;

        // Three switches before one frame lead to one rebuild. Of the two exclusive features, the
        // one enabled last stays on.
        data.EnableRenderFeature("DeferredFeature");
        data.EnableRenderFeature("DrawOpaqueFeature"); // the two exclude each other
        data.DisableRenderFeature("DrawSkyBoxFeature");
        FrameGraphRenderer second = DrawAndGetRenderer();
        FrameGraphRenderer third = DrawAndGetRenderer();
        data.RenderScale = 0.5f; // read every frame: needs no new renderer
        FrameGraphRenderer fourth = DrawAndGetRenderer();
        // No frame follows, so the second renderer keeps the passes it was built with, and its
        // list below has no sky pass.
        data.EnableRenderFeature("DrawSkyBoxFeature");
        data.RenderScale = 1;

        Assert.NotSame(first, second);
        Assert.Same(second, third);
        Assert.Same(third, fourth);
        Assert.Equal((true, false), (data.GetFeatureStatus<DrawOpaqueFeature>(), data.GetFeatureStatus<DeferredFeature>()));
        Assert.Equal(
            ["DrawObjectPass", "CopyDepthPass", "ScreenSpaceDecalPass", "CopyColorPass", "DrawObjectPass", "FinalBlitPass"],
            second.Passes.Select(p => p.rendererBasePass.GetType().Name));
    }

    [Fact]
    public void Relations_that_run_in_a_circle_end()
    {
        var data = new FrameGraphRendererData
        {
            m_RenderFeatures = [new FirstFeature { Name = nameof(FirstFeature) }, new SecondFeature { Name = nameof(SecondFeature) }],
        };
        // The value is dropped; only the work of the getter can matter, and it comes before the
        // first switch.
        _ = data.hashCode;

        // Switching off reaches the feature that depends on this one, switching on reaches the one
        // it depends on. Each feature is both to the other, so the walk has to stop where it
        // began.
        data.DisableRenderFeature<FirstFeature>();
        Assert.False(data.GetFeatureStatus<SecondFeature>());
        data.EnableRenderFeature<SecondFeature>();
        Assert.True(data.GetFeatureStatus<FirstFeature>());
    }

    private static FrameGraphRenderer DrawAndGetRenderer()
    {
        RenderPipelineHost.RenderFrame();
        // Fails as well when a replaced renderer is still in the list beside the new one.
        return Assert.Single(PipelineHarness.Pipeline.Renderers);
    }

    private sealed class FirstFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
    {
        public FirstFeature() => AddDependency<SecondFeature>();
    }

    private sealed class SecondFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
    {
        public SecondFeature() => AddDependency<FirstFeature>();
    }
}
