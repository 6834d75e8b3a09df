/*
 * Checks how settings become a viewport size and how DynamicResolutionScaler derives its factor
 * from frame times. The first test passes each row through CustomDynamicResolutionHandler; the
 * others use the scaler alone, with an invented clock or a changed target frame rate, and nothing
 * is drawn. The scaler is fed times until GetFrameStats reports a full window, and only then is
 * Adapt called.
 */
using Drovan.Rendering;
using Engine;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class DynamicResolutionTests
{
    private readonly CustomDynamicResolutionHandler _handler = new();

    [Theory]
    [InlineData(true, false, true, 100, 100, 100, 1001, 1001)]
    [InlineData(true, true, true, 100, 100, 75, 1001, 751)] // 750.75 is rounded up
    [InlineData(true, true, true, 100, 100, 150, 1001, 1001)]
    [InlineData(true, true, true, 100, 100, 2, 1000, 100)] // never below a tenth
    [InlineData(true, true, false, 100, 100, 50, 1000, 1000)] // an overlay camera
    [InlineData(false, true, true, 100, 100, 50, 1000, 1000)]
    [InlineData(true, false, true, 60, 80, 100, 1000, 800)] // without a scaler the upper end holds
    [InlineData(true, false, true, 90, 80, 100, 1000, 900)] // the lower end wins
    public void Settings_give_a_viewport(
        bool enabled, bool forced, bool isBase, float minimum, float maximum, float forcedPercentage, int width, int expected)
    {
        var settings = new DynamicResolutionSettings
        {
            enabled = enabled,
            forceResolution = forced,
            minPercentage = minimum,
            maxPercentage = maximum,
            forcedPercentage = forcedPercentage,
        };
        // A forced share ignores the minimum, as 75 with a minimum of 100 gives 751, but it is
        // held to the full width, as 150 gives 1001.
        _handler.Update(settings, new Vector2Int(width, 10), isBase);
        Assert.Equal(expected, _handler.GetCurrentViewportSize().X);
        _handler.ChangeUpscaleStatus(isBeforeUpscale: false);
        Assert.Equal((width, 1f), (_handler.GetCurrentViewportSize().X, _handler.GetCurrentScale()));
    }

    [Fact]
    public void The_scaler_lowers_the_share_when_frames_take_too_long_and_raises_it_with_room()
    {
        var scaler = new DynamicResolutionScaler();
        double now = 0;
        float Run(double frameSeconds, int windows)
        {
            for (int i = 0; i < windows; i++)
            {
                // Time moves on before each question, and now lives outside this function, so the
                // clock runs on from one call of Run to the next.
                do
                    now += frameSeconds;
                while (!scaler.GetFrameStats(now));
                scaler.Adapt();
            }
            return scaler.CurrentScaleFactor;
        }

        Assert.Equal(1, Run(0.030, 3)); // a few slow moments do not count
        // Five slow windows in all: the first three left the factor at 1, and these two must bring
        // it to a half or less.
        float lowered = Run(0.030, 2);
        Assert.InRange(lowered, 0, 0.5f);
        Assert.InRange(Run(0.005, 20), lowered + 0.05f, 1);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(5)]
    public void A_target_rate_of_next_to_nothing_gives_a_number(int rate)
    {
        int before = App.TargetFrameRate;
        App.TargetFrameRate = rate;
        float scale = DynamicResolutionScaler.GetDynamicResScale(new DynamicResolutionScaler());
        App.TargetFrameRate = before;
        // This refuses NaN too, which compares as less than 0.
        Assert.InRange(scale, 0, 1);
    }
}
