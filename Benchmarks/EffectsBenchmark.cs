/*
 * Measures a plain frame first and then one effect at a time, printing how many milliseconds the
 * effect adds at two sizes. For each row Measure builds a fresh Stage, lets the entry from Effects
 * change it, takes the median at both sizes and disposes of it again. Stage wraps the pipeline
 * asset, the cubes and a volume for effect settings; its small methods switch features on and
 * return the stage or the settings, so that entries can chain them. The graphics device is started
 * once in Run and must outlive the stages.
 */
using System.Diagnostics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>
/// What each effect on the final image adds to a frame of 200 moving cubes, at two sizes, and what such a frame allocates.
/// With arguments, only the effects whose names contain one of them.
/// </summary>
internal static class EffectsBenchmark
{
    /// <summary>
    /// These frames run anew at both sizes, since a change of size can bring one-time work with it.
    /// </summary>
    private const int WarmUpFrames = 10;
    /// <summary>
    /// An odd number, so that the sorted times have a true middle at index 15.
    /// </summary>
    private const int Frames = 31;

    /// <summary>
    /// The name is what gets printed and what the arguments are matched against. An entry only has
    /// to change the stage; whatever its last call returns is dropped.
    /// </summary>
    private static readonly (string Name, Action<Stage> Switch)[] Effects =
    [
        ("vignette, no table", static s => s.WithoutTable().Set<Vignette>().intensity.Value = 0.4f),
        ("grading, tonemapping", static s => s.Set<Tonemapping>().mode.Value = TonemappingMode.ACES),
        ("pyramid bloom, no table", static s => s.WithoutTable().Glow(BloomMode.Default)),
        ("chain bloom, no table", static s => s.WithoutTable().Glow(BloomMode.Kawase)),
        ("grain, no table", static s => s.WithoutTable().Set<FilmGrain>().intensity.Value = 0.4f),
        ("distortion, no table", static s => s.WithoutTable().Set<LensDistortion>().intensity.Value = 0.4f),
        ("aberration, no table", static s => s.WithoutTable().Set<ChromaticAberration>().intensity.Value = 0.4f),
        ("temporal, very low", static s => s.Temporal()),
        ("temporal, very high", static s => s.Temporal().quality = TemporalAAQuality.VeryHigh),
        ("half size, stretched", static s => s.AtHalfSize()),
        ("half size, one draw", static s => s.AtHalfSize().Enable<UpsampleFeature, UpsampleFeatureData>()),
        ("half size, two draws", static s => s.AtHalfSize().Enable<UpsampleFeature, UpsampleFeatureData>().upsampleMethod = UpsampleMethod.FSR),
        ("half size, temporal", static s => s.AtHalfSize().Upscale(SGSR2Mode._2PassPS)),
        ("half size, computed", static s => s.AtHalfSize().Upscale(SGSR2Mode._2PassCS)),
        ("height fog", static s => s.Fog()),
        ("height fog, dark shafts", static s => s.Fog().Shafts(bloom: false)),
        ("height fog, both shafts", static s => s.Fog().Shafts(bloom: true)),
        ("height and volumetric fog", static s => s.Fog().Volumetric()),
    ];

    internal static void Run(string[] names)
    {
        using var window = new GameWindow(new WindowOptions { Width = 64, Height = 64, Offscreen = true });
        Graphics.Start(window);
        Console.WriteLine($"{"ms more than the plain frame",-30} {"640x360",9} {"1280x720",9} {"bytes",7}");
        (double Small, double Large, long Bytes) plain = Measure(static _ => { });
        Print("(the plain frame)", plain.Small, plain.Large, plain.Bytes);
        foreach ((string name, Action<Stage> effect) in Effects)
        {
            // Without arguments nothing is skipped. The match is a case-sensitive part of the
            // name: "fog" picks all four fog entries.
            if (names.Length > 0 && !names.Any(name.Contains))
                continue;
            (double small, double large, long bytes) = Measure(effect);
            // Times are printed as differences from the plain frame, bytes as the full amount.
            Print(name, small - plain.Small, large - plain.Large, bytes);
        }
        Graphics.Stop();
    }

    private static void Print(string name, double small, double large, long bytes) =>
        Console.WriteLine(FormattableString.Invariant($"{name,-30} {small,9:F2} {large,9:F2} {bytes,7}"));

    private static (double Small, double Large, long Bytes) Measure(Action<Stage> effect)
    {
        using var stage = new Stage();
        effect(stage);
        // The items are evaluated from left to right: the small size runs first, and bytes is
        // filled by the large one before it is read as the third item.
        return (stage.MedianFrame(640, 360, out _), stage.MedianFrame(1280, 720, out long bytes), bytes);
    }

    private sealed class Stage : IDisposable
    {
        private readonly AssetHandle<DrovanRenderPipelineAsset> _asset = AssetSystem.LoadNow<DrovanRenderPipelineAsset>("RenderPipeline");
        /// <summary>
        /// Field initializers run before the constructor's body, so the scene's camera already
        /// exists when the body asks for Camera.All[0].
        /// </summary>
        private readonly CubesScene _scene = new(200);
        private readonly Volume _volume = new GameObject("Effects").AddComponent<Volume>()!;

        internal Stage()
        {
            GraphicsSettings.PipelineAsset = Asset;
            Renderer.AAMethod = AntiAliasingMethod.None;
            _ = Renderer.hashCode; // features are found only afterwards
            // On in the plain frame too, so the bloom entries only add settings to the volume.
            Renderer.EnableRenderFeature<BloomFeature>();
            Camera.All[0].GetDrovanAdditionalCameraData().enablePostProcess = true;
        }

        /// <summary>
        /// Turns a failed load into the exception that the load recorded.
        /// </summary>
        private DrovanRenderPipelineAsset Asset => _asset.Result ?? throw _asset.Error!;

        private FrameGraphRendererData Renderer => Asset.rendererDataList[0]!;

        public void Dispose()
        {
            _scene.Dispose();
            EngineObject.DestroyImmediate(_volume.GameObject);
            // The pipeline is taken out of use and the host reset before the asset is released, so
            // that nothing still draws with it.
            GraphicsSettings.PipelineAsset = null;
            RenderPipelineHost.Reset();
            _asset.Release();
        }

        internal T Set<T>() where T : VolumeComponent, new() => _volume.Profile.Add<T>(overrideAll: true);

        /// <summary>
        /// Switches the feature on and hands out its settings. The renderer must hold data of this
        /// type, as callers write to the result without a check.
        /// </summary>
        internal TData Enable<TFeature, TData>() where TFeature : FrameGraphRenderFeature where TData : FrameGraphRenderFeatureData
        {
            Renderer.EnableRenderFeature<TFeature>();
            Renderer.GetRenderFeatureData<TFeature, TData>(out TData? data);
            return data!;
        }

        /// <summary>In the low range the table is read only while something is graded.</summary>
        internal Stage WithoutTable()
        {
            Asset.ColorGradingMode = ColorGradingModeEnum.LowDynamicRange;
            return this;
        }

        internal Stage AtHalfSize()
        {
            // Half in both directions, so a 1280x720 frame is drawn with a quarter of its pixels,
            // at 640x360.
            Renderer.RenderScale = 0.5f;
            return this;
        }

        internal void Glow(BloomMode mode)
        {
            var bloom = Set<Bloom>();
            bloom.mode.Value = mode;
            bloom.intensity.Value = bloom.k_intensity.Value = 1;
        }

        internal TemporalAAFeatureData Temporal()
        {
            // Replaces the None that the constructor set; the method and the feature are switched
            // on together.
            Renderer.AAMethod = AntiAliasingMethod.TAA;
            return Enable<TemporalAAFeature, TemporalAAFeatureData>();
        }

        internal void Upscale(SGSR2Mode mode)
        {
            // Upscaling builds on the temporal setup and then changes its method.
            TemporalAAFeatureData settings = Temporal();
            (settings.taaMethod, settings.mode) = (TemporalAAMethod.SGSR2, mode);
        }

        internal Stage Fog()
        {
            Renderer.EnableRenderFeature<ExponentialHeightFogFeature>();
            Set<ExponentialHeightFog>().enableExponentialHeightFog.Value = true;
            return this;
        }

        internal void Shafts(bool bloom)
        {
            // Only this flag tells the two shaft entries apart; the volume settings below are the
            // same for both.
            Enable<LightShaftFeature, LightShaftFeatureData>().enableLightShaftBloom = bloom;
            var shaft = Set<LightShaft>();
            shaft.enableLightShaftOcclusion.Value = shaft.enableLightShaftBloom.Value = shaft.useOverrideDirection.Value = true;
            // Read once, which is enough because the scene does not move its camera.
            shaft.lightShaftOverrideDirection.Value = Camera.All[0].Transform.Forward;
        }

        internal void Volumetric()
        {
            Renderer.EnableRenderFeature<VolumetricFogFeature>();
            Set<VolumetricFog>().enableVolumetricFog.Value = true;
        }

        internal double MedianFrame(int width, int height, out long bytes)
        {
            Screen.SetResolution(width, height, FullScreenMode.Windowed, default);
            var times = new double[Frames];
            bytes = 0;
            // Negative frames warm up: -10 to -1 are not counted, 0 to 30 are.
            for (int frame = -WarmUpFrames; frame < Frames; frame++)
            {
                if (frame == 0)
                    bytes = GC.GetAllocatedBytesForCurrentThread();
                long start = Stopwatch.GetTimestamp();
                _scene.Move(frame / 60f);
                MainLoop.RunFrame(1 / 60f);
                // Waits for the device before the clock is read, so that its work counts as well
                // as the processor's.
                GraphicsDevice.Current.Finish();
                // Warm-up frames all write to slot 0, which frame 0 then overwrites with the first
                // real time.
                times[Math.Max(frame, 0)] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / Frames;
            Array.Sort(times);
            return times[Frames / 2];
        }
    }
}
