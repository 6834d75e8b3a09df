/*
 * Draws particles and lines through the render pipeline and checks the pixels. Both tests run
 * inside graphics.Run, set up a PipelineHarness, step time and effects with
 * Frames.RunWithoutPictures and only then call PipelineHarness.Draw. The first compares the back
 * buffer with the picture named "effects", so its seeds, positions and step lengths must stay
 * fixed; the second reads single pixels.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Particles;

public sealed class EffectPictureTests(GraphicsThread graphics)
{
    private static readonly Color32 Red = new(255, 0, 0), Blue = new(0, 0, 255);

    /// <summary>The game's own effects, from where its camera looks.</summary>
    [Fact]
    public void Smoke_sparks_a_trail_and_lines() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        AddCamera(pipeline, new Vector3(0, 11, -9.5f), new Vector3(0, 1.6f, 0)).FieldOfView = 40;
        TestScene.Add(pipeline, PrimitiveKind.Cube, new Vector3(0, -0.5f, 0), new Vector3(60, 1, 60), new Color32(134, 200, 100), "Drovan/Unlit");
        // Its top lies at 0.01, just above the ground's top at 0, so the two faces don't compete
        // for the same depth.
        TestScene.Add(pipeline, PrimitiveKind.Cube, new Vector3(0, -0.49f, 0), new Vector3(60, 1, 4), new Color32(242, 216, 152), "Drovan/Unlit");
        Light sun = pipeline.Make<Light>();
        (sun.Type, sun.Transform.EulerAngles) = (LightType.Directional, new Vector3(50, 0, 0));
        Transform stage = pipeline.Make<MeshFilter>("Stage").Transform;
        List<AssetHandle<GameObject>> templates = [];
        // Gives the systems of a copy the number of templates loaded so far as their seed: 1 to 6
        // in the order of the calls. Another call in between would shift the later seeds and so
        // change the picture.
        GameObject Copy(string key, Vector3 place)
        {
            templates.Add(AssetSystem.LoadNow<GameObject>(key));
            GameObject copy = EngineObject.Instantiate(templates[^1].Result ?? throw templates[^1].Error!, stage);
            copy.Transform.Position = place;
            List<ParticleSystem> systems = [];
            copy.GetComponentsInChildren(systems);
            systems.ForEach(system => system.RandomSeed = (uint)templates.Count);
            return copy;
        }

        LineRenderer zigzag = pipeline.Make<LineRenderer>(), ring = pipeline.Make<LineRenderer>();
        zigzag.Positions = [new(-6, 0.5f, -3.6f), new(-4, 0.5f, -2.2f), new(-3, 0.5f, -3.8f), new(0, 0.5f, -3)];
        (zigzag.StartWidth, zigzag.EndWidth, zigzag.CornerVertices, zigzag.CapVertices) = (0.5f, 0.15f, 4, 4);
        (zigzag.StartColor, zigzag.EndColor) = (Red, Blue);
        ring.Positions = [new(-1, -0.6f, 0), new(0, 0.8f, 0), new(1, -0.6f, 0)];
        (ring.Loop, ring.UseWorldSpace, ring.Alignment, ring.WidthMultiplier) = (true, false, LineAlignment.TransformZ, 0.2f);
        ring.Transform.SetPose(new Vector3(3, 0.1f, -3.2f), Rotation.FromEuler(new Vector3(90, 0, 0)));

        Copy("Effects/Smoke", new Vector3(-6, 0, -0.5f));
        Transform blue = Copy("Effects/ShotBlue", default).Transform, red = Copy("Effects/ShotRed", default).Transform;
        ParticleSystem early = Copy("Effects/Sparks", new Vector3(-2, 1, -0.5f)).GetComponent<ParticleSystem>()!;
        ParticleSystem late = Copy("Effects/Sparks", new Vector3(0.8f, 1, -0.5f)).GetComponent<ParticleSystem>()!;
        // 201 steps of 1/60 s, about 3.35 s. The count runs down to 0, so the shots end at (2, 2,
        // 2) and (3, 1, 3.5) whatever the number of steps.
        for (int left = 200; left >= 0; left--)
        {
            blue.Position = new Vector3(2 - left * 0.25f, 2 + MathF.Sin(left * 0.25f) * 0.6f, 2);
            red.Position = new Vector3(3 + left * 0.2f, 1 + left * 0.12f, 3.5f);
            // Played before the step of the same round, the early sparks get 13 steps (0.22 s) and
            // the late ones 5 (0.08 s), so the picture shows two ages of one effect.
            if (left is 12 or 4)
                (left == 12 ? early : late).Play();
            if (left == 30)
                Copy("Effects/Smoke", new Vector3(5.5f, 0, 0));
            Frames.RunWithoutPictures(1 / 60f);
        }
        Color32[] pixels = PipelineHarness.Draw();
        templates.ForEach(static template => template.Release());
        PictureComparison.AssertLike(BackBuffer.Texture, "effects");

        // The sparks have so few pixels that the comparison would pass without them.
        Assert.InRange(pixels.Where(static (pixel, i) => i % 640 is > 180 and < 310 && i / 640 is > 110 and < 200 && pixel is { R: > 230, G: < 170 }).Count(), 100, 1000);
    });

    /// <summary>All cameras are culled before the first one draws, so one mesh must serve both.</summary>
    [Fact]
    public void Each_camera_sees_the_particles_from_the_front_and_the_nearest_on_top() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(64, 32);
        AddCamera(pipeline, new Vector3(0, 0, -5), Vector3.Zero).Rect = new Rect(0, 0, 0.5f, 1);
        AddCamera(pipeline, new Vector3(0, 0, 5), Vector3.Zero).Rect = new Rect(0.5f, 0, 0.5f, 1);
        ParticleSystem system = pipeline.Make<ParticleSystem>();
        system.GetComponent<Renderer>()!.SharedMaterial = new Material(Shader.Find("Drovan/Unlit")!) { RenderQueue = RenderQueue.Transparent };
        // Without depth writes, only the order of drawing decides which particle ends on top.
        system.GetComponent<Renderer>()!.SharedMaterial!.SetFloat("_ZWrite", 0);
        system.Shape.Enabled = false;
        system.Main = new MainModule { StartSpeed = 0, SimulationSpace = ParticleSimulationSpace.World };
        // Two births, at 0 and 0.1 s. The steps below cover 0 to 0.06 and 0.06 to 0.12 s, so one
        // birth falls into each and takes the colour set just before it.
        system.Emission = new EmissionModule { RateOverTime = 0, Bursts = [new() { Count = 1, CycleCount = 2, RepeatInterval = 0.1f }] };
        foreach ((float z, Color32 color) in new[] { (-1f, Red), (1f, Blue) })
        {
            system.Main.StartColor = (Color)color;
            system.Transform.Position = new Vector3(0, 0, z);
            Frames.RunWithoutPictures(0.06f);
        }

        Color32[] pixels = PipelineHarness.Draw();
        // Row 16, columns 16 and 48 are the middles of the two halves. The left camera looks from
        // z = -5 and has red nearest, the right one from z = 5 and has blue nearest.
        Assert.Equal((Red, Blue), (pixels[16 * 64 + 16], pixels[16 * 64 + 48]));
        system.Clear();
        // With the particles cleared, the middle must show the background that the corner showed
        // before.
        Assert.Equal(pixels[0], PipelineHarness.Draw()[16 * 64 + 16]);
    });

    private static Camera AddCamera(PipelineHarness pipeline, Vector3 place, Vector3 target)
    {
        Camera camera = pipeline.Make<Camera>();
        camera.ClearMode = CameraClearMode.SolidColor;
        camera.Transform.Position = place;
        camera.Transform.LookAt(target, Vector3.UnitY);
        return camera;
    }
}
