using Engine;
using Tulk;
using Xunit;

namespace Tests.Bridge;

public sealed class GameLibraryTests
{
    [Fact]
    public void The_game_gets_its_settings_and_hears_of_its_end()
    {
        using var log = new LogCapture();
        EngineConfig.game_config = "step=0.5 seed=7";
        Assert.True(ManagedInvokeBridge.Setup());
        ManagedInvokeBridge.Release(skip_script_release: false);
        EngineConfig.game_config = null;
        Assert.Empty(log.Errors);
        Assert.Contains(log.Lines, static line => line.Message.StartsWith("Game started:", StringComparison.Ordinal) && line.Message.Contains("Step = 0.5, Seed = 7"));
        Assert.Equal("Game ended after 0 ticks.", log.Lines[^1].Message);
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
