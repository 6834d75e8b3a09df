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
            RunFrames(285);
            for (int frame = 0; frame < 15; frame++)
            {
                RenderPipelineHost.RenderFrame(); // soldiers move their limbs only while they are seen
                RunFrames(1);
            }
            GameObject.Find("FpsShowerUI")!.SetActive(false); // tells the machine's speed
            GameObject.Find("Spectators")!.SetActive(false); // they go by the time that other tests have let pass
            RenderPipelineHost.RenderFrame();
            End(launcher); // first: a game that goes on would fail all later tests
            PictureComparison.AssertLike(BackBuffer.Texture, "battle");
        }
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
        Click(pause);
        Quaternion paused = head.LocalRotation;
        RunFrames(10);
        Assert.Equal(paused, head.LocalRotation);
        Click(new Vector2(320, 98)); // Resume
        Assert.NotEqual(paused, head.LocalRotation);
        Assert.Equal(start, hero.Position);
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
        for (int frame = 0; frame < 12; frame++)
            MainLoop.RunFrame(0.25f);
        string clock = GameObject.Find("Hud(Clone)/Status/Time")!.GetComponent<Engine.UI.Text>()!.Content;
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
        ContentFolder.RunUntil(static () => GameObject.Find("StartScreen(Clone)/LogIn") is { ActiveInHierarchy: true });
        Assert.Equal(told, GameObject.Find("StartScreen(Clone)/State")!.GetComponent<Engine.UI.Text>()!.Content);

        services.Device.StopPlaying();
        Click(GameObject.Find("StartScreen(Clone)/LogIn")!.Transform.Position.AsVector2());
        RunUntilBattle();

        // A time-out of the first attempt and a login in mid-battle find no start screen any more.
        bridge.Time.Advance(62);
        Tamber.Account.Service.LoginWithUI(null);
        RunFrames(6);
        End(launcher);
        Assert.Single(bridge.Log.Lines, line => line.Message.Contains("Logged in;"));
        Assert.DoesNotContain(bridge.Log.Lines, line => line.Message.Contains("cannot be listed"));
        Assert.Empty(bridge.Log.Errors);
    });

    private static QualityState WithShippedLevels()
    {
        var state = new QualityState();
        state.LoadShipped();
        return state;
    }

    private static GameObject Start(string options)
    {
        GameObject launcher = Launch($"step={Step} seed=3 {options}");
        RunUntilBattle();
        return launcher;
    }

    private static GameObject Launch(string options)
    {
        var launcher = new GameObject("Launcher").AddComponent<EngineBridge>()!;
        launcher.game_config = options;
        return launcher.GameObject;
    }

    private static void RunUntilBattle() => ContentFolder.RunUntil(static () => GameObject.Find("Hud(Clone)") != null);

    /// <summary>The end of a game leaves the scene as it is.</summary>
    private static void End(GameObject launcher)
    {
        EngineObject.DestroyImmediate(launcher);
        Scene battle = SceneManager.ActiveScene;
        SceneManager.SetActive(SceneManager.Create("after the battle"));
        SceneManager.UnloadAsync(battle);
        ContentFolder.RunUntil(() => !battle.IsLoaded);
    }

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
