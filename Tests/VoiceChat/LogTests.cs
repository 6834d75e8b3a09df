/*
 * Checks which log calls pass the level on their way to the engine's log and to a sink set by the
 * caller, and how an array of records is laid out in unmanaged memory. KelpRTCLog holds its level
 * and sink in static state, so the theory sets both and Dispose puts them back for the tests that
 * follow. LogCapture collects what reaches the engine.
 */
using System.Runtime.InteropServices;
using kelprtc;
using Xunit;

namespace Tests.VoiceChat;

public sealed class LogTests : IDisposable
{
    private readonly LogCapture _log = new();

    public void Dispose()
    {
        (KelpRTCLog.Level, KelpRTCLog.OutputDelegate) = (LogLevel.Info, null);
        _log.Dispose();
    }

    [Theory]
    [InlineData(LogLevel.Debug, "Id I{tag}i If Ww Ee Ex", "d {tag}i w e x")]
    [InlineData(LogLevel.Info, "I{tag}i If Ww Ee Ex", "{tag}i w e x")]
    [InlineData(LogLevel.Warning, "Ww Ee Ex", "w e x")]
    [InlineData(LogLevel.None, "", "")]
    public void The_level_decides_what_reaches_the_engine_and_the_sink(LogLevel level, string inEngine, string inSink)
    {
        List<object> sunk = [];
        (KelpRTCLog.Level, KelpRTCLog.OutputDelegate) = (level, sunk.Add);
        // The factory throws at a level other than Debug, so the test also fails if a filtered
        // message is still built.
        KelpRTCLog.LogDebug(() => level == LogLevel.Debug ? "d" : throw new InvalidOperationException());
        KelpRTCLog.LogInfo("i", "tag");
        KelpRTCLog.LogInfoFormat("{0}", 'f');
        KelpRTCLog.LogWarning("w");
        KelpRTCLog.LogError("e");
        KelpRTCLog.LogException(new IOException("x"));

        // Keeps only what follows the last colon, so that prefixes and an exception's type name
        // drop out.
        static string Bare(object line) => line.ToString()!.Split(':')[^1].Trim();
        Assert.Equal(inEngine, string.Join(' ', _log.Lines.Select(line => line.Level.ToString()[0] + Bare(line.Message))));
        Assert.Equal(inSink, string.Join(' ', sunk.Select(Bare)));
    }

    [Fact]
    public void An_array_of_records_is_written_one_after_the_other()
    {
        // Two records of two ints make 16 bytes in a row, and the caller has to free the block.
        nint block = RTCUtils.ArrayToIntPtr([new ReceiveRange { min = 1, max = 2 }, new ReceiveRange { min = 3, max = 4 }]);
        var written = new int[4];
        Marshal.Copy(block, written, 0, 4);
        Marshal.FreeHGlobal(block);
        Assert.Equal([1, 2, 3, 4], written);
        Assert.Equal("[KelpRTC]:success transform", Assert.Single(_log.Lines).Message);
    }
}
