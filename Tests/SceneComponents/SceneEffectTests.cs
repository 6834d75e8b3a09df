/*
 * Tests the scene effects by loading small scenes from JSON text, stepping the engine with
 * Puppet.Run and comparing transforms, particles, property blocks, paths or drawn pixels with
 * worked values. Many tests switch a component off and on again, because the effects take their
 * starting pose or draw their random values on enabling and put the pose back on disabling.
 * Time.TimeScale is shared by the whole process: tests set it to 0 to show that an effect runs on
 * unscaled time, and Dispose restores it after each case. The graphics thread serves only the test
 * that draws.
 */
using System.Numerics;
using Engine;
using Engine.Navigation;
using Engine.Rendering;
using Engine.UI;
using Game;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;
using static Tests.Animations.Puppet;
using static Tests.SceneComponents.SceneFile;

namespace Tests.SceneComponents;

public sealed class SceneEffectTests(GraphicsThread graphics) : IDisposable
{
    /// <summary>
    /// Runs after a failed test too, so a scale of 0 cannot stop time for the tests that follow.
    /// </summary>
    public void Dispose() => Time.TimeScale = 1;

    /// <summary>
    /// The two frame rates check for drift. At 8 frames a second a beat of 0.7 falls between
    /// frames; if each beat started at the frame that noticed it, it would last 0.75, and ten beats
    /// would end at 7.5 instead of 7.
    /// </summary>
    [Theory]
    [InlineData(true, 8)]
    [InlineData(false, 200)]
    public void The_timer_restarts_on_the_beat_until_it_is_disabled(bool playOnStart, int framesPerSecond)
    {
        using var scene = new SceneFile($$"""
            { "name": "Timer", "components": [ { "class": "EffectTimer", "interval": 0.7, "playOnStart": {{(playOnStart ? "true" : "false")}} } ], "children": [
              { "name": "Gone", "components": [ { "class": "ParticleSystem" } ] },
              { "name": "Puff", "components": [ { "class": "ParticleSystem", "Main": { "PlayOnAwake": false, "Loop": false, "Duration": 99, "StartLifetime": 99 },
                "Emission": { "RateOverTime": 0, "Bursts": [ { "Count": 3 } ] } } ] } ] }
            """);
        var puff = Get<ParticleSystem>("Puff");
        Run(0.25f, framesPerSecond);
        Assert.Equal(playOnStart ? 3 : 0, puff.ParticleCount);
        // From here on the timer has a destroyed particle system among its children and must pass
        // over it without a log line.
        EngineObject.DestroyImmediate(GameObject.Find("Gone"));

        Run(7.25f, framesPerSecond); // half a second after the tenth beat
        // The particles live for 99 seconds, so 3 rather than 30 means that each restart clears
        // the burst before it.
        Assert.Equal(3, puff.ParticleCount);
        Assert.Equal(0.5f, puff.Time, 1.01f / framesPerSecond);

        Get<EffectTimer>("Timer").Enabled = false;
        Get<EffectTimer>("Timer").Enabled = true;
        Run(2, framesPerSecond);
        // 0.5 + 2: the effect itself plays on, but no beat came in these two seconds, so enabling
        // again does not bring the timer back.
        Assert.Equal(2.5f, puff.Time, 1.01f / framesPerSecond);
        Assert.Empty(scene.Log.Lines);
    }

    /// <summary>
    /// The curve is read at speed * seconds / total, at most 1: 2 * 1 / 5 = 0.4, and after four
    /// seconds 1.6 becomes 1. A total of 0 goes to the end at once.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 0.4f)]
    [InlineData(5, 4, 1)]
    [InlineData(0, 1, 1)]
    public void A_dropped_item_follows_its_curves_once_and_spins_on(int totalTime, float seconds, float way)
    {
        using var scene = new SceneFile($$"""
            { "name": "Item", "position": [1, 2, 3], "rotation": [90, 0, 0], "components": [ { "class": "DropItemShakeEffect", "position_speed": 2,
              "_total_time": {{totalTime}}, "_rotation_speed": [0, 30, 0],
              "_position_y_curve": { "PostWrapMode": "Loop", "Keys": [ { "Time": 0, "Value": 0, "OutTangent": 1 }, { "Time": 2, "Value": 2, "InTangent": 1 } ] },
              "_position_z_curve": { "Keys": [ { "Time": 0, "Value": -1 } ] } } ] }
            """);
        var item = Get<DropItemShakeEffect>("Item");
        // The item has to move all the same, which shows that it runs on unscaled time.
        Time.TimeScale = 0;
        for (int round = 0; round < 2; round++)
        {
            item.Enabled = true;
            Run(seconds);
            // The looping y curve would give 1.6 if its time were not held at 1. The z curve is a
            // constant -1, which takes 3 to 2, and x has no curve.
            AssertNear(new Vector3(1, 2 + way, 2), item.Transform.Position);
            // The spin is about the item's own y axis and goes on after the curves have ended: 120
            // degrees after four seconds.
            AssertTurned(Turn(x: 90) * Turn(y: 30 * seconds), item.Transform.Rotation);
            // Disabling restores the pose, so the second round starts from the same place and must
            // give the same numbers.
            item.Enabled = false;
            AssertNear(new Vector3(1, 2, 3), item.Transform.Position);
            AssertTurned(Turn(x: 90), item.Transform.Rotation);
        }
    }

    [Fact]
    public void A_label_waits_for_a_camera_and_then_faces_it()
    {
        using var scene = new SceneFile("""
            { "name": "Label", "rotation": [0, 0, 20], "components": [ { "class": "LookAtCameraEffect", "start_rotation": [0, 180, 0] } ] },
            { "name": "Camera", "position": [3, 4, 0], "components": [ { "class": "Camera" } ] }
            """);
        Transform label = Get<Transform>("Label");
        Run(0.15f);
        AssertTurned(Turn(y: 180), label.Rotation);
        // The camera counts only once it has this tag; until then the label shows its
        // start_rotation alone.
        GameObject.Find("Camera")!.Tag = "MainCamera";
        Run(0.1f);
        // The camera lies in direction (3, 4, 0) / 5. The start_rotation of 180 degrees comes on
        // top of the look, so forward points away from it.
        AssertNear(new Vector3(-0.6f, -0.8f, 0), label.Forward);
        label.GameObject.SetActive(false);
        AssertTurned(Turn(z: 20), label.Rotation);
    }

    [Fact]
    public void Colours_join_the_block_of_the_renderer_or_of_one_slot()
    {
        using var scene = new SceneFile("""
            { "name": "Prop", "components": [
              { "class": "MaterialColorProperty", "color_property_list": [ { "name": "_Glow", "color": [0.5, 2, 0, 0.25] } ] },
              { "class": "MeshRenderer", "SharedMaterials": [ null, null ] } ] },
            { "name": "Bare", "components": [ { "class": "MaterialColorProperty" } ] }
            """);
        var colors = Get<MaterialColorProperty>("Prop");
        var renderer = Get<Renderer>("Prop");
        Vector4 Value(string name, int slot = -1)
        {
            var block = new MaterialPropertyBlock();
            if (slot < 0)
                renderer.GetPropertyBlock(block);
            else
                renderer.GetPropertyBlock(block, slot);
            // A name that is not in the block reads as a zero vector, which is the `default`
            // expected below.
            return block.GetVector(Shader.PropertyToId(name));
        }
        void Apply(int slot, MaterialColorProperty.ColorProperty[]? list)
        {
            (colors.material_index, colors.color_property_list) = (slot, list);
            colors.ForceEnable();
        }

        var glow = new Vector4(0.5f, 2, 0, 0.25f);
        // A null list leaves the block alone, while the empty lists further down take the colours
        // out again.
        Apply(-1, null);
        Apply(1, [new() { name = "_Rim", color = Color.White }]);
        // The block of slot 1 holds its own _Rim and also the renderer's _Glow, while slot 0 and
        // the whole renderer know nothing of _Rim. The 2 in _Glow shows that values above 1 are
        // not cut.
        Assert.Equal([glow, default, default, glow, Vector4.One], [Value("_Glow"), Value("_Rim"), Value("_Rim", 0), Value("_Glow", 1), Value("_Rim", 1)]);
        Apply(1, []);
        Apply(-1, []);
        Assert.False(renderer.HasPropertyBlock);

        Run(0.05f);
        // On an object without a renderer the component removes itself, while the object stays.
        Assert.Null(Get<MaterialColorProperty>("Bare"));
    }

    /// <summary>The object looks along x, so its right is the world's -z: the vector (0, 0, -1), which is then taken as its own back.</summary>
    [Theory]
    [InlineData("Global_X", 1, 0, 0)]
    [InlineData("Global_Y", 0, 1, 0)]
    [InlineData("Global_Z", 0, 0, 1)]
    [InlineData("Local_X", 0, 0, 1)]
    [InlineData("Local_Y", 0, 1, 0)]
    [InlineData("Local_Z", 1, 0, 0)]
    public void Each_enabling_draws_a_size_and_a_turn_about_one_axis(string axis, float x, float y, float z)
    {
        using var scene = new SceneFile($$"""
            { "name": "Flash", "rotation": [0, 90, 0], "scale": [1, 2, 4], "components": [
              { "class": "RandomScaleAndRotationEffect", "scale_min": 2, "scale_max": 3, "rotation_axis": "{{axis}}" } ] }
            """);
        var flash = Get<RandomScaleAndRotationEffect>("Flash");
        Transform shown = flash.Transform;
        var ownAxis = new Vector3(x, y, z);
        List<(float Size, float Half)> drawn = [];
        // With an even draw, the chance that 300 sizes all miss the lowest or the highest tenth is
        // about 0.9 to the power of 300, so the range checks below do not fail by luck.
        for (int i = 0; i < 300; i++)
        {
            flash.Enabled = true;
            // A turn about an axis leaves that axis where it was, so this holds for any angle, but
            // not for a turn about another axis.
            AssertNear(Vector3.Transform(ownAxis, Turn(y: 90)), shown.TransformDirection(ownAxis));
            AssertNear(new Vector3(1, 2, 4), shown.LocalScale / shown.LocalScale.X);
            // The dot product of two rotations is the cosine of half the angle between them: 1 for
            // no turn, 0 for a half turn.
            drawn.Add((shown.LocalScale.X, Math.Abs(Quaternion.Dot(shown.Rotation, Turn(y: 90)))));
            flash.Enabled = false;
        }
        Assert.InRange(drawn.Min(draw => draw.Size), 2, 2.1f);
        Assert.InRange(drawn.Max(draw => draw.Size), 2.9f, 3);
        Assert.InRange(drawn.Min(draw => draw.Half), 0, 0.2f); // about half a turn
        Assert.Equal(new Vector3(1, 2, 4), shown.LocalScale);
        AssertTurned(Turn(y: 90), shown.Rotation);
    }

    [Theory]
    [InlineData("World")]
    [InlineData("Self")]
    public void A_spin_is_about_the_axes_of_its_space(string space)
    {
        using var scene = new SceneFile($$"""
            { "name": "Fan", "rotation": [90, 0, 0], "components": [ { "class": "RotationEffect", "rotation_space": "{{space}}", "speed_y": 40 } ] }
            """);
        Time.TimeScale = 0;
        Run(2);
        // In a product of rotations the right one acts first. A spin in the world is therefore
        // multiplied from the left and one about the own axes from the right; 2 seconds at 40 make
        // 80 degrees.
        AssertTurned(space == "World" ? Turn(y: 80) * Turn(x: 90) : Turn(x: 90) * Turn(y: 80), Get<Transform>("Fan").Rotation);
    }

    /// <summary>
    /// The angle is drawn from whole numbers with `min` included and `max` left out, also when they
    /// are in reverse order: 13 to 10 gives 13, 12 and 11. Equal ends give that one value.
    /// </summary>
    [Theory]
    [InlineData(10, 13, new[] { 10, 11, 12 })]
    [InlineData(13, 10, new[] { 11, 12, 13 })]
    [InlineData(10, 10, new[] { 10 })]
    public void A_spin_starts_at_a_whole_angle_and_goes_either_way(int min, int max, int[] angles)
    {
        using var scene = new SceneFile($$"""
            { "name": "Fan", "components": [ { "class": "RotationEffect", "speed_z": 20, "random_speed_z_direction": true,
              "local_z_angle_min": {{min}}, "local_z_angle_max": {{max}} } ] }
            """);
        var fan = Get<RotationEffect>("Fan");
        SortedSet<int> starts = [], steps = [];
        // Rounding to hundredths hides float noise but would still reveal an angle that is not
        // whole.
        int Hundredths() => (int)MathF.Round(100 * fan.Transform.EulerAngles.Z);
        for (int i = 0; i < 100; i++)
        {
            fan.Enabled = true;
            int start = Hundredths();
            Run(0.05f);
            starts.Add(start);
            steps.Add(Hundredths() - start);
            fan.Enabled = false;
        }
        Assert.Equal(angles.Select(angle => 100 * angle), starts);
        // 0.05 seconds at a speed of 20 is one degree, or 100 hundredths. The sets are sorted, so
        // both signs must have been drawn, and nothing else.
        Assert.Equal([-100, 100], steps);
    }

    [Fact]
    public void A_marked_link_can_be_crossed_in_area_3_alone()
    {
        // The patches are 3 apart, so the link is the only way across.
        using var ground = new Paths.Ground((new Rect(0, 0, 2, 2), 0), (new Rect(5, 0, 2, 2), 0));
        ground.AddLink(new Vector3(1, 0, 1), new Vector3(6, 0, 1)).GameObject.AddComponent<OffMeshLinkExtension>();
        Run(0.05f);
        NavMeshPathStatus Status(int areas)
        {
            var path = new NavMeshPath();
            NavMesh.CalculatePath(new Vector3(0.5f, 0, 1), new Vector3(6.5f, 0, 1), new NavMeshQueryFilter(areas, 0), path);
            return path.Status;
        }
        Assert.Equal(NavMeshPathStatus.Complete, Status(1 | 1 << 3));
        // With every area but 3 allowed the path stops short of the goal, so the link no longer
        // counts as part of any other area.
        Assert.Equal(NavMeshPathStatus.Partial, Status(~(1 << 3)));
    }

    [Theory]
    [InlineData("ScreenSpaceOverlay")]
    [InlineData("ScreenSpaceCamera")]
    public void The_hole_lies_where_the_image_lies(string renderMode) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(64, 32);
        Camera camera = pipeline.Make<Camera>();
        (camera.ClearMode, camera.BackgroundColor) = (CameraClearMode.SolidColor, Color.Black);
        Canvas canvas = pipeline.Make<Canvas>();
        (canvas.RenderMode, canvas.WorldCamera, canvas.ScaleFactor) = (Enum.Parse<CanvasRenderMode>(renderMode), camera, 2);
        Canvas inner = pipeline.Make<Canvas>();
        Image veil = pipeline.Make<Image>(), button = pipeline.Make<Image>();
        inner.Transform.SetParent(canvas.Transform, worldPositionStays: false);
        veil.Transform.SetParent(inner.Transform, worldPositionStays: false);
        veil.Material = new Material(Shader.Find("UI/CutOut")!);
        RectTransform place = button.RectTransform!;
        place.SetParent(canvas.Transform, worldPositionStays: false);
        place.SetAnchors(Vector2.Zero, Vector2.Zero);
        (place.Pivot, place.SizeDelta, place.AnchoredPosition) = (new Vector2(0, 1), new Vector2(6, 3), new Vector2(4, 5));
        // The button must not be drawn, as its own white would fill the hole; its rectangle still
        // counts.
        button.Enabled = false;
        // The first update lays out the rectangles that SetCutOut reads; the second one takes over
        // the hole before drawing.
        Canvas.UpdateAll();

        veil.GameObject.AddComponent<GetUICutOutPos>()!.SetCutOut(button);
        Canvas.UpdateAll();
        Color32[] pixels = PipelineHarness.Draw();
        EngineObject.DestroyImmediate(veil.Material);
        // The veil is white on a black background, so the dark pixels are the hole. Both sequences
        // run row by row and have to agree in order as well.
        Assert.Equal(from y in Enumerable.Range(4, 6) from x in Enumerable.Range(8, 12) select y * 64 + x,
            Enumerable.Range(0, pixels.Length).Where(i => pixels[i].R < 128));
    });
}
