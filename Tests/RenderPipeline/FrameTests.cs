using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class FrameTests(GraphicsThread graphics)
{
    [Fact]
    public void Look() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        TestScene.Build(pipeline);
        PipelineHarness.Draw();
        Pictures.Save(BackBuffer.Texture, "/tmp/pipe/frame.png");
    });
}
