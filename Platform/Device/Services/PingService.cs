using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>
/// Measures how long a TCP connection to each server's "pingAddr" (host:port) takes. The events come as the servers
/// answer, with the milliseconds in "time", or with -1 and a failure.
/// </summary>
internal sealed class PingService
{
    private const string ResultEvent = "requestPingResult";
    private const int NetworkError = -133001;
    private const int InvalidArguments = -130001;
    private const int AtOnce = 16;
    private const double DefaultSeconds = 3;
    private const double LongestSeconds = 60;

    private readonly LocalDevice _device;
    private CancellationTokenSource? _running;

    internal PingService(LocalDevice device)
    {
        _device = device;
        device.DeclareEvent(ResultEvent);
        device.Accept("requestPing", Start);
        device.Accept("requestPingWithTimeout", Start);
    }

    /// <summary>A newer list has taken over the listener: what is left of the older one would pass for its results.</summary>
    internal void Cancel() => _running?.Cancel();

    private static async Task<JsonValue> Measure(JsonValue server, TimeSpan timeout, CancellationToken replaced)
    {
        server["time"] = -1;
        if (!Uri.TryCreate("tcp://" + server.Text("pingAddr"), UriKind.Absolute, out Uri? address) || address.Port <= 0)
            return Outcome.Failure(InvalidArguments, "the ping address is not host:port");

        using var patience = CancellationTokenSource.CreateLinkedTokenSource(replaced);
        patience.CancelAfter(timeout);
        try
        {
            IPAddress[] hosts = await Dns.GetHostAddressesAsync(address.DnsSafeHost, patience.Token); // not part of the way there
            using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            long begun = Stopwatch.GetTimestamp();
            await socket.ConnectAsync(hosts, address.Port, patience.Token);
            server["time"] = (int)Math.Ceiling(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
            return Outcome.Success();
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or ArgumentException)
        {
            return Outcome.Failure(NetworkError, error is OperationCanceledException ? "no answer in time" : error.Message);
        }
    }

    private void Start(JsonValue? parameters)
    {
        Cancel();
        CancellationToken replaced = (_running = new CancellationTokenSource()).Token;
        JsonValue[] servers = JsonValue.Parse(parameters.Text("servers")) is { Kind: JsonKind.Array } list
            ? [.. list.Items.OfType<JsonValue>().Where(static server => server.Kind == JsonKind.Object)]
            : [];
        if (servers.Length == 0)
        {
            Tell(static () => Outcome.Success().With("finish", true), replaced);
            return;
        }

        double seconds = parameters.Number("timeout") is { } given and > 0 ? Math.Min(given, LongestSeconds) : DefaultSeconds;
        var options = new ParallelOptions { MaxDegreeOfParallelism = AtOnce, CancellationToken = replaced };
        int left = servers.Length;
        _ = Parallel.ForEachAsync(servers, options, async (server, _) =>
        {
            JsonValue outcome = await Measure(server, TimeSpan.FromSeconds(seconds), replaced);
            Tell(() => outcome.With("server", server).With("finish", --left == 0), replaced);
        });
    }

    /// <summary>The event is made on the main thread, where the order of the events is settled.</summary>
    private void Tell(Func<JsonValue> makeEvent, CancellationToken replaced) => MainThreadQueue.Post(() =>
    {
        if (!replaced.IsCancellationRequested)
            _device.DeliverEvent(ResultEvent, makeEvent());
    });
}
