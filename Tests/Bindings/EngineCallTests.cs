/*
 * Talks to the engine the way a script does and compares the answers with the engine's own state,
 * for input, bad indexes and camera conversions. A test posts input events, runs a frame with
 * MainLoop.RunFrame and then reads what that frame holds. Calls go through the Game.Calls types or
 * through Call.To, where With adds the arguments in order before Send.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

using Input = Game.Calls.Input;

public sealed class EngineCallTests : ScriptTest
{
    [Fact]
    public void A_click_and_a_key_reach_the_script_in_their_frame()
    {
        Engine.Input.Post(InputEvent.MouseMove(new Vector2(30, 40), Vector2.Zero));
        Engine.Input.Post(InputEvent.MouseButton(0, pressed: true));
        Engine.Input.Post(InputEvent.Key(Key.Space, pressed: true));
        MainLoop.RunFrame(0.1f);

        Assert.Equal(1, Input.TouchCount);
        Touch touch = Input.GetTouch(0);
        Assert.Equal((TouchPhase.Began, new Vector2(30, 40)), (touch.Phase, touch.Position));
        Assert.Equal((true, true, false), (Input.GetKeyDown(Key.Space), Input.GetButtonDown("Jump"), Input.GetKey(Key.A)));
        Assert.True(Call.To(MethodSigCS.Input_GetKeyDown_Name).With("space").Send().Read<bool>());

        // The release is visible for one frame: the touch still counts there, as Ended, and only
        // the frame after it has neither a touch nor a GetKeyUp.
        Engine.Input.Post(InputEvent.MouseButton(0, pressed: false));
        Engine.Input.Post(InputEvent.Key(Key.Space, pressed: false));
        MainLoop.RunFrame(0.1f);
        Assert.Equal((TouchPhase.Ended, true), (Input.GetTouch(0).Phase, Input.GetKeyUp(Key.Space)));
        MainLoop.RunFrame(0.1f);
        Assert.Equal((0, false), (Input.TouchCount, Input.GetKeyUp(Key.Space)));
    }

    [Theory]
    [InlineData(MethodSigCS.Input_GetAccelerationEvent, 5, 0, "no number 5 among 0 acceleration events")]
    [InlineData(MethodSigCS.GO_CreatePrimitive, -1, 0, "no number -1 among 6 kinds of primitives")]
    [InlineData(MethodSigCS.Physics_GetIgnoreLayerCollision, 0, 32, "no number 32 among 32 layers")]
    [InlineData(MethodSigCS.Physics_IgnoreLayerCollision, 1, 32, "no number 32 among 32 layers")]
    public void A_bad_index_is_named_and_changes_nothing(MethodSigCS id, int first, int second, string expected)
    {
        Call.To(id).With(first).With(second).With(true).Send();
        Assert.Contains(expected, Assert.Single(TakeErrors()));
        // An unchecked layer 32 could hit this very pair: in C# an int shifted by 32 is shifted by
        // 0, so a bit mask would take layer 32 for layer 0.
        Assert.False(Engine.Physics.GetIgnoreLayerCollision(1, 0));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    [InlineData(false, 500, 0.01f)]
    [InlineData(false, 0, 0.01f, 1e6f)]
    public void A_place_goes_to_the_screen_and_back(bool orthographic, float away = 0, float near = 0.3f, float far = 1000)
    {
        var lens = new GameObject("camera").AddComponent<Engine.Camera>()!;
        (lens.Transform.Position, lens.NearClipPlane, lens.FarClipPlane) = (new Vector3(away + 1, 2, away - 10), near, far);
        var camera = new Game.Calls.Camera(lens.InstanceId) { Orthographic = orthographic, FieldOfView = 40 };
        Assert.Equal((orthographic, 40), (lens.Orthographic, lens.FieldOfView));

        // Seen from the camera the place is at (1, 1, 15), whatever away is: right of the centre,
        // above it and 15 deep. A large away costs float precision, as does a wide span from near
        // to far.
        var place = new Vector3(away + 2, 3, away + 5);
        Vector3 screen = camera.WorldToScreenPoint(place);
        Assert.Equal(15, screen.Z, 1e-3f);
        Assert.True(screen.X > camera.PixelWidth / 2f && screen.Y > camera.PixelHeight / 2f);
        Assert.Equal(0, Vector3.Distance(place, camera.ScreenToWorldPoint(screen)), 1e-3f);

        Ray ray = camera.ScreenPointToRay(new Vector2(screen.X, screen.Y));
        // The cross product has no length when the place lies on the ray's line.
        Assert.Equal(0, Vector3.Cross(place - ray.Origin, ray.Direction).Length(), 1e-3f);
    }
}
