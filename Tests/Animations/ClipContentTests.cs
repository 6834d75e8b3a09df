/*
 * Loads animation clips and controllers from content and checks the poses, events and complaints
 * that come of them. The theory on poses builds a glTF model in memory and measures the loaded
 * clip against the glTF library's own evaluation; the other tests use a template or JSON written
 * in place. Content made by a test goes into a ContentFolder, is loaded by name and is then driven
 * by Animator.Update with explicit time steps.
 */
using System.Numerics;
using Engine;
using SharpGLTF.Schema2;
using Tests.Assets;
using Xunit;
using static Tests.Animations.Puppet;

namespace Tests.Animations;

public sealed class ClipContentTests
{
    /// <summary>
    /// The five cubic keys lie at 0, 0.4, 0.8, 1.2 and 1.6 seconds. Their even spacing lets one
    /// factor turn all slopes: 1 per second is 0.4 per stretch.
    /// </summary>
    private const float CubicKeySeconds = 0.4f;
    /// <summary>
    /// Flips the x axis. It is its own inverse, so with it on both sides a matrix expresses the
    /// same transform in a space of the other handedness.
    /// </summary>
    private static readonly Matrix4x4 Mirror = Matrix4x4.CreateScale(-1, 1, 1);

    [Theory]
    [InlineData(AnimationInterpolationMode.LINEAR, 3f)]
    [InlineData(AnimationInterpolationMode.LINEAR, 0.2f)] // keys close to one another
    [InlineData(AnimationInterpolationMode.STEP, 3f)]
    [InlineData(AnimationInterpolationMode.CUBICSPLINE, 1f)]
    public void A_pose_is_the_one_that_the_models_own_evaluator_gives(AnimationInterpolationMode mode, float spread)
    {
        var random = new Random(5);
        ModelRoot model = ModelRoot.CreateModel();
        Node top = model.UseScene(0).CreateNode("Top");
        // Two siblings share a name, one name holds a slash and the last node has no name, so
        // names alone cannot tell the targets apart. The slash node itself gets no keys and is not
        // compared.
        Node[] nodes = [top, top.CreateNode("Twin"), top.CreateNode("Twin"), top.CreateNode("with/slash").CreateNode()];
        SharpGLTF.Schema2.Animation moves = model.CreateAnimation("Moves"), expected = model.CreateAnimation("Expected");
        foreach (Node node in nodes)
        {
            // The format gives slopes per second; this evaluator takes them per stretch between two keys.
            AddRandomKeys(moves, node, mode, spread, slopeFactor: 1);
            // Times and values equal those of the call above, because both seed their generator
            // from the node.
            AddRandomKeys(expected, node, mode, spread, slopeFactor: CubicKeySeconds);
        }
        using var content = new ContentFolder();
        content.AddFile("figure.glb", model.WriteGLB());

        GameObject figure = EngineObject.Instantiate(content.Load<GameObject>("figure"));
        Animator animator = figure.AddComponent<Animator>()!;
        var clip = content.Load<AnimationClip>("figure#animation/Moves");
        animator.Controller = Controller(State("A", clip));
        Transform madeTop = figure.Transform.GetChild(0);
        Transform[] made = [madeTop, madeTop.GetChild(0), madeTop.GetChild(1), madeTop.GetChild(2).GetChild(0)];
        Assert.Equal(moves.Duration, clip.Length);
        for (int i = 0; i < 300; i++)
        {
            // The first sample is exactly 0. The others reach up to 10 percent past the end, so
            // the pose held after the last key is tried too.
            float time = i == 0 ? 0 : random.NextSingle() * 1.1f * clip.Length;
            // This puts the state at a time in seconds; Update(0) then writes the pose for it
            // without moving on.
            animator.PlayInFixedTime(Animator.StringToHash("A"), 0, time);
            animator.Update(0);
            foreach ((Node node, Transform transform) in nodes.Zip(made))
            {
                Matrix4x4 difference = Mirror * node.GetWorldMatrix(expected, time) * Mirror - transform.LocalToWorld;
                Assert.All(Enumerable.Range(0, 4), row => Assert.True(difference[row].Length() < 1e-4f, $"{transform.Name} at {time}: {difference}"));
            }
        }
        EngineObject.DestroyImmediate(figure);
    }

    [Fact]
    public void The_box_of_a_skin_holds_it_while_it_falls_although_its_root_bone_is_not_at_its_feet()
    {
        AssetHandle<GameObject> template = AssetSystem.LoadNow<GameObject>("Templates/HeroBlue");
        GameObject hero = EngineObject.Instantiate(template.Result!);
        Animator animator = hero.GetComponentInChildren<Animator>()!;
        var skin = hero.GetComponentInChildren<SkinnedMeshRenderer>()!;
        Assert.Equal(0, Vector3.Distance(skin.SharedMesh!.Bounds.Center, skin.Bounds.Center), 1e-4f);

        var posed = new Engine.Mesh();
        animator.SetBool("Fallen", true);
        for (int step = 0; step < 8; step++)
        {
            animator.Update(0.1f);
            skin.BakeMesh(posed);
            // One box lies within another when, on each axis, the distance of the centres plus its
            // half size stays below the other's half size. With centres 0.2 apart and a half size
            // of 0.5, the outer half size has to be above 0.7.
            Vector3 reach = Vector3.Abs(posed.Bounds.Center - skin.Bounds.Center) + posed.Bounds.Extents;
            Assert.True(Vector3.LessThanAll(reach, skin.Bounds.Extents), $"{reach} is beyond {skin.Bounds.Extents}");
        }
        EngineObject.DestroyImmediate(posed);
        EngineObject.DestroyImmediate(hero);
        template.Release();
    }

    /// <summary>Each of these rotations can also be written with less tilt.</summary>
    [Theory]
    [InlineData(45, 0, 180)]
    [InlineData(90, 0, 90)]
    [InlineData(60, 180, 180)]
    public void A_clip_that_turns_one_axis_keeps_the_others_as_content_has_written_them(int x, int y, int z)
    {
        using var content = new ContentFolder(("door.template", $$"""{ "children": [ { "name": "Hips", "rotation": [{{x}}, {{y}}, {{z}}] } ] }"""));
        GameObject door = EngineObject.Instantiate(content.Load<GameObject>("door"));
        Animator animator = door.AddComponent<Animator>()!;
        // The curve covers one second, so x is halfway after 0.5 seconds: from 45 towards -35 it
        // stands at 5. The y and z angles have no curve and must stay as written, since another
        // set of angles for the same rotation would give a different result once x changes.
        animator.Controller = Controller(State("Turn", new AnimationClip { Curves = [Line("Hips", "LocalEulerAngles.X", x, x - 80)] }));
        animator.Update(0.5f);
        AssertTurned(Turn(x - 40, y, z), door.Transform.GetChild(0).LocalRotation);
        EngineObject.DestroyImmediate(door);
    }

    [Fact]
    public void A_controller_is_written_in_a_file_with_its_clips_masks_and_behaviours()
    {
        // The clip of Slide takes the curves of slide.asset and adds its own. A curve with the
        // same path and property replaces that of the source, so y is 3 and not 1.
        using var content = new ContentFolder(
            ("slide.asset", """
                { "class": "AnimationClip",
                  "Curves": [ { "Path": "Hips", "Property": "LocalPosition.X", "Keys": [ { "Time": 0, "Value": 0 }, { "Time": 2, "Value": 8 } ] },
                              { "Path": "Hips", "Property": "LocalPosition.Y", "Keys": [ { "Time": 0, "Value": 1 } ] } ] }
                """),
            ("figure.asset", """
                { "class": "AnimatorController",
                  "Parameters": [ { "Name": "Go", "Type": "Bool", "DefaultBool": true } ],
                  "Layers": [ { "Mask": { "class": "BoneMask", "Paths": [ "Hips" ] }, "States": [
                    { "Name": "Rest", "Transitions": [ { "To": "Slide", "ExitTime": 0.5, "Conditions": [ { "Parameter": "Go" } ] } ] },
                    { "Name": "Slide", "Behaviours": [ { "class": "StateNotes", "Label": "y" } ],
                      "Clip": { "class": "AnimationClip", "Source": "slide", "Loop": true,
                                "Curves": [ { "Path": "Hips", "Property": "LocalPosition.Y", "Keys": [ { "Time": 0, "Value": 3 } ] } ],
                                "Events": [ { "Time": 0.5, "FunctionName": "Note", "StringParameter": "step" } ] } } ] } ] }
                """));
        using var puppet = new Puppet();
        Animator animator = puppet.Animate(content.Load<AnimatorController>("figure"));
        animator.Update(3.5f);
        // Rest has no clip and counts as one second long, so its exit time of 0.5 leaves 3 of the
        // 3.5 seconds for Slide. That clip lasts 2 seconds and loops, so it stands 1 second into
        // its second round, where x is 4.
        Assert.Equal(0, Vector3.Distance(new Vector3(4, 3, 0), puppet.Hips.LocalPosition), 1e-4f);
        // Slide passes its event at 0.5 and again at 2.5 seconds.
        Assert.Equal(["step", "step"], puppet.Listener.Texts);
        // One Update gives one update line, and 1.5 counts rounds: 3 seconds over a length of 2.
        Assert.Equal(["awake y", "enter", "update 1.5"], animator.GetBehaviour<StateNotes>()!.Lines);
    }

    /// <summary>
    /// Each row puts a mistake into the States of a single layer and gives a part of the message it
    /// has to cause. The row with wrong.asset(1) also pins the place that is told, down to the
    /// member at fault. In the last row a clip names itself as its source through its own $id.
    /// </summary>
    [Theory]
    [InlineData("""{ "Name": "A", "Transitions": [ { "To": "B", "ExitTime": 1 } ] }""", "'A -> B' leads to no state")]
    [InlineData("""{ "Name": "A", "Transitions": [ { "To": "A" } ] }""", "needs a condition or an exit time")]
    [InlineData("""{ "Name": "A", "SpeedParameter": "Pace" }""", "no parameter 'Pace'")]
    [InlineData("""{ "Name": "A" }, { "Name": "A" }""", "cannot be told apart")]
    [InlineData("""{ "Clip": { "class": "AnimationClip", "Curves": [ { "Property": "Position.X", "Keys": [ {} ] } ] } }""",
        "wrong.asset(1): Layers[0].States[0].Clip.Curves[0].Property: Of a transform")]
    [InlineData("""{ "Clip": { "class": "AnimationClip", "Curves": [ { "Class": "Light", "Property": "Name", "Keys": [ {} ] } ] } }""", "no float or bool")]
    [InlineData("""{ "Clip": { "class": "AnimationClip", "Curves": [ { "Class": "Lamp", "Property": "Range", "Keys": [ {} ] } ] } }""", "Curves[0].Class: There is no")]
    [InlineData("""{ "Clip": { "class": "AnimationClip", "$id": "c", "Source": "#c" } }""", "its own source")]
    public void A_controller_with_a_mistake_does_not_load(string states, string complaint)
    {
        using var log = new LogCapture();
        using var content = new ContentFolder(("wrong.asset", $$"""{ "class": "AnimatorController", "Layers": [ { "States": [ {{states}} ] } ] }"""));
        Assert.Contains(complaint, Assert.Throws<AssetLoadException>(() => content.Load<AnimatorController>("wrong")).Message);
    }

    /// <summary>
    /// Gives a node five random keys per channel. The seed is the node's index, so two calls for
    /// one node agree as long as the order of the draws is the same in both. slopeFactor scales
    /// just the cubic slopes.
    /// </summary>
    private static void AddRandomKeys(SharpGLTF.Schema2.Animation animation, Node node, AnimationInterpolationMode mode, float spread, float slopeFactor)
    {
        var random = new Random(node.LogicalIndex);
        bool isCubic = mode == AnimationInterpolationMode.CUBICSPLINE;
        Vector3 Any() => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;
        // The angle is in radians and stays below spread, so 3 allows nearly a half turn.
        Quaternion AnyTurn() => Quaternion.CreateFromAxisAngle(Vector3.Normalize(Any()), spread * random.NextSingle());
        // Uneven times still rise without meeting: key 0 falls within 0 to 0.45 and key 1 within
        // 0.5 to 0.95, so no two collide in the dictionary.
        Dictionary<float, T> Keys<T>(Func<T> make) =>
            Enumerable.Range(0, 5).ToDictionary(i => isCubic ? i * CubicKeySeconds : (i + random.NextSingle() * 0.9f) / 2, _ => make());

        if (isCubic)
        {
            // A cubic key is the slope coming in, the value and the slope going out.
            animation.CreateTranslationChannel(node, Keys(() => (Any() * slopeFactor, Any(), Any() * slopeFactor)));
            animation.CreateRotationChannel(node, Keys(() => (AnyTurn() * slopeFactor, AnyTurn(), AnyTurn() * slopeFactor)));
            return;
        }
        bool linear = mode == AnimationInterpolationMode.LINEAR;
        animation.CreateTranslationChannel(node, Keys(Any), linear);
        animation.CreateRotationChannel(node, Keys(AnyTurn), linear);
        // Half a draw is added to one, so scales lie between 0.5 and 1.5 and neither reach zero
        // nor flip an axis.
        animation.CreateScaleChannel(node, Keys(() => Vector3.One + Any() / 2), linear);
    }
}
