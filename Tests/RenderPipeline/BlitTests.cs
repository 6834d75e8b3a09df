/*
 * Checks that DBlit copies a picture pixel for pixel: a render graph pass blits a 4 by 2 texture
 * into a target of the same size, and the pixels read back must equal those put in, in the same
 * order.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class BlitTests(GraphicsThread graphics)
{
    [Fact]
    public void A_blit_keeps_the_picture_upright_and_in_its_place() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(4, 2);
        using var graph = new GraphHarness();
        var picture = new Texture2D(4, 2, linear: true);
        // Red differs in each of the eight pixels (0, 30, up to 210), so a flipped or mirrored
        // copy cannot pass.
        Color32[] pixels = [.. Enumerable.Range(0, 8).Select(i => new Color32((byte)(i * 30), (byte)(255 - i * 30), 40))];
        picture.SetPixels([.. pixels.Select(p => (Color)p)]);
        picture.Apply();
        RenderTexture target = Pictures.Target(4, 2);

        graph.Add("Blit", render: context =>
        {
            TextureResource source = graph.Graph.ImportTexture(picture);
            context.CurrentCommandBufferEX.DBlit(source, graph.Graph.ImportTexture(target));
            context.ExecuteCommandBufferAutoAsync(context.CurrentCommandBufferEX);
            context.Context.Submit();
        }, flag: FGPassFlag.NeverCull);
        graph.Run();

        Assert.Equal(pixels, Pictures.Read(target));
    });
}
