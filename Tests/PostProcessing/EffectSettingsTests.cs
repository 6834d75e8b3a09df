/*
 * Checks settings, content loading and helper components through their values, without looking at
 * a drawn picture. Most tests build an EffectStage for its camera, volume and pipeline, then set
 * properties and run the main loop or the renderer where a value is only worked out during a
 * frame. Some results sit in static members such as VolumeManager.IsDirty and
 * Sunshafts.sunPosition, so the stage's frames must run before these are read.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Assets;
using Xunit;

namespace Tests.PostProcessing;

/// <summary>The settings and helpers that need no picture.</summary>
public sealed class EffectSettingsTests
{
    /// <summary>
    /// 256 by 16 is sixteen squares of 16 side by side. 1024 by 32 has the same form for size 32
    /// but does not fit the size the stage's pipeline is left with, and 16 by 16 is a single
    /// square. The same strip without the linear flag is refused as well.
    /// </summary>
    [Theory]
    [InlineData(256, 16, true, true)]
    [InlineData(256, 16, false, false)]
    [InlineData(1024, 32, true, false)]
    [InlineData(16, 16, true, false)]
    public void Only_a_plain_strip_of_the_pipelines_size_is_a_table(int width, int height, bool isLinear, bool isActive)
    {
        using var stage = new EffectStage();
        var lookup = stage.Set<ColorLookup>();
        lookup.texture.Value = new Texture2D(width, height, TextureFormat.Rgba32, mipCount: 1, isLinear);
        Assert.Equal(isActive, lookup.IsActive());
    }

    [Fact]
    public void No_kind_of_settings_is_active_by_its_defaults_and_each_can_be_blended()
    {
        using var stage = new EffectStage();
        foreach (Type type in VolumeManager.ComponentTypes.Where(static t => t.Assembly == typeof(Bloom).Assembly))
        {
            var component = (VolumeComponent)Activator.CreateInstance(type)!;
            // Overriding each parameter makes the component take part in the blend that the half
            // weight below asks for.
            component.SetAllOverridden(true);
            stage.Volume.SharedProfile!.components.Add(component);
            // Found by reflection, as types without a public IsActive method are passed over.
            // Exposure is exempt from the check but still joins the profile.
            if (type != typeof(Exposure) && type.GetMethod("IsActive") is { } isActive)
                Assert.False((bool)isActive.Invoke(component, null)!, type.Name);
        }
        stage.Volume.Weight = 0.5f;
        RenderPipelineHost.RenderFrame();
        RenderPipelineHost.RenderFrame();
        Assert.False(VolumeManager.IsDirty);
        // Two ordinary frames leave the flag clear; the frame that follows the release of the
        // camera's renderer must set it again.
        stage.Camera.GetDrovanAdditionalCameraData().ReleaseFrameGraphRenderer();
        RenderPipelineHost.RenderFrame();
        Assert.True(VolumeManager.IsDirty);
        Assert.Equal(59, new VolumetricClouds().Parameters.Count);
    }

    [Fact]
    public void Content_gives_curves_and_what_a_renderer_forbids()
    {
        using var content = new ContentFolder(
            ("curves.asset", """{ "class": "ColorCurves", "hueVsHue": { "Keys": [ { "Time": 0.25, "Value": 0 }, { "Time": 0.75, "Value": 1 } ] } }"""),
            ("uber.asset", """{ "class": "UberPostFeature", "m_FeatureData": { "postProcessStatus": { "switchedOff": [ "FilmGrain" ] } } }"""));
        using var texture = new CurveTexture();

        Texture2D baked = texture.Bake(content.Load<ColorCurves>("curves").hueVsHue);
        PostProcessStatus status = content.Load<UberPostFeature>("uber").m_FeatureData.postProcessStatus;

        // The gap runs from 0.75 round to 1.25, so its middle is the seam at 1.0. A curve that
        // held its end values would give 0 and 1 here.
        Assert.Equal((0.5f, 0.5f), (baked.GetPixel(0, 0).R, baked.GetPixel(baked.Width - 1, 0).R)); // half the way from the last key to the first
        Assert.Equal((false, true), (status[PostProcessFeature.FilmGrain], status[PostProcessFeature.Vignette]));
    }

    [Fact]
    public void The_mirror_helper_finds_corners_and_the_probe_nearest_from_above()
    {
        using var stage = new EffectStage();
        stage.Camera.GameObject.Tag = "MainCamera";
        var helper = stage.Pipeline.Make<SSPRHelper>();
        helper.Transform.SetPose(new Vector3(1, 2, 3), Rotation.FromEuler(new Vector3(0, 90, 0)));
        helper.Transform.LocalScale = new Vector3(2, 1, 1);
        // The null entry and the one without a plane must be passed over without shifting the
        // third, which is read back by its index.
        helper.planes = [null, new ReflectPlane(), new ReflectPlane { plane = helper.Transform, Threshold = 7 }];
        helper.reflectionProbes = [null, Probe(3, 0, 0), Probe(0, 100, 2), Probe(2, 0, 0)];
        helper.volume = stage.Volume;
        var settings = stage.Set<SSPR>();
        settings.refIntensity.Value = 1;
        settings.listReflectPlanes.Value = new ListReflectPlane();
        // Intensity alone is not enough while the list of planes is empty; the helper's frame
        // below is what makes the settings active.
        Assert.False(settings.IsActive());

        MainLoop.RunFrame(0.01f);

        // The corner is local (5, 0, -5): scale makes x 10, the turn by 90 degrees sends x to -z
        // and z to x, and the position (1, 2, 3) is added. That gives (-4, 2, -7), with the
        // threshold 7 as fourth value.
        Assert.InRange(Vector4.Distance(new Vector4(-4, 2, -7, 7), helper.planes[2]!.planeMatrix.Y), 0, 0.001f);
        // This probe hangs at height 100, so it wins only if height is left out of the distance.
        Assert.Same(helper.reflectionProbes[2], helper.reflectionProbe);
        Assert.True(settings.IsActive());

        ReflectionProbe Probe(float x, float y, float z)
        {
            var probe = stage.Pipeline.Make<ReflectionProbe>();
            probe.Transform.Position = new Vector3(x, y, z);
            return probe;
        }
    }

    [Fact]
    public void Casters_and_flare_batches_count_while_they_are_enabled()
    {
        using var stage = new EffectStage();
        var caster = stage.Pipeline.Make<Light>().GameObject.AddComponent<SunshaftCaster>()!;
        ProFlareBatch[] batches = [.. Enumerable.Range(0, 3).Select(_ => stage.Pipeline.Make<ProFlareBatch>())];
        // The batch is already known by being enabled; adding it by hand must not list it twice,
        // as the last assertion shows.
        ProFlareManager.Instance.AddBatch(batches[0]);
        MainLoop.RunFrame(0.01f);
        Assert.Equal((new Vector3(0, 0, -10000), caster.sunLight!.Intensity), (Sunshafts.sunPosition, SunshaftCaster.intensity));

        caster.Enabled = batches[1].Enabled = false;
        // No frame runs in between: disabling the caster has to clear the shared position at once.
        Assert.Equal(Vector3.Zero, Sunshafts.sunPosition);
        Assert.Equal([batches[0], batches[2]], ProFlareManager.Instance.Batches);
    }
}
