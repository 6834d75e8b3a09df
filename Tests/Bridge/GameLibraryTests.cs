/*
 * Runs whole games and script libraries through the bridge and judges them by the log and by what
 * happens to objects in the scene. Play points App.NativeLibraryPath at the folder of one library,
 * sets up the event utilities and the bridge, runs the check and then takes everything down again.
 * The class does not derive from ScriptTest, so each test does its own set up and release.
 */
using System.Numerics;
using Engine;
using Tests.Harness;
using Tulk;
using Tulk.Events;
using Xunit;

namespace Tests.Bridge;

public sealed class GameLibraryTests
{
    public GameLibraryTests() => ScriptTest.SkipLoadOfQualityLevels();

    [Fact]
    public void The_game_gets_its_settings_and_hears_of_its_end()
    {
        using var log = new LogCapture();
        // Two good values and two bad ones: a level out of range is replaced by 4 and a wave that
        // is no number is dropped, both with a warning and not an error.
        EngineConfig.game_config = "step=0.5 seed=123456789 level=9 wave=many";
        Assert.True(ManagedInvokeBridge.Setup());
        ManagedInvokeBridge.Release(skip_script_release: false);
        EngineConfig.game_config = null;
        Assert.Empty(log.Errors);
        Assert.Contains(log.Lines, static line => line.Message.StartsWith("Game started:", StringComparison.Ordinal) && line.Message.Contains("Step = 0.5, Seed = 123456789"));
        Assert.Contains(log.Lines, static line => line is (LogLevel.Warning, "There is no level=9: 4 is taken."));
        Assert.Contains(log.Lines, static line => line is (LogLevel.Warning, "wave=many is no number and is left out."));
        Assert.Equal("Game ended after 0 ticks.", log.Lines[^1].Message);
    }

    [Fact]
    public void A_script_library_in_C_spins_a_cube() => Play("spinner", ["eye", "Cube"], _ =>
    {
        Transform cube = GameObject.Find("Cube")!.Transform;
        InvokerForScript.OnEngineTick();
        // The first tick lies before the measurement, so just one tick's turn is compared.
        Quaternion before = cube.Rotation;
        InvokerForScript.OnEngineTick();
        // The dot product of two rotations is the cosine of half the angle between them, so 0.01
        // here means a turn of 0.02 radians in a tick.
        Assert.Equal(MathF.Cos(0.01f), Quaternion.Dot(before, cube.Rotation), 1e-5f);
    });

    [Fact]
    public void A_script_library_in_C_hears_a_click_and_a_trigger() => Play("events", ["screen", "zone", "ball", "listener"], log =>
    {
        new GameObject("listener").ToNativePointer(); // as the sound engine does soon after the start
        for (int frame = 0; frame < 40; frame++)
        {
            // The pointer has to be over the image before the button goes down in frame 3 and up
            // in frame 5. The 40 frames of 0.02 seconds also give the ball 0.8 seconds to reach
            // the zone.
            if (frame == 2)
                Engine.Input.Post(InputEvent.MouseMove(new Vector2(Screen.Width, Screen.Height) / 2, Vector2.Zero));
            if (frame is 3 or 5)
                Engine.Input.Post(InputEvent.MouseButton(0, frame == 3));
            MainLoop.RunFrame(0.02f);
        }
        Engine.Input.Post(InputEvent.MouseMove(Vector2.Zero, Vector2.Zero));
        Assert.Equal(["The image was clicked.", "The ball has entered the zone."], log.Lines.TakeLast(2).Select(line => line.Message));
    });

    private static void Play(string library, string[] objects, Action<LogCapture> check)
    {
        using var log = new LogCapture();
        string libraries = App.NativeLibraryPath;
        App.NativeLibraryPath = Path.Combine(AppContext.BaseDirectory, "scripts", library);
        try
        {
            PhysicsEventUtility.Setup();
            UIEventUtility.Setup();
            Assert.True(ManagedInvokeBridge.Setup());
            check(log);
            Assert.Empty(log.Errors);
        }
        finally
        {
            // The release comes first, while the path and the objects are still those that the
            // library ran with. It also runs after a failed check, so that the next test can set
            // up its own library.
            ManagedInvokeBridge.Release(skip_script_release: false);
            App.NativeLibraryPath = libraries;
            foreach (string name in objects)
                EngineObject.DestroyImmediate(GameObject.Find(name));
        }
    }
}
