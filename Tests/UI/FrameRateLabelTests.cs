/*
 * Steps a launcher with FPSShower through frames under a hand-advanced clock and reads the label
 * that it puts up. The shown rate changes once more than half a second has gathered, and a
 * fraction is rounded up, so 636 frames in 5 s (127.2) show 128.
 */
using Engine;
using Engine.UI;
using Tulk;
using Xunit;

namespace Tests.UI;

public sealed class FrameRateLabelTests
{
    [Fact]
    public void Shows_the_rate_of_the_last_half_second()
    {
        using var time = new ManualTime();
        GameObject launcher = new("launcher", typeof(FPSShower));
        while (GameObject.Find("FpsShowerUI") == null)
            MainLoop.RunFrame(0.001f);
        var label = GameObject.Find("FpsShowerUI/Text")!.GetComponent<Engine.UI.Text>()!;
        Assert.Equal("FPS: 1234", label.Content);

        Assert.Equal("FPS: 1234", Run(30, 0.5)); // not over yet
        Assert.Equal("FPS: 61", Run(1, 0.01)); // 31 frames in 510 ms
        Assert.Equal("FPS: 127", Run(127, 1));
        Assert.Equal("FPS: 128", Run(636, 5)); // 127.2
        Assert.Equal("FPS: 2000", Run(2000, 1));

        EngineObject.DestroyImmediate(launcher);
        Assert.True(label == null);

        string Run(int frames, double seconds)
        {
            // All frames but the last pass without any clock time, and the last one takes the
            // whole span.
            for (int i = 1; i < frames; i++)
                MainLoop.RunFrame(0.001f);
            time.Advance(seconds);
            MainLoop.RunFrame(0.001f);
            return label.Content;
        }
    }
}
