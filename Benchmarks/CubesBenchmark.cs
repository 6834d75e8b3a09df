using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>
/// Many cubes, each with its own colour and moving by itself, on a ground, at 640 x 360. Arguments: the number of cubes, and
/// "null" to measure without a device. Prints: name, cubes, frames, median and 95th percentile of a frame in milliseconds,
/// processor milliseconds and allocated bytes a frame. A frame lasts until the device has drawn it.
/// </summary>
internal static class CubesBenchmark
{
    private const int WarmUpFrames = 120;
    private const int Frames = 300;

    internal static void Run(string[] arguments)
    {
        int count = arguments.Select(static a => int.TryParse(a, out int n) ? n : 0).Max();
        bool withoutDevice = arguments.Contains("null");
        GraphicsSettings.ColorSpace = ColorSpace.Gamma;
        Screen.SetResolution(640, 360, FullScreenMode.Windowed, default);

        GameWindow? window = null;
        if (withoutDevice)
        {
            MainLoop.Add(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        }
        else
        {
            window = new GameWindow(new WindowOptions { Width = 640, Height = 360, Offscreen = Environment.GetEnvironmentVariable("DISPLAY") is null });
            Graphics.Start(window);
        }
        GraphicsSettings.PipelineAsset = new PlainPipelineAsset();
        var scene = new CubeScene(count);
        Measure("ours", count, scene);
        if (Environment.GetEnvironmentVariable("SHOT") is { } path)
            Save(path);
        Graphics.Stop();
        window?.Dispose();
    }

    private static void Measure(string name, int count, CubeScene scene)
    {
        var times = new double[Frames];
        long bytes = 0;
        TimeSpan processor = default;
        for (int frame = -WarmUpFrames; frame < Frames; frame++)
        {
            if (frame == 0)
            {
                processor = Environment.CpuUsage.TotalTime;
                bytes = GC.GetTotalAllocatedBytes(precise: true);
            }
            long start = Stopwatch.GetTimestamp();
            scene.Move((frame + WarmUpFrames) / 60f);
            MainLoop.RunFrame(1 / 60f);
            GraphicsDevice.Current.Finish();
            if (frame >= 0)
                times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        bytes = GC.GetTotalAllocatedBytes(precise: true) - bytes;
        processor = Environment.CpuUsage.TotalTime - processor;
        Array.Sort(times);
        DeviceStatistics statistics = GraphicsDevice.Current.Statistics;
        int all = Frames + WarmUpFrames;
        Console.Error.WriteLine($"{GraphicsCapabilities.Current.DeviceName}: {statistics.Draws / all} draws and {statistics.Instances / all} objects a frame");
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{name} {count} {Frames} {times[Frames / 2]:F2} {times[Frames * 95 / 100]:F2} {processor.TotalMilliseconds / Frames:F2} {bytes / Frames}"));
    }

    private static void Save(string path)
    {
        CommandBuffer commands = CommandBuffer.Get();
        commands.RequestAsyncReadback(BuiltinRenderTarget.CameraTarget, 0, r => File.WriteAllBytes(path, r.GetData<byte>().ToArray()));
        commands.WaitAllAsyncReadbackRequests();
        Graphics.Execute(commands);
    }

    /// <summary>The scene of the other programs that draw it, mirrored in z: there it is right-handed.</summary>
    private sealed class CubeScene
    {
        private readonly Transform[] _cubes;

        internal CubeScene(int count)
        {
            Camera camera = new GameObject("camera").AddComponent<Camera>()!;
            camera.Transform.Position = new Vector3(0, 42, -84);
            camera.Transform.LookAt(new Vector3(0, 0, -6), Vector3.UnitY);
            camera.FieldOfView = 45;
            camera.NearClipPlane = 1;
            camera.FarClipPlane = 200;
            camera.ClearMode = CameraClearMode.SolidColor;
            camera.BackgroundColor = new Color(0.5f, 0.7f, 0.9f);

            Light light = new GameObject("light").AddComponent<Light>()!;
            light.Type = LightType.Directional;
            light.Intensity = 0.65f;
            light.Transform.Rotation = Rotation.LookAlong(-new Vector3(0.5f, 1, -0.3f), Vector3.UnitY);
            SceneLighting.AmbientMode = AmbientMode.Custom;
            var ambient = new SphericalHarmonicsL2();
            for (int channel = 0; channel < 3; channel++)
                ambient[channel, 0] = 0.35f;
            SceneLighting.AmbientProbe = ambient;

            var material = new Material(Shader.Find("Drovan/SimpleLit")!);
            _cubes = new Transform[count];
            for (int i = 0; i < count; i++)
            {
                uint hash = (uint)i * 2654435761;
                _cubes[i] = Cube(material, new Color(64 + (hash >> 8 & 127), 64 + (hash >> 16 & 127), 64 + (hash >> 24 & 127)));
            }
            Transform ground = Cube(material, new Color(110, 120, 100));
            ground.Position = new Vector3(0, -0.05f, 0);
            ground.LocalScale = new Vector3(100, 0.1f, 100);
        }

        internal void Move(float time)
        {
            int side = (int)MathF.Ceiling(MathF.Sqrt(_cubes.Length));
            float gap = 96f / side;
            for (int i = 0; i < _cubes.Length; i++)
            {
                float a = i + time * (0.5f + i % 7 * 0.25f);
                float b = i * 0.5f + time;
                (float sinB, float cosB) = MathF.SinCos(b);
                var place = new Vector3(
                    (i % side - (side - 1) * 0.5f) * gap + sinB * 0.5f, 1.5f + MathF.Sin(a), -((i / side - (side - 1) * 0.5f) * gap + cosB * 0.5f));
                _cubes[i].SetLocalPose(place, Quaternion.CreateFromYawPitchRoll(-a, -b, 0));
            }
        }

        private static Transform Cube(Material material, Color color)
        {
            var cube = new GameObject("cube");
            cube.AddComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
            MeshRenderer renderer = cube.AddComponent<MeshRenderer>()!;
            renderer.SharedMaterial = material;
            var own = new MaterialPropertyBlock();
            own.SetColor(Shader.PropertyToId("_BaseColor"), color * (1 / 255f));
            renderer.SetPropertyBlock(own);
            return cube.Transform;
        }
    }

    /// <summary>Draws the opaque objects straight into the window's picture: the engine's own cost, without a render pipeline.</summary>
    private sealed class PlainPipelineAsset : RenderPipelineAsset
    {
        protected override RenderPipeline CreatePipeline() => new PlainPipeline();
    }

    private sealed class PlainPipeline : RenderPipeline
    {
        private static readonly int Position = Shader.PropertyToId("_MainLightPosition");
        private static readonly int LightColor = Shader.PropertyToId("_MainLightColor");

        protected override void Render(RenderContext context, List<Camera> cameras)
        {
            foreach (Camera camera in cameras)
            {
                if (!CullingParameters.TryGet(camera, out CullingParameters parameters))
                    continue;
                CullingResults results = context.Cull(parameters);
                VisibleLight light = results.VisibleLights[0];
                Shader.SetGlobalVector(Position, new Vector4(-light.LocalToWorld.M31, -light.LocalToWorld.M32, -light.LocalToWorld.M33, 0));
                Shader.SetGlobalVector(LightColor, light.FinalColor.ToVector4());
                context.SetupCamera(camera);
                CommandBuffer commands = CommandBuffer.Get();
                commands.SetRenderTarget(BuiltinRenderTarget.CameraTarget);
                commands.ClearRenderTarget(ClearFlags.All, camera.BackgroundColor);
                context.Execute(commands);
                commands.Release();
                var drawing = new DrawingSettings(new ShaderTagId("Forward"), new SortingSettings(camera, SortingCriteria.CommonOpaque));
                context.DrawRenderers(results, drawing, new FilteringSettings(RenderQueueRange.Opaque));
            }
            context.Submit();
        }
    }
}
