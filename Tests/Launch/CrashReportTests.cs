/*
 * Starts crash reporting twice, first with an empty address and then with one that points at an
 * HTTP listener on this machine, and waits for a captured exception to arrive there. The address
 * is a static setting, so it is saved first and put back at the end.
 */
using System.Net;
using System.Net.Sockets;
using Sentry;
using Tulk;
using Xunit;

namespace Tests.Launch;

public class CrashReportTests
{
    [Fact]
    public async Task Reports_go_to_the_address_of_the_build_and_nowhere_without_one()
    {
        using var log = new LogCapture();
        string address = SentrySetup.Address;
        SentrySetup.Address = "";
        SentrySetup.InitializeSentryAtRuntime();
        Assert.False(SentrySdk.IsEnabled);

        using var service = new HttpListener();
        int port = FreePort();
        service.Prefixes.Add($"http://127.0.0.1:{port}/");
        service.Start();
        // The last part, 2, is the project, which the client puts into the request path as
        // /api/2/envelope/.
        SentrySetup.Address = $"http://0123456789abcdef0123456789abcdef@127.0.0.1:{port}/2";
        SentrySetup.InitializeSentryAtRuntime();
        SentrySdk.CaptureException(new InvalidOperationException("the game has crashed"));

        HttpListenerContext request = await service.GetContextAsync().WaitAsync(TimeSpan.FromSeconds(30));
        Assert.Equal("/api/2/envelope/", request.Request.Url!.AbsolutePath);
        request.Response.Close();
        SentrySdk.Close();
        SentrySetup.Address = address;
        Assert.Equal(["[Sentry] SDK initialized"], log.Lines.Select(l => l.Message));
    }

    private static int FreePort()
    {
        // Port 0 lets the system choose a free one.
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
