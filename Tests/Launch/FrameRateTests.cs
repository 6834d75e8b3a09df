/*
 * Runs an FPSShower on a clock moved by hand and reads the text it shows after a known number of
 * frames and seconds.
 */
using Engine;
using Tulk;
using Xunit;

namespace Tests.Launch;

public class FrameRateTests
{
    [Theory]
    [InlineData(30, 0.5, "FPS: 1234")] // not more than half a second: not yet
    [InlineData(30, 0.6, "FPS: 50")]
    [InlineData(127, 1, "FPS: 127")]
    [InlineData(159, 1.25, "FPS: 128")] // 127.2
    [InlineData(1, 2, "FPS: 1")]
    public void The_label_shows_the_average_rounded_up(int frames, double seconds, string expected)
    {
        using var time = new ManualTime();
        var shower = new GameObject("shower", typeof(FPSShower));
        MainLoop.RunFrame(0);
        WaitForLabel();

        // One frame fewer than asked, because the frame after the clock moves counts too: 30
        // frames in 0.6 seconds give 50.
        for (int i = 1; i < frames; i++)
            MainLoop.RunFrame(0);
        time.Advance(seconds);
        MainLoop.RunFrame(0);
        Assert.Equal(expected, GameObject.Find("FpsShowerUI/Text")!.GetComponent<Engine.UI.Text>()!.Content);

        EngineObject.DestroyImmediate(shower);
        Assert.Null(GameObject.Find("FpsShowerUI"));
    }

    /// <summary>The font comes from another thread.</summary>
    private static void WaitForLabel()
    {
        // The manual clock stands still meanwhile, so however long the font takes, no seconds are
        // added to the measurement.
        for (int turn = 0; GameObject.Find("FpsShowerUI") == null; turn++)
        {
            Assert.True(turn < 30_000, "The label has not appeared.");
            Thread.Sleep(1);
            MainLoop.RunFrame(0);
        }
    }
}
