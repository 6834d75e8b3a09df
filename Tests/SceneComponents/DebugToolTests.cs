/*
 * Tests the debug components the way a user would drive them. Scenes come from JSON text through
 * SceneFile, the panel from the canvas of `_person`; that stage also sends mouse, wheel and key
 * input and steps the frames, after which transforms, animator parameters, the cursor or the log
 * are compared. xUnit makes a new instance per case, so `_person` starts fresh, and a test's
 * `using` scene is closed before Dispose ends the stage. FreeCamera and Layers build the scene and
 * the animator controller that several tests share.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Game;
using Tests.Animations;
using Tests.Assets;
using Tests.UI;
using Xunit;
using static Tests.SceneComponents.SceneFile;

namespace Tests.SceneComponents;

public sealed class DebugToolTests : IDisposable
{
    // The figure looks along x and stands at a height of 10; the camera shoots along z, into its right side.
    private const string Range = """
        { "name": "Camera", "position": [0, 11.5, -5], "components": [ { "class": "Camera" } ] },
        { "position": [0, 11, -3], "scale": [9, 9, 0.1], "components": [ { "class": "BoxCollider" } ] },
        { "name": "Figure", "position": [0, 10, 0], "rotation": [0, 90, 0], "components": [ { "class": "HitReactionTest", "ballPrefab": "ball",
            "HeadTrans": "#head", "BodyTrans": "#pelvis", "bone_Root": "#root", "bone_Pelvis": "#pelvis", "bone_Head": "#head" } ],
          "children": [
            { "name": "Root", "$id": "root", "components": [ { "class": "Animator" } ] },
            { "$id": "pelvis", "position": [0, 1, 0], "components": [ { "class": "BoxCollider", "Size": [1, 2, 1] } ] },
            { "$id": "head", "position": [0, 3, 0], "components": [ { "class": "SphereCollider" } ] } ] }
        """;

    /// <summary>
    /// Turn and scale differ from the defaults so that their handling shows: the burst test expects
    /// a mark without the turn, and with half of the 4 left after about a second.
    /// </summary>
    private static readonly (string, string) Ball = ("ball.template", """{ "name": "Ball", "rotation": [0, 30, 0], "scale": [4, 4, 4] }""");

    private readonly WidgetStage _person = new();

    public void Dispose() => _person.Dispose();

    /// <summary>
    /// The blend is linear from the middle of the screen: x 0.75 gives (0.75 - 0.5) * 180 = 45, and
    /// the vertical range ends at 65 either way. Outside the screen (-0.1 and 1.2) it stays at its
    /// end value.
    /// </summary>
    [Theory]
    [InlineData(-0.1f, 0, -90, -65)]
    [InlineData(0.75f, 0.5f, 45, 0)]
    [InlineData(1, 1.2f, 90, 65)]
    public void The_crosshair_follows_the_mouse(float x, float y, float blendX, float blendY)
    {
        using var scene = new SceneFile("""{ "name": "Figure", "components": [ { "class": "MouseCrosshair" }, { "class": "AimOffsetPoseMixer" } ] }""");
        var image = _person.Add<Image>(new Rect(0, 0, 8, 8));
        Get<MouseCrosshair>("Figure").crosshairImage = image.RectTransform;
        var mouse = new Vector2(x * Screen.Width, y * Screen.Height);
        _person.MoveTo(mouse);
        var mixer = Get<AimOffsetPoseMixer>("Figure");
        AssertNear(new Vector3(blendX, blendY, 0), new Vector3(mixer.BlendPosX, mixer.BlendPosY, 0));
        // Unlike the blend, the image is not held at the edges and follows the mouse off the
        // screen.
        AssertNear(new Vector3(mouse, 0), image.Transform.Position);
    }

    /// <summary>
    /// Turned by 90 degrees the camera has its forward on +x and its right on -z. Opposite keys
    /// cancel, and two directions together are normalized: 10 / √2 = 7.071 on each axis. Shift
    /// doubles the speed, so 20 / √2 = 14.142.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 0, Key.W)]
    [InlineData(0, 0, 0, Key.W, Key.S)]
    [InlineData(0, -7.071f, 7.071f, Key.A, Key.Q)]
    [InlineData(0, 14.142f, -14.142f, Key.D, Key.E, Key.LeftShift)]
    public void The_free_camera_flies_along_its_own_axes(float x, float y, float z, params Key[] keys)
    {
        using SceneFile scene = FreeCamera("[0, 90, 0]");
        _person.Do([.. keys.Select(key => InputEvent.Key(key, pressed: true))]);
        // Together with the step in Do this makes one second of flight, so the distance equals the
        // speed of 10.
        _person.Wait(0.98f);
        AssertNear(new Vector3(x, y, z), Get<Transform>("Eye").Position, 0.01f);
    }

    [Fact]
    public void The_free_camera_turns_while_it_is_dragged_and_always_frees_the_cursor()
    {
        using SceneFile scene = FreeCamera("[30, 0, 0]");
        var controller = Get<FreeCameraController>("Eye");
        InputEvent move = InputEvent.MouseMove(Vector2.Zero, new Vector2(200, 50));
        // Disabling has to come last, since the controller is not enabled again for another round.
        Action[] ends = [() => _person.Do(InputEvent.MouseButton(1, pressed: false)), controller.ResetCameraState, () => controller.Enabled = false];
        foreach (Action end in ends)
        {
            controller.Transform.EulerAngles = new Vector3(30, 0, 0);
            // The release clears a button that the previous round left down, as only the first of
            // the three ends lets go of it. The move shows that the mouse alone turns nothing.
            _person.Do(InputEvent.MouseButton(1, pressed: false), move);
            // The move that arrives together with the press must not count either, or a jump of
            // the mouse would turn the view.
            _person.Do(InputEvent.MouseButton(1, pressed: true), move);
            Assert.Equal(CursorLockMode.Locked, Cursor.LockState);
            _person.Do(move);
            end();
            _person.Do(move);
            // Of the four moves only the one between press and end counts: 200 pixels add 40
            // degrees of yaw, and 50 pixels take 10 from the pitch of 30. The middle end also
            // shows that ResetCameraState keeps the rotation.
            Puppet.AssertTurned(Puppet.Turn(20, 40), controller.Transform.Rotation);
            Assert.Equal(CursorLockMode.None, Cursor.LockState);
        }
    }

    [Fact]
    public void The_speed_of_the_free_camera_stays_in_its_limits()
    {
        using SceneFile scene = FreeCamera("[0, 0, 0]");
        var controller = Get<FreeCameraController>("Eye");
        Authoring.ValuesEdited(controller);
        Assert.Equal(10, controller.GetCurrentMoveSpeed());
        // Each entry goes on from the speed the previous one left: 0.005 notches are too few to
        // matter, two raise 10 to 20, and the big turns stop at 100 and at 1.
        foreach ((float notches, float speed) in new[] { (0.005f, 10), (2, 20), (50, 100), (-50, 1) })
        {
            _person.Wheel(Vector2.Zero, notches);
            Assert.Equal(speed, controller.GetCurrentMoveSpeed());
        }
        controller.ResetCameraState();
        Assert.Equal(10, controller.GetCurrentMoveSpeed());
    }

    /// <summary>
    /// Blend falls from 1 at the pelvis to 0 at the head: a hit at 1.5 between 1 and 3 gives 1 -
    /// 0.5 / 2 = 0.75. Strength is the share of the way from root to pelvis, held between 0 and 1,
    /// so 0.25 stays 0.25 and -1 becomes 0. The last two rows put two bones at one height, where a
    /// plain division would be by zero.
    /// </summary>
    [Theory]
    [InlineData(4, 1, 3, 0, 1)]
    [InlineData(1.5f, 1, 3, 0.75f, 1)]
    [InlineData(1, 1, 3, 1, 1)]
    [InlineData(0.25f, 1, 3, 1, 0.25f)]
    [InlineData(-1, 1, 3, 1, 0)]
    [InlineData(1, 1, 1, 0, 1)]
    [InlineData(0, 0, 3, 1, 1)]
    public void The_height_of_a_hit_gives_blend_and_strength(float hit, float pelvis, float head, float blend, float strength) =>
        Assert.Equal((blend, strength), HitReactionTest.HitValues(hit, root: 0, pelvis, head));

    /// <summary>
    /// The bones stand at 10, 11 and 13, so a shot at 11.5 is 1.5 above the root and blends 0.75 as
    /// in the test above. At 10.5 the hit is halfway from root to pelvis, yet HitDirectionX is 0.6
    /// rather than 0.5. Zeros mean that the parameters were left as they were.
    /// </summary>
    [Theory]
    [InlineData("Empty", 11.5f, 0.75f, 1)]
    [InlineData("Empty", 10.5f, 1, 0.6f)]
    [InlineData("Empty", 14, 0, 0)] // over the head
    [InlineData("Stagger", 11.5f, 0, 0)]
    public void A_shot_through_a_wall_reaches_an_animator_that_is_free(string state, float height, float blend, float side)
    {
        using var scene = new SceneFile(Range, Ball);
        var animator = Get<Animator>("Root");
        // The named state is on the nineteenth layer alone, so the component has to look there to
        // tell a free animator from a busy one.
        animator.Controller = Layers(19, state, floats: ["HitReactBlend", "HitDirectionX", "HitDirectionY"], bools: [], triggers: ["HitReactTrigger"]);
        Get<Transform>("Camera").Position = new Vector3(0, height, -5);
        // The mouse position plays no part: the shot goes straight ahead from the camera, whose
        // height alone sets the hit.
        _person.Click(Vector2.Zero);
        AssertNear(new Vector3(blend, side, 0), new(animator.GetFloat("HitReactBlend"), animator.GetFloat("HitDirectionX"), animator.GetFloat("HitDirectionY")));
        Assert.Equal(side != 0, animator.GetBool("HitReactTrigger"));
    }

    [Fact]
    public void A_held_button_fires_bursts_and_the_marks_shrink_away()
    {
        using var scene = new SceneFile(Range, Ball);
        // A power of two is exact in a float, so adding up frames brings no rounding that could
        // move a shot to a neighbouring frame.
        _person.FrameSeconds = 1 / 128f;
        List<int> shots = [];
        Engine.Input.Post(InputEvent.MouseButton(0, pressed: true));
        for (int frame = 1; frame <= 128; frame++)
        {
            if (frame == 70)
                Engine.Input.Post(InputEvent.MouseButton(0, pressed: false));
            _person.Run();
            if (scene.Log.Lines.Count(line => line.Message.StartsWith("Hit Position: ")) > shots.Count)
                shots.Add(frame);
        }
        // After 39 frames 0.305 seconds have passed and after 52 frames 0.406; 0.5 is reached
        // exactly at 64 and acted on one frame later. The next shot would be due past 0.6, at
        // frame 77, but the button is up from frame 70.
        Assert.Equal([1, 39, 52, 65], shots); // at the press, then at 0.3, 0.4 and 0.5 seconds

        Transform first = Get<Transform>("Ball(Clone)");
        AssertNear(new Vector3(0, 11.5f, -0.5f), first.Position);
        // This mark is 127 frames old, about 0.99 seconds, and has lost half of its 4; hence the
        // wide tolerance.
        AssertNear(new Vector3(2), first.LocalScale, 0.05f);
        Assert.Equal(Quaternion.Identity, first.Rotation);
        // The newest mark, from frame 65, is now 63 / 128 + 1.6 = 2.09 seconds old, so the name
        // finds none of the four.
        _person.Wait(1.6f);
        Assert.Null(GameObject.Find("Ball(Clone)"));

        _person.Click(Vector2.Zero);
        Assert.NotNull(GameObject.Find("Ball(Clone)"));
        Get<Transform>("Figure").GameObject.SetActive(false); // nobody is left to shrink it
        _person.Run();
        Assert.Null(GameObject.Find("Ball(Clone)"));
    }

    [Fact]
    public void Keys_reload_fire_and_run()
    {
        using var scene = new SceneFile("""{ "name": "Figure", "components": [ { "class": "Animator" } ] }""");
        var animator = Get<Animator>("Figure");
        string[] moving = ["isMoving", "isRunMoving", "IsSprintMoving"];
        animator.Controller = Layers(12, "Idle", floats: ["RealVelocityY", "UpperBlend"], bools: [.. moving, "IsReloading"], triggers: ["Load", "Fire"]);
        // A weight of its own for each layer lets the logged text show which layer was read.
        for (int layer = 1; layer < 12; layer++)
            animator.SetLayerWeight(layer, layer / 100f);
        var tester = animator.GameObject.AddComponent<ReloadLayeredAnimatorTest>()!;
        tester.reloadTriggerName = "Load";
        Authoring.ValuesEdited(tester);
        Assert.Equal([false, true, true, false], new[] { -1, 0, 11, 12 }.Select(tester.IsValidLayer));

        _person.Wait(1);
        _person.Do(InputEvent.Key(Key.R, pressed: true), InputEvent.Key(Key.W, pressed: true));
        // The states have no transition that would use up a trigger, so GetBool still sees it
        // after the frame.
        Assert.Equal((true, false, 1f), (animator.GetBool("Load"), animator.GetBool("Fire"), animator.GetFloat("RealVelocityY")));
        Assert.Equal(0.2f, animator.GetFloat("UpperBlend"), 1e-4f);
        Assert.All(moving, name => Assert.True(animator.GetBool(name)));
        _person.Wait(2.18f);
        Assert.True(animator.GetBool("IsReloading"));

        _person.Do(InputEvent.Key(Key.W, pressed: false), InputEvent.MouseButton(0, pressed: true));
        _person.Run(2);
        Assert.Equal((false, true), (animator.GetBool("IsReloading"), animator.GetBool("Fire")));
        // The blend moved by 0.2 in the first frame; 0.4 is what three such steps, one in Do and
        // two in Run, leave of a full 1.
        Assert.Equal(0.4f, animator.GetFloat("UpperBlend"), 1e-4f);
        Assert.All(moving, name => Assert.False(animator.GetBool(name)));
        // Layers are reported in pairs by index with their weights. Index 12 is past the last
        // layer, so its weight reads 0 instead of failing.
        Assert.Equal("3-4 0.03--0.04\n 7-8 0.07--0.08\n 11-12 0.11--0", scene.Log.Lines[^1].Message);
    }

    [Fact]
    public void Each_button_of_the_panel_toggles_its_object()
    {
        using var log = new LogCapture();
        EngineObject.DestroyImmediate(_person.Canvas.GetComponent<EventSystem>()); // the panel brings its own
        GameObject[] groups = [.. Enumerable.Range(0, 5).Select(_ => Puppet.Bone("group", _person.Canvas.Transform).GameObject)];
        var panel = _person.Canvas.AddComponent<LowGUITest>()!;
        (panel.role, panel.solider1, panel.solider2, panel.effect, panel.tran) = (groups[0], groups[1], groups[2], groups[3], groups[4]);
        // The panel's labels get their font only after some frames, and the clicks need the
        // finished layout.
        ContentFolder.RunUntil(() => GameObject.Find("显隐半透")?.GetComponentInChildren<Engine.UI.Text>()!.Font != null);
        _person.Run(2);
        // Rows are 50 apart and go downwards, so row 4 is at 275 - 200 = 75.
        void ClickRow(int row) => _person.Click(new Vector2(190, 275 - 50 * row));
        for (int row = 0; row < 5; row++)
        {
            ClickRow(row);
            // Exactly the row's own group is hidden; the second click must show it again, or the
            // next row would find two.
            Assert.Equal([groups[row]], groups.Where(group => !group.ActiveSelf));
            ClickRow(row);
        }

        panel.tran = null;
        // Two clicks on the row without an object may log one line only. The exact list also
        // proves that the toggles before logged nothing.
        ClickRow(4);
        ClickRow(4);
        Assert.Equal(["canvas (LowGUITest) has no tran."], log.Lines.Select(line => line.Message));
        panel.Enabled = false;
        Assert.Null(GameObject.Find("LowGUITestUI"));
    }

    /// <summary>
    /// The three HitReactionTest rows each supply what the row before lacked, so the check gets one
    /// step further: camera, then bones, then animator.
    /// </summary>
    [Theory]
    [InlineData("""{ "class": "MouseCrosshair", "crosshairImage": "#other" }""", "has no aim mixer.")]
    [InlineData("""{ "class": "GetUICutOutPos" }""", "has no image.")]
    [InlineData("""{ "class": "WeaponRootBinder", "weaponSlot": "#other", "weaponModel": "#target", "logInfo": false }""", "has no animator.")]
    [InlineData("""{ "class": "WeaponRootBinder", "weaponSlot": "#other" }""", "weaponSlot 或 weaponModel 未设置。")]
    [InlineData("""{ "class": "ReloadLayeredAnimatorTest" }""", "has no animator.")]
    [InlineData("""{ "class": "FreeCameraController" }""", "Free Target is not assigned!")]
    [InlineData("""{ "class": "HitReactionTest" }""", "has no camera.")]
    [InlineData("""{ "class": "Camera" }, { "class": "HitReactionTest", "BodyTrans": "#target", "ballPrefab": "ball" }""", "has no bone_Root.")]
    [InlineData("""
        { "class": "Camera" }, { "class": "HitReactionTest", "BodyTrans": "#target", "ballPrefab": "ball",
          "bone_Root": "#target", "bone_Pelvis": "#target", "bone_Head": "#target" }
        """, "has no animator on a child \"Root\".")]
    public void What_lacks_a_part_warns_once(string components, string warning)
    {
        using var scene = new SceneFile($$"""
            { "name": "Tool", "components": [ {{components}} ] },
            { "$id": "other", "components": [ { "class": "RectTransform" } ] },
            { "$id": "target", "position": [0, 0, 5], "components": [ { "class": "BoxCollider" } ] }
            """, Ball);
        // A second round of the same actions would bring a second warning if the component did not
        // remember the first, and Assert.Single would fail.
        for (int i = 0; i < 2; i++)
        {
            _person.Click(Vector2.One);
            // In the rows without GetUICutOutPos Get returns null despite its signature, and the
            // call is skipped.
            Get<GetUICutOutPos>("Tool").Alive()?.SetCutOut(null);
        }
        Assert.EndsWith(warning, Assert.Single(scene.Warnings));
        Assert.Empty(scene.Log.Errors);
    }

    /// <summary>
    /// The controller moves its own object, so a test can read the result from "Eye" itself.
    /// </summary>
    private static SceneFile FreeCamera(string rotation) => new($$"""
        { "name": "Eye", "$id": "eye", "rotation": {{rotation}}, "components": [ { "class": "FreeCameraController", "freeTarget": "#eye" } ] }
        """);

    /// <summary>Only the last layer is in the named state.</summary>
    private static AnimatorController Layers(int count, string state, string[] floats, string[] bools, string[] triggers) => new()
    {
        Layers = [.. Enumerable.Range(1, count).Select(i => new AnimatorLayer { Name = $"L{i}", States = [Puppet.State(i == count ? state : "Other", null)] })],
        Parameters =
        [
            .. floats.Select(name => new AnimatorParameter { Name = name }),
            .. bools.Select(name => new AnimatorParameter { Name = name, Type = AnimatorParameterType.Bool }),
            .. triggers.Select(name => new AnimatorParameter { Name = name, Type = AnimatorParameterType.Trigger }),
        ],
    };
}
