/*
 * Steps the main loop in frames of fixed length, so that walks are measured in simulated seconds.
 */
using Engine;
using Xunit;

namespace Tests.Paths;

/// <summary>Runs frames while agents walk.</summary>
internal static class Clock
{
    internal static void Run(int framesPerSecond, float seconds)
    {
        for (int frame = 0; frame < seconds * framesPerSecond; frame++)
            MainLoop.RunFrame(1f / framesPerSecond);
    }

    /// <summary>Answers the seconds that it took.</summary>
    internal static float Run(int framesPerSecond, Func<bool> until)
    {
        int frames = 0;
        // The condition is asked before a frame runs, so one that holds from the start costs no
        // frame and answers 0.
        for (; !until(); frames++)
        {
            Assert.True(frames < 60 * framesPerSecond, "not after a minute");
            MainLoop.RunFrame(1f / framesPerSecond);
        }
        return (float)frames / framesPerSecond;
    }
}
