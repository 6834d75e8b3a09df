/*
 * Checks that a scratch buffer grows to fit a request, hands out the same array again with the
 * last use cleared, and is separate for each thread.
 */
using Tulk;
using Xunit;

namespace Tests.Store;

public sealed class ScratchBufferTests
{
    [Fact]
    public void A_request_hands_out_nothing_of_the_last_use()
    {
        Assert.Equal(4, new UnmanagedBuffer<string>(2).Request(0).Length);
        var buffer = new UnmanagedBuffer<string>(16);
        string[] first = buffer.Request(17);
        Assert.Equal(32, first.Length);
        Array.Fill(first, "x");
        string[] second = buffer.Request(5);
        Assert.Same(first, second);
        // The clearing covers the 17 slots of the last request, not the 5 of this one; the 15
        // behind them keep their text.
        Assert.All(second[..17], Assert.Null);
        Assert.All(second[17..], item => Assert.Equal("x", item));
    }

    [Fact]
    public void Each_thread_has_its_own_scratch()
    {
        UnmanagedBuffer<Engine.RaycastHit>? other = null;
        var thread = new Thread(() => other = SharedBuffer.raycast_hit);
        thread.Start();
        thread.Join();
        Assert.NotNull(other);
        Assert.NotSame(SharedBuffer.raycast_hit, other);
    }
}
