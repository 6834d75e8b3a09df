/*
 * Sends web requests to a ContentServer of the test's own and checks how they end. Both tests
 * offer a body under /text, send a request, then run frames with RunUntil until a condition holds.
 * Time is a ManualTime, so a wait comes due only when a test advances it.
 */
using Engine;
using Xunit;
using static Tests.Assets.ContentFolder;

namespace Tests.Hotfix;

public sealed class WebRequestTests : IDisposable
{
    private readonly ContentServer _server = new();
    private readonly ManualTime _time = new();

    public void Dispose()
    {
        _time.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData("/text", Delivery.Whole, WebResult.Success, "größer")]
    [InlineData("/text", Delivery.Cut, WebResult.ConnectionError, "")]
    [InlineData("/text", Delivery.Missing, WebResult.ProtocolError, "")]
    [InlineData("file:///etc/passwd", Delivery.Whole, WebResult.ConnectionError, "")]
    [InlineData("", Delivery.Whole, WebResult.ConnectionError, "")]
    public void Ends_in_a_later_frame_on_the_main_thread(string address, Delivery how, WebResult result, string text)
    {
        _server.Offer("/text", "größer"u8.ToArray(), how);
        using WebRequest request = WebRequest.Get(address.StartsWith('/') ? _server.Url + address : address);
        // Stays 0 until Completed has run, so it is both the signal to stop running frames and the
        // proof of which thread the callback ran on.
        int thread = 0;
        request.Send().Completed += _ => thread = Environment.CurrentManagedThreadId;
        // Even the empty address and the file address must fail later, not inside Send.
        Assert.Equal(WebResult.InProgress, request.Result);
        RunUntil(() => thread != 0);
        Assert.Equal((Environment.CurrentManagedThreadId, result, text), (thread, request.Result, request.Text));
        Assert.Equal(result == WebResult.Success, request.Error is null);
    }

    [Fact]
    public void Requests_and_waits_end_with_the_game()
    {
        _server.Offer("/text", new byte[100], Delivery.Stalled);
        using WebRequest request = WebRequest.Get(_server.Url + "/text");
        WebRequestOperation running = request.Send();
        bool hasWaited = false;
        Waits.After(TimeSpan.FromSeconds(1), () => hasWaited = true);
        // The stalled server gives half of the 100 bytes, hence a progress of 50 / 100 = 0.5.
        RunUntil(() => request.DownloadedBytes == 50);
        Assert.Equal(0.5f, request.DownloadProgress);

        // The wait of one second is now due, but no frame is run before quitting, so its callback
        // must not come. Quitting has to precede GoOn, or the request could still receive its
        // other half.
        _time.Advance(1);
        App.TellQuitting();
        _server.GoOn();
        WebRequestOperation later = WebRequest.Get(_server.Url + "/text").Send();
        RunUntil(() => later.IsDone);
        Assert.Equal((false, false, 50ul), (running.IsDone, hasWaited, request.DownloadedBytes));
    }
}
