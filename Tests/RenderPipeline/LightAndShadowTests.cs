/*
 * Checks how the pipeline picks, fades and numbers lights, resets their shader globals and
 * prepares shadow cascades. Some tests call static helpers with hand-made VisibleLight entries,
 * the others draw frames or fill structs from the shipped asset and the volume stack. Add makes a
 * real Light, keeps it in _lights in order of creation and returns the matching entry, so both
 * share an index as long as nothing sorts the entries.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class LightAndShadowTests : IDisposable
{
    private readonly PipelineHarness _pipeline = new(64, 36);
    private readonly List<Light> _lights = [];

    /// <summary>
    /// xUnit builds a new instance for each test case, so scene settings changed on the stack in
    /// one case do not reach the next.
    /// </summary>
    public LightAndShadowTests() => VolumeManager.Stack = VolumeManager.CreateStack();

    public void Dispose()
    {
        // The sun is static state and would otherwise still decide the main light in a later test.
        SceneLighting.Sun = null;
        _pipeline.Dispose();
    }

    private VisibleLight Add(LightType type, float intensity = 1)
    {
        Light light = _pipeline.Make<Light>();
        light.Type = type;
        light.Intensity = intensity;
        _lights.Add(light);
        return new VisibleLight { Light = light, LightType = type, LocalToWorld = Matrix4x4.Identity, Range = 10, SpotAngle = 60 };
    }

    [Fact]
    public void The_sun_or_else_the_brightest_directional_light_is_the_main_one()
    {
        VisibleLight[] lights =
            [Add(LightType.Point), Add(LightType.Directional, 2), Add(LightType.Directional, 3), Add(LightType.Directional, 3)];
        // Entries 2 and 3 share the highest intensity, 3, and the first of them wins.
        Assert.Equal(2, RendererUtils.GetMainLightIndex(lights));
        // At intensity 2 this light is dimmer than the two behind it, yet being the sun decides.
        SceneLighting.Sun = _lights[1];
        Assert.Equal(1, RendererUtils.GetMainLightIndex(lights));
        lights[1].Light = null; // what stands behind an entry without an object does not count
        Assert.Equal(-1, RendererUtils.GetMainLightIndex(lights));
    }

    [Fact]
    public void Lights_fade_with_distance_and_towards_the_edge_of_their_cone()
    {
        DrovanRenderPipeline.GetLightAttenuationAndSpotDirection(LightType.Point, 10, Matrix4x4.Identity, 0, null, out Vector4 point, out _);
        Assert.Equal(0.01f, point.X, 6);
        Assert.Equal(2.77778f, point.Y, 4);
        // With 0 and 1 the cone term is cos * 0 + 1, so a point light is equally bright in every
        // direction.
        Assert.Equal((0f, 1f), (point.Z, point.W));

        DrovanRenderPipeline.GetLightAttenuationAndSpotDirection(
            LightType.Spot, 10, Matrix4x4.CreateRotationY(MathF.PI / 2), 60, null, out Vector4 spot, out Vector4 direction);
        float outer = MathF.Cos(MathF.PI / 6);
        // A cone of 60 degrees has a half angle of 30, and the inner one is atan(0.577 * 46 / 64),
        // about 22.5 degrees. The term thus rises from 0 at cosine 0.866 to 1 at about 0.924.
        float inner = MathF.Cos(MathF.Atan(MathF.Tan(MathF.PI / 6) * 46 / 64));
        Assert.Equal(0, outer * spot.Z + spot.W, 4); // dark at the outer edge, full from the inner one on
        Assert.Equal(1, inner * spot.Z + spot.W, 4);
        // The quarter turn takes the +Z axis to +X, and the direction is that axis negated.
        Assert.Equal(-1, direction.X, 5);
    }

    [Theory]
    [InlineData(1, "-1 0 -1")]
    [InlineData(8, "-1 0 1")]
    public void Objects_name_lights_by_their_place_without_the_main_light(int limit, string expected)
    {
        var results = new CullingResults();
        foreach (LightType type in (LightType[])[LightType.Point, LightType.Directional, LightType.Spot])
            results.AddLight(Add(type));
        results.FinishLights(maximum: 8); // directional lights come first
        var data = new RenderingData
        {
            cullResults = results,
            lightData = new LightData
            {
                mainLightIndex = 0,
                additionalLightsCount = 2,
                additionalLightsUsage = AdditionalLightsUsage.PerObjectLight,
                perObjectLightsCount = limit,
            },
        };
        DrovanRenderPipeline.SetupPerObjectLightIndices(data);
        DrovanRenderPipeline.SetupPerObjectLightIndices(data); // a camera that is drawn twice
        // The main light at place 0 gets -1 and the other two move down to 0 and 1; a limit of 1
        // leaves the last with -1. If the second call subtracted from the values of the first,
        // they would end as -1 and 0.
        Assert.Equal(expected, string.Join(' ', results.LightIndexMap.ToArray()));
    }

    [Fact]
    public void The_last_light_that_goes_out_leaves_no_trace()
    {
        _pipeline.Make<Camera>();
        Add(LightType.Directional);
        Add(LightType.Point);
        RenderPipelineHost.RenderFrame();
        int count = Shader.PropertyToId("_AdditionalLightsCount");
        Assert.NotEqual(0, Shader.GetGlobalVector(count).X);
        Assert.NotEqual(0, Shader.GetGlobalVector(ShaderPropertyId._MainLightColor).X);

        foreach (Light light in _lights)
            light.Enabled = false;
        // Shader globals keep their values between frames, so this frame has to write the zero and
        // the default colour although no light is left to set up.
        RenderPipelineHost.RenderFrame();
        Assert.Equal(0, Shader.GetGlobalVector(count).X);
        Assert.Equal(DrovanRenderPipeline.k_DefaultLightColor, Shader.GetGlobalVector(ShaderPropertyId._MainLightColor));
    }

    /// <summary>
    /// The last row asks for 4 cascades in the scene but gets the asset's 2. Its first split of 0.1
    /// instead of 0.5 and its border of 0.6 instead of 0.2 show that the other values are not the
    /// asset's.
    /// </summary>
    [Theory]
    [InlineData(true, 2, 0, 2, 0.5f, 1f, 0.2f)]
    [InlineData(true, 9, 0, 4, 0.1f, 0.25f, 0.2f)] // kept within what can be drawn
    [InlineData(true, 0, 0, 1, 1f, 0f, 0.2f)]
    [InlineData(false, 2, 4, 2, 0.1f, 1f, 0.6f)] // the scene's settings, capped by the asset's
    public void Cascades_come_from_the_asset_or_from_the_scene(
        bool fromAsset, int assetCount, int sceneCount, int expectedCount, float split0, float split1, float border)
    {
        DrovanRenderPipelineAsset asset = _pipeline.Asset;
        asset.m_UsePipelineSettings = fromAsset;
        asset.m_MaxShadowCascades = assetCount;
        MainLightShadowSettings scene = VolumeManager.Stack!.GetComponent<MainLightShadowSettings>();
        scene.mainLightShadowCascadesCount.Value = sceneCount;
        scene.cascadeBorder1.Value = 0.6f;
        var shadows = new ShadowData();
        var lights = new LightData();
        RendererUtils.PrepareShadowCullingData(ref shadows, _pipeline.Renderer);
        RendererUtils.PrepareShadowRenderingData(ref shadows, ref lights, _pipeline.Renderer);
        // The asset is set back before the asserts, so that a failing one cannot skip it.
        asset.m_UsePipelineSettings = true;
        asset.m_MaxShadowCascades = 4;

        Assert.Equal(expectedCount, shadows.mainLightShadowCascadesCount);
        Assert.Equal((split0, split1), (shadows.mainLightShadowCascadesSplit.X, shadows.mainLightShadowCascadesSplit.Y));
        Assert.Equal(border, shadows.mainLightShadowCascadeBorder);
        Assert.Equal(0, shadows.shadowDistance); // the renderer has no shadow feature
    }
}
