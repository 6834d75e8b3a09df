/*
 * Holds the numbers and the byte format that the system shares with compiled script libraries. The
 * ids of three enums are compared with fixed counts and samples, the set of calls that the engine
 * serves with its size and ends, and the variable-length integers with exact bytes.
 */
using Tulk;
using Xunit;

namespace Tests.Bridge;

public sealed class ProtocolTests
{
    // One renumbered id breaks every script library that was built before, so each list is held by its ends, its size
    // and a few ids from its middle.
    [Theory]
    [InlineData(typeof(MethodSigCS), 2563, "Log 0, ObjectFreeWrapper 32, Transform_SetParent 517, PhysicsScene_IsValid 1954, StringPool_Add 2515, SDK_Bridge 2534, SVC_Bridge 2555, VideoPlayer_GetVideoClip 2562")]
    [InlineData(typeof(MethodSigScript), 67, "ApplicationStart 0, GOAlloc 9, AssetTextAlloc 41, ComAlloc 52, AudioRecorderSendComplete 66")]
    [InlineData(typeof(MethodSigBridge), 57, "TCPSocket_Create 0, OnEngineTick 11, NetProfilerServer_PushPacket 56")]
    public void Ids_run_without_gaps_and_keep_their_numbers(Type ids, int count, string samples)
    {
        // The values come back sorted and with duplicates, so a gap or a doubled number shifts the
        // list and fails.
        int[] expected = [.. Enumerable.Range(0, count), count, count]; // Count and Unknow
        Assert.Equal(expected, (int[])Enum.GetValuesAsUnderlyingType(ids));
        Assert.All(samples.Split(", "), sample => Assert.Equal(int.Parse(sample.Split(' ')[1]), (int)Enum.Parse(ids, sample.Split(' ')[0])));
    }

    [Fact]
    public void The_engine_serves_547_calls_of_its_own()
    {
        // Runs from -1 to Count, one past each end, to show that ids outside the list are not
        // claimed.
        int[] served = [.. Enumerable.Range(-1, (int)MethodSigCS.Count + 2).Where(CallRoutes.IsServedByEngine)];
        Assert.Equal(547, served.Length);
        Assert.Equal((82, 2465), (served[0], served[^1]));
    }

    /// <summary>
    /// The sign moves to the lowest bit, so 150 becomes 300 and -1 becomes 1. Seven bits go into
    /// each byte, lowest first, with the top bit set while more follow: 300 is 2 * 128 + 44, hence
    /// AC 02.
    /// </summary>
    [Theory]
    [InlineData("00", 0, 1)]
    [InlineData("01", -1, 1)]
    [InlineData("AC02", 150, 2)]
    [InlineData("FFFFFFFF0F", int.MinValue, 5)]
    [InlineData("FFFFFFFFFFFFFFFFFF01", long.MinValue, 10)]
    public void Integers_survive_the_round_trip(string hex, long value, int size)
    {
        Span<byte> code = stackalloc byte[DynamicInteger.MaxBytes];
        Assert.Equal(size, DynamicInteger.Encode(value, code));
        Assert.Equal(hex, Convert.ToHexString(code[..size]));
        Assert.True(DynamicInteger.TryDecode(code, out long back, out int used));
        Assert.Equal((value, size), (back, used));
    }

    /// <summary>
    /// Nine bytes hold 63 bits, so the tenth may add only one, and an eleventh is too many.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("80")] // cut off
    [InlineData("FFFFFFFFFFFFFFFFFF02")] // more than 64 bits
    [InlineData("8080808080808080808000")]
    public void A_broken_integer_uses_nothing(string hex)
    {
        Assert.False(DynamicInteger.TryDecode(Convert.FromHexString(hex), out long value, out int used));
        Assert.Equal((0, 0), (value, used));
    }
}
