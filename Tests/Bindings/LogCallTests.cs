/*
 * Sends script log calls at levels 0 to 3 and checks that the first three arrive and the last adds
 * no line.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class LogCallTests : ScriptTest
{
    [Fact]
    public void The_script_logs_at_its_level_without_the_hosts_stack()
    {
        EngineLog.Clear();
        Log.SetStackTrace(LogLevel.Warning, true);
        try
        {
            for (byte level = 0; level < 4; level++)
                Call.To(MethodSigCS.Log).With(level).With($"line {level}").Send();
            Assert.Equal([(LogLevel.Information, "line 0"), (LogLevel.Warning, "line 1"), (LogLevel.Error, "line 2")], EngineLog.Lines);
            Assert.True(Log.GetStackTrace(LogLevel.Warning));
        }
        finally
        {
            // The stack setting and the log lines are static, so they are put back even when a
            // check fails.
            Log.SetStackTrace(LogLevel.Warning, false);
            EngineLog.Clear();
        }
    }
}
