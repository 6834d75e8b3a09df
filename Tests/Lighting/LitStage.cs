/*
 * Sets up a small scene for picture tests and takes back its changes afterwards. The constructor
 * notes the public fields of the asset, the renderer and its features before it changes them, and
 * Dispose writes the noted values back. In between a test switches features, adds objects and
 * lamps through the pipeline harness, draws, and examines the pixels with At and CountDifferent.
 * Pixel arrays run row by row from the bottom left. Scene lighting and shader keywords are static,
 * so two stages alive together would disturb each other.
 */
using System.Numerics;
using System.Reflection;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.RenderPipeline;

namespace Tests.Lighting;

/// <summary>
/// The shipped pipeline with nothing but its core features, a camera, a sun and a plain dark background. A test may change
/// any setting of the pipeline, its renderer and its features: all are put back.
/// </summary>
internal sealed class LitStage : IDisposable
{
    /// <summary>
    /// Whatever else the renderer brings along is switched off, deferred drawing and the depth
    /// prepass among it. A test that needs such a feature calls Switch.
    /// </summary>
    private static readonly Type[] CoreFeatures =
    [
        typeof(DrawOpaqueFeature), typeof(DrawSkyBoxFeature), typeof(CopyColorDepthFeature), typeof(DrawTransparentFeature),
        typeof(FinalBlitFeature), typeof(AdditionalLightsFeature), typeof(MainLightShadowFeature),
    ];

    private readonly List<(object Owner, FieldInfo Field, object? Value)> _settings = [];
    /// <summary>
    /// A field initialiser runs before the constructor's body, so this holds the lighting as it was
    /// before the stage touched it.
    /// </summary>
    private readonly (AmbientMode Mode, Color Color, bool Fog, Material? Sky) _scene =
        (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor, SceneLighting.Fog, SceneLighting.Skybox);

    internal LitStage(int width, int height)
    {
        (Width, Height) = (width, height);
        Pipeline = new PipelineHarness(width, height);
        Renderer = Pipeline.Renderer;
        Remember(Asset);
        Remember(Renderer);
        // Each feature is remembered before isActive is written, or Dispose would put back the
        // changed value. Its data is an object of its own and has to be remembered separately.
        foreach (FrameGraphRenderFeature feature in Renderer.renderFeatures)
        {
            Remember(feature);
            Remember(feature.featureData!);
            feature.isActive = CoreFeatures.Contains(feature.GetType());
        }
        UseLamps(AdditionalLightsUsage.PerObjectLight);
        DrovanRenderPipeline.s_TileSize = 2; // it never shrinks by itself, and an earlier picture may have been larger
        Renderer.NeedsAlpha = true; // 16 bits a channel: the packed format rounds by more than these tests allow
        Asset.useRenderPass = true; // where the device has them
        Asset.maxShadowMapResolution = ShadowMapResolution._512;
        Asset.maxShadowDistance = 30;
        Asset.maxSoftShadowQuality = SoftShadowQuality.Low;

        SceneLighting.AmbientMode = AmbientMode.Flat;
        SceneLighting.AmbientSkyColor = new Color(0.25f, 0.25f, 0.25f);
        SceneLighting.Fog = false;
        SceneLighting.Skybox = null;
        Sun = Pipeline.Make<Light>("Sun");
        Sun.Type = LightType.Directional;
        Sun.Transform.Rotation = Rotation.FromEuler(new Vector3(50, -60, 0));
        Camera = Pipeline.Make<Camera>("Camera");
        Camera.ClearMode = CameraClearMode.SolidColor;
        Camera.BackgroundColor = new Color(0.1f, 0.2f, 0.3f);
        Look(new Vector3(0, 4, -7), Vector3.Zero);
    }

    internal int Width { get; }

    internal int Height { get; }

    internal PipelineHarness Pipeline { get; }

    internal DrovanRenderPipelineAsset Asset => Pipeline.Asset;

    internal FrameGraphRendererData Renderer { get; }

    internal Camera Camera { get; }

    internal Light Sun { get; }

    /// <summary>The greatest difference of two colours in a channel.</summary>
    internal static int Difference(Color32 a, Color32 b) => Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B)));

    /// <summary>
    /// A pixel counts when its worst channel is off by more than the allowance; alpha is ignored.
    /// (10, 20, 30) against (13, 20, 26) differs by 4, so it counts at 3 but not at 4.
    /// </summary>
    internal static int CountDifferent(Color32[] one, Color32[] other, int allowed) => one.Zip(other, Difference).Count(d => d > allowed);

    /// <summary>Draws a frame and gives the account of it.</summary>
    internal static string Report()
    {
        // This frame is drawn without a report, so that the account covers only the second one,
        // when changed settings have already taken effect.
        RenderPipelineHost.RenderFrame();
        FrameGraphReport report = PipelineHarness.Pipeline.FrameGraph.Report = new FrameGraphReport();
        RenderPipelineHost.RenderFrame();
        return report.ToString();
    }

    internal void Switch<T>(bool on) where T : FrameGraphRenderFeature
    {
        // Single throws if the renderer has no such feature or has it twice, so a test cannot go
        // on with a switch that did nothing.
        Renderer.renderFeatures.OfType<T>().Single().isActive = on;
        Renderer.SetDirty();
    }

    /// <summary>
    /// Just one of the two features may draw the opaque objects, so they are switched against each
    /// other.
    /// </summary>
    internal void UseDeferred(bool deferred)
    {
        Switch<DeferredFeature>(deferred);
        Switch<DrawOpaqueFeature>(!deferred);
    }

    internal void UseLamps(AdditionalLightsUsage mode)
    {
        Renderer.renderFeatures.OfType<AdditionalLightsFeature>().Single().m_FeatureData.m_AdditionalLightsUsage = mode;
        Renderer.SetDirty();
    }

    internal void Look(Vector3 from, Vector3 at)
    {
        Camera.Transform.Position = from;
        // Looking straight up or down is parallel to the Y axis, which then cannot serve as the up
        // vector, so Z takes its place.
        Camera.Transform.LookAt(at, from.X == at.X && from.Z == at.Z ? Vector3.UnitZ : Vector3.UnitY);
    }

    internal MeshRenderer Add(PrimitiveKind kind, Vector3 place, Vector3 size, Color? color = null, string shader = "Drovan/Lit")
    {
        var renderer = Pipeline.Make<MeshRenderer>(kind.ToString());
        renderer.GameObject.AddComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(kind);
        renderer.Transform.Position = place;
        renderer.Transform.LocalScale = size;
        // A material for each object, so that a test can change a colour, value or keyword without
        // touching the others.
        renderer.SharedMaterial = new Material(Shader.Find(shader)!) { Color = color ?? new Color(0.8f, 0.8f, 0.8f) };
        return renderer;
    }

    /// <summary>Its upper side lies at height 0.</summary>
    internal MeshRenderer AddFloor(float size = 80, string shader = "Drovan/SimpleLit") =>
        Add(PrimitiveKind.Cube, new Vector3(0, -0.5f, 0), new Vector3(size, 1, size), shader: shader);

    internal Light AddLamp(LightType type, Vector3 place, float range, Color color)
    {
        Light lamp = Pipeline.Make<Light>("Lamp");
        (lamp.Type, lamp.Range, lamp.Color) = (type, range, color);
        lamp.Transform.SetPose(place, Rotation.LookAlong(-Vector3.UnitY, Vector3.UnitZ));
        return lamp;
    }

    /// <summary>The pixel in which the camera sees a point.</summary>
    internal Color32 At(Color32[] pixels, Vector3 world)
    {
        Vector4 clip = Vector4.Transform(world, Camera.WorldToCamera * Camera.Projection);
        // Dividing by W gives -1 to 1, which becomes 0 to 1. A clip position of (1, -1) with W = 2
        // gives (0.75, 0.25), which in a picture of 200 by 120 is column 150 in row 30, index
        // 6150.
        var place = new Vector2(clip.X, clip.Y) / clip.W * 0.5f + new Vector2(0.5f);
        if (place is not { X: >= 0 and < 1, Y: >= 0 and < 1 })
            throw new ArgumentException($"The camera does not see {world}.");
        return pixels[(int)(place.Y * Height) * Width + (int)(place.X * Width)];
    }

    public void Dispose()
    {
        // The fields are put back while the pipeline still exists, and SetDirty then tells the
        // renderer, as writing a field by reflection gives no sign.
        foreach ((object owner, FieldInfo field, object? value) in _settings)
            field.SetValue(owner, value);
        Renderer.SetDirty();
        (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor, SceneLighting.Fog, SceneLighting.Skybox) = _scene;
        Pipeline.Dispose();

        // Tests that draw without the pipeline would find them as its last camera left them.
        foreach (string keyword in (string[])["_MAIN_LIGHT_SHADOWS", "_MAIN_LIGHT_SHADOWS_CASCADE", "_SHADOWS_SOFT", "_INSET_SHADOW_MAP",
            "_ADDITIONAL_LIGHTS", "_ADDITIONAL_LIGHT_SHADOWS", "_CASTING_PUNCTUAL_LIGHT_SHADOW", "_LIGHT_COOKIES", "_LIGHT_LAYERS"])
        {
            Shader.DisableKeyword(keyword);
        }
    }

    /// <summary>
    /// Notes values and references, not what they refer to. An object that a test replaces comes
    /// back, but a change inside a list or object held by a field stays, unless that object is
    /// remembered too. Private fields and properties are not covered.
    /// </summary>
    private void Remember(object owner)
    {
        foreach (FieldInfo field in owner.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
            _settings.Add((owner, field, field.GetValue(owner)));
    }
}
