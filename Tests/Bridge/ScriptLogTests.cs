/*
 * Checks how a line that the script logs arrives in the engine's log. Numbers 0 to 2 map to
 * levels, and 3 yields no line.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bridge;

public sealed class ScriptLogTests : ScriptTest
{
    [Theory]
    [InlineData(0, LogLevel.Information)]
    [InlineData(1, LogLevel.Warning)]
    [InlineData(2, LogLevel.Error)]
    [InlineData(3, null)]
    public void A_line_of_the_script_keeps_its_level_and_carries_no_stack_of_the_host(byte number, LogLevel? level)
    {
        int before = EngineLog.Lines.Count;
        // With traces on for this level, a host's stack would show up in the text. The setting
        // must still be on after the call.
        Log.SetStackTrace(level ?? LogLevel.Error, true);
        Call.To(MethodSigCS.Log).With(number).With("from the script").Send();

        Assert.True(Log.GetStackTrace(level ?? LogLevel.Error));
        Log.SetStackTrace(level ?? LogLevel.Error, false);
        (LogLevel, string)[] expected = level is { } known ? [(known, "from the script")] : [];
        Assert.Equal(expected, EngineLog.Lines.Skip(before));
        TakeErrors();
    }
}
