/*
 * Measures how lamps are sorted into clusters, first as bare jobs and then within whole frames.
 * Both entry points build their scene with BuildScene and pick the way of clustering with Use,
 * which changes the pipeline asset and makes it the current one. RunClustering draws one whole
 * frame before it measures, since the timed jobs read the camera's renderer and its light data,
 * and then repeats the clustering alone. RunFrames times three variants in one window and stops
 * the graphics before that window is disposed.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Jobs;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>Many small lamps over a floor. The pipeline fixes its limits once for a process, so each has a name of its own.</summary>
internal static class LampsBenchmark
{
    /// <summary>The jobs alone, from a camera's culling until they are done: 256 lamps, 256 a tile, for 1920 by 1080.</summary>
    internal static void RunClustering()
    {
        GraphicsCapabilities.Current = new GraphicsCapabilities { Api = GraphicsApi.Vulkan, ClipDepthFromZero = true };
        Screen.SetResolution(1920, 1080, FullScreenMode.Windowed, default);
        Camera camera = BuildScene(256);
        Use(AdditionalLightsUsage.LightClusterCPU);
        RenderPipelineHost.RenderFrame();

        FrameGraphRenderer renderer = camera.GetDrovanAdditionalCameraData().GetOrCreateFrameGraphRenderer(0)!;
        var records = new FrameData();
        var pass = new JobLightCluster();
        Console.WriteLine($"{renderer.renderingData.lightData.additionalLightsCount} lamps in view, {JobScheduler.WorkerCount} workers");
        Measure.Report("clustering", 1, () =>
        {
            // One batch is one round of jobs: started here, awaited by Dispose, and only then is
            // the frame's memory reset, because jobs still running could be using it.
            pass.OnCameraPostCull(renderer, records);
            pass.Dispose(); // waits for the jobs
            FrameMemory.Reset();
        });
    }

    /// <summary>Whole frames with 32 lamps.</summary>
    internal static void RunFrames()
    {
        using GameWindow window = CubesBenchmark.OpenWindow();
        BuildScene(32);
        Report("clusters by jobs", AdditionalLightsUsage.LightClusterCPU);
        Report("clusters by kernels", AdditionalLightsUsage.LightClusterGPU);

        // Such a device gets no clusters: its shaders ask every lamp.
        GraphicsCapabilities.Current = GraphicsCapabilities.Current with { SupportsConstantBuffers = false };
        Report("plain loop", AdditionalLightsUsage.LightClusterCPU);
        Graphics.Stop();

        static void Report(string name, AdditionalLightsUsage usage)
        {
            // The asset is loaded and changed before the timing starts, so neither counts towards
            // the frames.
            Use(usage);
            Measure.Report(name, 1, static () =>
            {
                MainLoop.RunFrame(1 / 60f);
                GraphicsDevice.Current.Finish();
            });
        }
    }

    private static void Use(AdditionalLightsUsage usage)
    {
        DrovanRenderPipelineAsset pipeline = CubesBenchmark.LoadPipeline();
        FrameGraphRendererData renderer = pipeline.rendererDataList[0]!;
        // Single throws unless the first renderer has exactly one such feature, so a changed asset
        // stops the benchmark rather than timing the wrong variant.
        renderer.renderFeatures.OfType<AdditionalLightsFeature>().Single().m_FeatureData.m_AdditionalLightsUsage = usage;
        renderer.SetDirty();
        GraphicsSettings.PipelineAsset = pipeline;
    }

    private static Camera BuildScene(int lamps)
    {
        GameObject floor = Primitives.Create(PrimitiveKind.Cube);
        floor.Transform.LocalScale = new Vector3(100, 0.1f, 100);
        floor.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(Shader.Find("Drovan/Lit")!);

        // The fixed seed gives the same lamps in each run. They hang at height 1, with x from -12
        // up to 12 and z from -8 up to 12: a draw of 0.25 gives x = 0.25 * 24 - 12 = -6, or z =
        // 0.25 * 20 - 8 = -3.
        var random = new Random(1);
        for (int i = 0; i < lamps; i++)
        {
            Light lamp = new GameObject("Lamp").AddComponent<Light>()!;
            (lamp.Type, lamp.Range, lamp.SpotAngle) = (i % 2 == 0 ? LightType.Point : LightType.Spot, 2.5f, 100);
            var place = new Vector3(random.NextSingle() * 24 - 12, 1, random.NextSingle() * 20 - 8);
            lamp.Transform.SetPose(place, Rotation.FromEuler(new Vector3(70, random.Next(360), 0)));
        }

        Camera camera = new GameObject("Camera").AddComponent<Camera>()!;
        camera.Transform.Position = new Vector3(0, 14, -12);
        camera.Transform.LookAt(Vector3.Zero, Vector3.UnitY);
        return camera;
    }
}
