/*
 * Plays the real game in process, from its launcher through the start screen into a battle, and
 * checks what a player would see. A test opens a PipelineHarness and the shipped quality levels,
 * launches an EngineBridge with an options string, waits until the Hud exists, and then moves time
 * on by running MainLoop frames. Input is posted as events, and results are read back from scene
 * objects, logs, the lit stage's report or the back buffer. Scenes, input and the main loop are
 * process-wide, so a game has to be taken down with End before another one starts.
 */
using System.Numerics;
using Device;
using Engine;
using Engine.Rendering;
using Tests.Assets;
using Tests.Kova;
using Tests.QualityLevels;
using Tests.Rendering;
using Tests.RenderPipeline;
using Tests.Services;
using Tulk;
using Xunit;

namespace Tests.Battle;

/// <summary>The game itself: its library, its content and everything below them, without a person.</summary>
public sealed class BattleTests(GraphicsThread graphics)
{
    /// <summary>
    /// Seconds per frame, given both to the game as its step option and to the engine in RunFrames,
    /// so that the two advance alike. 60 frames make one second.
    /// </summary>
    private const float Step = 1 / 60f;

    [Fact]
    public void Plays_the_same_battle_each_time_it_is_started() => graphics.Run(() =>
    {
        using var log = new LogCapture();
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();

        // The library cannot be unloaded: the second game must not see anything of the first.
        for (int game = 0; game < 2; game++)
        {
            GameObject launcher = Start("demo=1");
            // With the 15 rendered frames below this makes 300 frames, or five seconds of engine
            // time counted from the appearance of the Hud.
            RunFrames(285);
            for (int frame = 0; frame < 15; frame++)
            {
                RenderPipelineHost.RenderFrame(); // soldiers move their limbs only while they are seen
                RunFrames(1);
            }
            GameObject.Find("FpsShowerUI")!.SetActive(false); // tells the machine's speed
            GameObject.Find("Spectators")!.SetActive(false); // they go by the time that other tests have let pass
            // Draws once more without the two hidden objects. The comparison comes after End, so
            // this picture has to stay in the back buffer until then.
            RenderPipelineHost.RenderFrame();
            End(launcher); // first: a game that goes on would fail all later tests
            PictureComparison.AssertLike(BackBuffer.Texture, "battle");
        }
        // One log spans both games, so an error in either of them, or in taking them down, fails
        // the test.
        Assert.Empty(log.Errors);
    });

    [Fact]
    public void A_click_that_is_over_within_a_frame_moves_the_hero_unless_a_button_took_it() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();
        GameObject launcher = Start("");
        Transform hero = GameObject.Find("HeroBlue(Clone)")!.Transform;
        Vector3 start = hero.Position;

        var pause = new Vector2(600, 344);
        Transform head = hero.Find("Model/Hips/Chest/Head")!;
        // Click runs 30 frames, so the pause has had half a second to take hold before the head's
        // rotation is noted.
        Click(pause);
        Quaternion paused = head.LocalRotation;
        // The head moves in a running game, so ten frames without any change show that the pause
        // holds.
        RunFrames(10);
        Assert.Equal(paused, head.LocalRotation);
        Click(new Vector2(320, 98)); // Resume
        Assert.NotEqual(paused, head.LocalRotation);
        // Both clicks so far landed on buttons. Had either also counted as an order, the hero
        // would have left his place by now.
        Assert.Equal(start, hero.Position);
        // This point lies right of the centre and on no button, so it is an order. In the half
        // second that follows the hero has to gain between 0.5 and 5 units in X.
        Click(new Vector2(450, 180));
        Assert.InRange(hero.Position.X - start.X, 0.5f, 5);
        End(launcher);
    });

    [Fact]
    public void A_ring_on_the_ground_marks_an_order_for_a_moment() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();
        GameObject launcher = Start("");
        RunFrames(40);
        Assert.DoesNotContain("Decal", Lighting.LitStage.Report());
        // Only three frames, because the ring is short-lived: it has to be there now and be gone
        // 30 frames later.
        Click(new Vector2(450, 180), frames: 3);
        Assert.Contains("Decal Screen Space Render: runs", Lighting.LitStage.Report());
        RunFrames(30);
        Assert.DoesNotContain("Decal", Lighting.LitStage.Report());
        End(launcher);
    });

    [Fact]
    public void The_battle_keeps_step_with_the_engine_at_four_frames_a_second() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();
        GameObject launcher = Launch("step=0.25");
        RunUntilBattle();
        // RunFrames would advance by 1/60 s, so the loop passes the long step itself: 12 frames of
        // 0.25 s are three seconds, which the clock shows as 0:03.
        for (int frame = 0; frame < 12; frame++)
            MainLoop.RunFrame(0.25f);
        // Read before End, which unloads the scene that holds the Hud.
        string clock = TextOf("Hud(Clone)/Status/Time");
        End(launcher);
        Assert.Equal("0:03", clock);
    });

    [Theory]
    [InlineData("requestLogin", "The platform has not answered the login yet.")]
    [InlineData("requestZoneList", "The platform has not answered the request for the zones yet.")]
    public void A_silent_platform_is_named_and_can_be_tried_again(string target, string told) => graphics.Run(() =>
    {
        using var services = new ServiceSession(new DeviceSettings());
        using var bridge = new BridgeSession();
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();
        services.Device.Play(target, DeviceReply.Silence);
        GameObject launcher = Launch("step=0.1");
        // The button may not exist yet or may be hidden; the pattern takes both as "not yet" and
        // keeps the frames running.
        ContentFolder.RunUntil(static () => GameObject.Find("StartScreen(Clone)/LogIn") is { ActiveInHierarchy: true });
        Assert.Equal(told, TextOf("StartScreen(Clone)/State"));

        // Has to come before the click, or the second attempt would meet the same silence.
        services.Device.StopPlaying();
        Click(GameObject.Find("StartScreen(Clone)/LogIn")!.Transform.Position.AsVector2());
        RunUntilBattle();

        // A time-out of the first attempt and a login in mid-battle find no start screen any more.
        bridge.Time.Advance(62);
        Tamber.Account.Service.LoginWithUI(null);
        RunFrames(6);
        End(launcher);
        // Exactly one login may be logged: neither the late time-out nor the extra login after it
        // may start the game's own login again.
        Assert.Single(bridge.Log.Lines, line => line.Message.Contains("Logged in;"));
        Assert.DoesNotContain(bridge.Log.Lines, line => line.Message.Contains("cannot be listed"));
        Assert.Empty(bridge.Log.Errors);
    });

    [Fact]
    public void Time_spent_before_the_login_panel_is_not_blamed_on_the_platform() => graphics.Run(() =>
    {
        using var services = new ServiceSession(new DeviceSettings { ShowsPanels = true });
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();
        GameObject launcher = Launch("step=0.3");
        ContentFolder.RunUntil(static () => ObjectRegistry.All<Engine.UI.ModalCanvas>().Count > 0);
        // Lets 60 frames go by with the panel open and unanswered. The state must still speak of
        // waiting for the login and not of a platform that is silent.
        RunFrames(60);
        string state = TextOf("StartScreen(Clone)/State");
        Click(ObjectRegistry.All<Engine.UI.Text>().Single(static text => text.Content == "Guest").Transform.Position.AsVector2());
        RunUntilBattle();
        End(launcher);
        Assert.Equal("Waiting for the login", state);
    });

    [Fact]
    public void The_menu_tells_of_missing_devices_and_of_a_microphone_that_comes() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();
        Voice.VoiceLibrary.Install();
        // Names a driver that does not exist, at the priority that beats other settings, so that
        // no sound device can be opened. The hint is process-wide and is reset in the finally
        // block.
        SDL.SDL3.SDL_SetHintWithPriority(SDL.SDL3.SDL_HINT_AUDIO_DRIVER, "none-such", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        using IDisposable? device = SoundEngine.SoundOutput.OpenDevice();
        GameObject launcher = Start("");
        Click(new Vector2(600, 344), frames: 2); // Pause
        Transform menu = GameObject.Find("Hud(Clone)/PauseMenu(Clone)/Panel")!.Transform;
        (bool, bool) Notices() => (menu.Find("NoSpeaker/Label")!.GameObject.ActiveInHierarchy, menu.Find("NoMicrophone")!.GameObject.ActiveInHierarchy);
        try
        {
            // The process id keeps runs that go on at the same time out of each other's room.
            string room = $"our room {Environment.ProcessId}";
            Click(menu.Find("Room/Text")!.Position.AsVector2(), frames: 2);
            // The blanks around the name are typed on purpose: the state below shows the room
            // without them.
            Engine.Input.Post(InputEvent.Text($" {room} "));
            RunFrames(2);
            Click(menu.Find("Join/Label")!.Position.AsVector2(), frames: 2);
            Assert.Equal($"You are in the room \"{room}\".", TextOf("Hud(Clone)/PauseMenu(Clone)/Panel/VoiceState"));
            // A missing microphone is not reported until the player asks for one, which the click
            // on the microphone label does.
            Assert.Equal((true, false), Notices());
            Click(menu.Find("Microphone/Label")!.Position.AsVector2(), frames: 2);
            Assert.Equal((true, true), Notices());
            SoundEngine.MicrophoneStream.StandInTone = 440;
            // 125 frames are a little over two seconds, in which the game has to notice the
            // microphone and take its notice away.
            RunFrames(125);
            Assert.Equal((true, false), Notices());
        }
        finally
        {
            kelprtc.RtcVideo.Destroy();
            End(launcher);
            SoundEngine.MicrophoneStream.StandInTone = null;
            SDL.SDL3.SDL_ResetHint(SDL.SDL3.SDL_HINT_AUDIO_DRIVER);
        }
    });

    [Fact]
    public void The_heros_bar_hangs_over_him_in_the_first_picture() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        using QualityState quality = WithShippedLevels();
        GameObject launcher = Start("");
        Transform bar = GameObject.Find("HealthBar(Clone)")!.Transform;
        Vector3 first = bar.Position;
        RunFrames(1);
        // The first position is read as soon as the Hud exists. A bar not yet placed over the hero
        // would leap in the next frame, by more than the one unit allowed.
        float jump = Vector3.Distance(first, bar.Position);
        End(launcher);
        Assert.InRange(jump, 0, 1);
    });

    private static string TextOf(string path) => GameObject.Find(path)!.GetComponent<Engine.UI.Text>()!.Content;

    /// <summary>
    /// The caller owns the returned state and has to dispose of it.
    /// </summary>
    private static QualityState WithShippedLevels()
    {
        var state = new QualityState();
        state.LoadShipped();
        return state;
    }

    /// <summary>
    /// Returns once the battle has begun. The fixed seed makes repeated games comparable; "demo=1"
    /// ends up in the configuration as "level=0 step=0.016666668 seed=3 demo=1".
    /// </summary>
    private static GameObject Start(string options)
    {
        GameObject launcher = Launch($"step={Step} seed=3 {options}");
        RunUntilBattle();
        return launcher;
    }

    /// <summary>
    /// Only creates the launcher and sets its configuration. No frame runs in here, so the caller
    /// can choose how long to run and what to wait for.
    /// </summary>
    private static GameObject Launch(string options)
    {
        var launcher = new GameObject("Launcher").AddComponent<EngineBridge>()!;
        launcher.game_config = $"level=0 {options}"; // else it would follow the machine
        return launcher.GameObject;
    }

    private static void RunUntilBattle() => ContentFolder.RunUntil(static () => GameObject.Find("Hud(Clone)") != null);

    /// <summary>The end of a game leaves the scene as it is.</summary>
    private static void End(GameObject launcher)
    {
        EngineObject.DestroyImmediate(launcher);
        Scene battle = SceneManager.ActiveScene;
        // Another scene has to be active before the battle's scene is unloaded. Unloading takes
        // frames, so the wait below keeps a half-removed battle from reaching the next test.
        SceneManager.SetActive(SceneManager.Create("after the battle"));
        SceneManager.UnloadAsync(battle);
        ContentFolder.RunUntil(() => !battle.IsLoaded);
    }

    /// <summary>
    /// Press and release are posted with no frame between them, so both arrive in the same frame.
    /// The frames that follow give the game time to react; 30 are half a second.
    /// </summary>
    private static void Click(Vector2 place, int frames = 30)
    {
        Engine.Input.Post(InputEvent.MouseMove(place, Vector2.Zero));
        Engine.Input.Post(InputEvent.MouseButton(0, true));
        Engine.Input.Post(InputEvent.MouseButton(0, false));
        RunFrames(frames);
    }

    private static void RunFrames(int count)
    {
        for (int frame = 0; frame < count; frame++)
            MainLoop.RunFrame(Step);
    }
}
