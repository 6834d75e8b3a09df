using Engine;
using Tulk;
using Xunit;

namespace Tests.Bridge;

public sealed class GameLibraryTests
{
    // The library cannot be unloaded, so the second game must not see anything of the first.
    [Fact]
    public void Each_set_up_starts_a_new_game()
    {
        using var log = new LogCapture();
        for (int game = 1; game <= 2; game++)
        {
            Assert.True(ManagedInvokeBridge.Setup());
            for (int tick = 0; tick < game; tick++)
                InvokerForScript.OnEngineTick();

            ManagedInvokeBridge.Release(skip_script_release: false);
            Assert.Empty(log.Errors);
            Assert.Equal($"Game ended after {game} ticks.", log.Lines[^1].Message);
        }

        Assert.Contains(log.Lines, line => line.Message.Contains($"GameId = {EngineConfig.game_id}") && line.Message.Contains("LogicTicksPerSecond = 30"));
    }

    [Fact]
    public void A_script_library_can_be_written_in_C()
    {
        using var log = new LogCapture();
        string libraries = App.NativeLibraryPath;
        App.NativeLibraryPath = Path.Combine(AppContext.BaseDirectory, "scripts", "spinner");
        try
        {
            Assert.True(ManagedInvokeBridge.Setup());
            InvokerForScript.OnEngineTick();
            InvokerForScript.OnEngineTick();
            Assert.Empty(log.Errors);
            Assert.Equal("The spinner is at 3.0.", log.Lines[^1].Message);
        }
        finally
        {
            ManagedInvokeBridge.Release(skip_script_release: false);
            App.NativeLibraryPath = libraries;
            EngineObject.DestroyImmediate(GameObject.Find("spinner"));
        }
    }
}
