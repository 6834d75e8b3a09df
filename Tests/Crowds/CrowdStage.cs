using System.Numerics;
using Drovan.Rendering;
using Drovan.RenderPipeline.NPC;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;

namespace Tests.Crowds;

/// <summary>The shipped pipeline with a main camera, a sun and the villagers' content. An error in the log fails the test.</summary>
internal sealed class CrowdStage : IDisposable
{
    internal const int Width = 192;
    internal const int Height = 108;

    /// <summary>All the villagers' animations begin together so often, in seconds.</summary>
    private const double CommonLoop = 12;

    private readonly LogCapture _log = new();
    private readonly List<Action> _releases = [];
    private readonly (AmbientMode Mode, Color Color, bool Fog) _lighting = (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor, SceneLighting.Fog);
    private readonly List<(FrameGraphRenderFeature Feature, bool WasActive)> _switched = [];

    internal CrowdStage(int width = Width, int height = Height)
    {
        Pipeline = new PipelineHarness(width, height);
        Spectators = Load<GameObject>("Templates/Spectators");
        (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor, SceneLighting.Fog) = (AmbientMode.Flat, new Color(0.5f, 0.5f, 0.55f), false);
        Camera = Pipeline.Make<Camera>();
        Camera.GameObject.Tag = "MainCamera";
        (Camera.ClearMode, Camera.BackgroundColor) = (CameraClearMode.SolidColor, Color.Black);
        Camera.Transform.Position = new Vector3(0, 0.5f, -5);
        Sun = Pipeline.Make<Light>();
        Sun.Type = LightType.Directional;
        Sun.Transform.Rotation = Rotation.FromEuler(new Vector3(45, -50, 0));

        while (CommonLoop - Time.Now % CommonLoop is var rest and > 1e-3 and < CommonLoop - 1e-3)
            Time.Advance((float)Math.Min(rest, Time.MaximumDeltaTime));
        Time.Advance(1 / 60f); // into the middle of a baked frame
        Start = (float)Time.Now;
    }

    internal PipelineHarness Pipeline { get; }

    internal Camera Camera { get; }

    internal Light Sun { get; }

    /// <summary>The game's time at which routes begin.</summary>
    internal float Start { get; }

    internal GameObject Spectators { get; }

    /// <summary>An asset that lives as long as the stage.</summary>
    internal T Load<T>(string key) where T : EngineObject
    {
        AssetHandle<T> handle = AssetSystem.LoadNow<T>(key);
        _releases.Add(handle.Release);
        return handle.Result.Alive() ?? throw handle.Error!;
    }

    /// <summary>Stops are a place with its heading in degrees, and the seconds at which the figure is there.</summary>
    internal NpcData Figure(float loop, params (Vector3 Place, float Heading, float Seconds)[] stops)
    {
        var nodes = new TraceNodeData[GpuDrivenNpc.traceNodeDataCount];
        for (int i = 0; i < stops.Length; i++)
            (nodes[i].traceNodePosition, nodes[i].TraceNodeParm.Y) = (new Vector4(stops[i].Place, float.DegreesToRadians(stops[i].Heading)), stops[i].Seconds);
        return new NpcData { traceNodeDatas = nodes, lightProbesData = new LightProbesData[nodes.Length], npcParm0 = new Vector4(loop, loop, -Start, 0) };
    }

    internal NpcData Standing(float x, float z = 0) => Figure(1, (new Vector3(x, 0, z), 180, 0));

    /// <summary>A crowd of villagers, which is built when it is returned unless its parent is inactive.</summary>
    internal GpuDrivenNpc Crowd(IEnumerable<NpcData> figures, Action<GpuDrivenNpc>? change = null, Transform? parent = null)
    {
        Transform holder = Pipeline.Make<GPUSkinInfo>("Crowd").Transform;
        holder.GameObject.SetActive(false);
        holder.SetParent(parent);
        GpuDrivenNpc crowd = holder.GameObject.AddComponent<GpuDrivenNpc>()!;
        GpuDrivenNpc source = Spectators.GetComponent<GpuDrivenNpc>()!;
        NPCRenderData looks = source.npcRenderData;
        (crowd.computeShader, crowd.npcDatas) = (source.computeShader, [.. figures]);
        crowd.npcRenderData = new NPCRenderData
        {
            mesh = looks.mesh,
            material = looks.material,
            animationUVs = [.. looks.animationUVs!],
            clothColors = [.. looks.clothColors!],
            gpuDrivenBoneCount = looks.gpuDrivenBoneCount,
            gpuDrivenAnimationTextureSize = looks.gpuDrivenAnimationTextureSize,
        };
        change?.Invoke(crowd);
        holder.GameObject.SetActive(true);
        return crowd;
    }

    internal void Switch<T>(bool active) where T : FrameGraphRenderFeature
    {
        T feature = Pipeline.Renderer.m_RenderFeatures.OfType<T>().Single();
        _switched.Add((feature, feature.isActive));
        SetActive(feature, active);
    }

    /// <summary>Runs a frame, and gives what the device has done in it.</summary>
    internal static DeviceStatistics Frame(float seconds = 0)
    {
        for (; seconds > Time.MaximumDeltaTime; seconds -= Time.MaximumDeltaTime)
            Time.Advance(Time.MaximumDeltaTime);
        MainLoop.RunFrame(seconds);
        GraphicsDevice.Current.Statistics = default;
        RenderPipelineHost.RenderFrame();
        return GraphicsDevice.Current.Statistics;
    }

    /// <summary>The pixel of the last frame at which a place of the world lies.</summary>
    internal Color32 At(float x, float y, float z)
    {
        Vector3 pixel = Camera.WorldToScreenPoint(new Vector3(x, y, z));
        return Pictures.Read(BackBuffer.Texture)[(int)pixel.Y * BackBuffer.Width + (int)pixel.X];
    }

    internal bool Shows(float x, float y, float z) => At(x, y, z) is not { R: 0, G: 0, B: 0 };

    /// <summary>The instance count of each argument record.</summary>
    internal static int[] InstanceCounts(GraphicsBuffer arguments)
    {
        int[] words = new int[arguments.Count * 5];
        arguments.GetData<int>(words);
        return [.. words.Where((_, i) => i % 5 == 1)];
    }

    /// <summary>What some entries record, one line a command.</summary>
    internal static string[] Record(Action<CommandBufferEx> entries)
    {
        CommandBufferEx cmd = CommandBufferExPool.Get();
        entries(cmd);
        string[] lines = [.. cmd.cmd.List()];
        CommandBufferExPool.Release(cmd);
        return lines;
    }

    public void Dispose()
    {
        foreach ((FrameGraphRenderFeature feature, bool wasActive) in Enumerable.Reverse(_switched))
            SetActive(feature, wasActive);
        Pipeline.Dispose();
        _releases.ForEach(release => release());
        (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor, SceneLighting.Fog) = _lighting;
        _log.Dispose();
        Xunit.Assert.False(_log.Errors.Any(), string.Join(Environment.NewLine, _log.Errors));
    }

    private void SetActive(FrameGraphRenderFeature feature, bool active)
    {
        if (active)
            Pipeline.Renderer.EnableRenderFeature(feature);
        else
            Pipeline.Renderer.DisableRenderFeature(feature);
    }
}
