using Engine;
using Engine.Rendering;
using Tests.Assets;
using Tests.Rendering;
using Tests.RenderPipeline;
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

        // The library cannot be unloaded: the second game must not see anything of the first.
        for (int game = 0; game < 2; game++)
        {
            var launcher = new GameObject("Launcher").AddComponent<EngineBridge>()!;
            launcher.game_config = $"step={Step} seed=3 demo=1";
            ContentFolder.RunUntil(static () => GameObject.Find("Hud(Clone)") != null);
            for (int frame = 0; frame < 300; frame++)
                MainLoop.RunFrame(Step);
            GameObject.Find("FpsShowerUI")!.SetActive(false); // tells the machine's speed
            RenderPipelineHost.RenderFrame();
            PictureComparison.AssertLike(BackBuffer.Texture, "battle");
            EngineObject.DestroyImmediate(launcher.GameObject);

            // The end of a game leaves the scene as it is.
            Scene battle = SceneManager.ActiveScene;
            SceneManager.SetActive(SceneManager.Create($"after battle {game}"));
            SceneManager.UnloadAsync(battle);
            ContentFolder.RunUntil(() => !battle.IsLoaded);
        }
        Assert.Empty(log.Errors);
    });
}
