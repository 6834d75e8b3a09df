/*
 * Checks how the pipeline copes with a device whose limit is too small and with meshes uploaded
 * before the current device was there. The first test lowers a reported limit and looks at the
 * log; the second prepares meshes outside graphics.Run and draws with them inside.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.PostProcessing;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class DeviceChangeTests(GraphicsThread graphics)
{
    [Fact]
    public void A_driver_without_room_for_the_lamps_is_named_at_the_start() => graphics.Run(() =>
    {
        using var log = new LogCapture();
        using var pipeline = new PipelineHarness(16, 16);
        // Two frames follow, yet a single error is expected: the shortage is not reported per
        // frame.
        GraphicsCapabilities.Current = GraphicsCapabilities.Current with { MaxUniformBlockBytes = 16384 };
        RenderPipelineHost.RenderFrame();
        RenderPipelineHost.RenderFrame();
        Assert.Contains("uniform blocks of 16384 bytes", Assert.Single(log.Errors));
    });

    [Fact]
    public void A_mesh_that_only_an_earlier_device_had_is_left_out_and_the_pipelines_own_is_made_anew()
    {
        // Reading the property makes the pipeline's own mesh exist before graphics.Run.
        _ = RendererResource.fullscreenMesh;
        var lost = new Mesh();
        lost.SetVertices([new Vector3(-1, -1, 0), new Vector3(0, 1, 0), new Vector3(1, -1, 0)]);
        lost.SetIndices([0, 1, 2]);
        // Gives up the readable copy, so the mesh has no data from which it could be uploaded
        // again.
        lost.UploadMeshData(makeNoLongerReadable: true);

        graphics.Run(() =>
        {
            using var stage = new EffectStage();
            stage.Renderer.EnableRenderFeature<DeferredFeature>();
            stage.AddLight(LightType.Directional, default, Vector3.UnitZ);
            stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 5), Vector3.One, new Color(0, 1, 0), "Drovan/SimpleLit");
            // The lost mesh is black and nearer than the green cube; if it were drawn, it could
            // darken the middle.
            stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 2), Vector3.One, Color.Black).GetComponent<MeshFilter>()!.SharedMesh = lost;
            Assert.InRange(stage.Draw().Middle.G, 240, 255);
            EngineObject.DestroyImmediate(lost);
        });
    }
}
