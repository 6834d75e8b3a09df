using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.PostProcessing;

/// <summary>
/// The shipped pipeline with a camera that wants effects and a volume that reaches everywhere. An error that is
/// logged while it stands fails the test.
/// </summary>
internal sealed class EffectStage : IDisposable
{
    private const int NoisePeriod = 1024;

    private readonly LogCapture _log = new();
    private readonly FrameGraphReport _report = new();

    /// <summary>The camera stands at the origin, looks along z and sees black.</summary>
    internal EffectStage(int width = 96, int height = 54)
    {
        // Noise and jitter go by the frame's number, which the tests before this one have left anywhere.
        while (Time.FrameCount % NoisePeriod != 0)
            Time.Advance(0);
        Pipeline = new PipelineHarness(width, height);
        Camera = MakeCamera();
        Volume = MakeVolume();
        Renderer.EnableRenderFeature("BloomFeature");
    }

    internal PipelineHarness Pipeline { get; }

    internal Camera Camera { get; }

    internal Volume Volume { get; }

    internal FrameGraphRendererData Renderer
    {
        get
        {
            _ = Pipeline.Renderer.hashCode; // features are found by name only afterwards
            return Pipeline.Renderer;
        }
    }

    /// <summary>Of the last frame; empty after the first one.</summary>
    internal string Report => _report.ToString();

    internal static T Set<T>(Volume volume) where T : VolumeComponent, new() =>
        volume.SharedProfile!.TryGet(out T? known) ? known : volume.SharedProfile.Add<T>(overrideAll: true);

    internal T Set<T>() where T : VolumeComponent, new() => Set<T>(Volume);

    /// <summary>Switches a feature on and gives its settings.</summary>
    internal TData Enable<TFeature, TData>() where TFeature : FrameGraphRenderFeature where TData : FrameGraphRenderFeatureData
    {
        Renderer.EnableRenderFeature<TFeature>();
        Assert.True(Renderer.GetRenderFeatureData<TFeature, TData>(out TData? data));
        return data;
    }

    /// <summary>White height fog that the ambient light does not reach.</summary>
    internal ExponentialHeightFog Fog()
    {
        Renderer.EnableRenderFeature<ExponentialHeightFogFeature>();
        Renderer.NeedsAlpha = true; // 16 bits a channel: the packed format rounds too coarsely for exact values
        Pipeline.Asset.useRenderPass = true; // where the device has them
        var fog = Set<ExponentialHeightFog>();
        (fog.enableExponentialHeightFog.Value, fog.fogColor.Value, fog.ambientLightIntensity.Value) = (true, Color.White, 0);
        return fog;
    }

    internal Light AddLight(LightType type, Vector3 place, Vector3 direction)
    {
        var light = Pipeline.Make<Light>();
        light.Type = type;
        light.Transform.SetPose(place, Rotation.LookAlong(direction, Vector3.UnitX));
        return light;
    }

    internal Camera MakeCamera()
    {
        var camera = Pipeline.Make<Camera>();
        camera.ClearMode = CameraClearMode.SolidColor;
        camera.BackgroundColor = Color.Black;
        camera.GetDrovanAdditionalCameraData().enablePostProcess = true;
        return camera;
    }

    /// <summary>A camera that draws one layer over the picture.</summary>
    internal Camera MakeOverlay(int layer)
    {
        var overlay = Pipeline.Make<Camera>("Overlay");
        overlay.CullingMask = 1 << layer;
        Camera.CullingMask &= ~overlay.CullingMask;
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        Camera.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);
        return overlay;
    }

    internal Volume MakeVolume()
    {
        var volume = Pipeline.Make<Volume>();
        volume.SharedProfile = new VolumeProfile();
        return volume;
    }

    /// <summary>The lit scene of the pipeline's own tests.</summary>
    internal void ShowScene()
    {
        Camera own = TestScene.Build(Pipeline);
        own.Enabled = false;
        Camera.Transform.SetPose(own.Transform.Position, own.Transform.Rotation);
        Camera.ClearMode = CameraClearMode.Skybox;
    }

    internal Transform Add(PrimitiveKind kind, Vector3 place, Vector3 size, Color color, string shader = "Drovan/Unlit")
    {
        Material material = TestScene.Add(Pipeline, kind, place, size, color, shader);
        return SceneManager.ActiveObjects().First(o => o.TryGetComponent(out MeshRenderer? r) && r.SharedMaterial == material).Transform;
    }

    internal void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            MainLoop.RunFrame(1 / 60f);
            RenderPipelineHost.RenderFrame();
            PipelineHarness.Pipeline.FrameGraph.Report = _report;
        }
    }

    /// <summary>The last of some frames.</summary>
    internal Picture Draw(int frames = 1)
    {
        Run(frames);
        return new Picture(Screen.Width, Screen.Height, Pictures.Read(BackBuffer.Texture));
    }

    public void Dispose()
    {
        Pipeline.Dispose();
        _log.Dispose();
        Assert.True(!_log.Errors.Any(), string.Join('\n', _log.Errors.Distinct()));
    }
}
