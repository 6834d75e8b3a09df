namespace Engine;

public enum WebResult
{
    InProgress = 0,
    Success = 1,

    /// <summary>No whole and sound answer came: no connection, no such host, a time-out, a cut or damaged body.</summary>
    ConnectionError = 2,

    /// <summary>The server answered with a status that is no success.</summary>
    ProtocolError = 3,
}

/// <summary>The run of a web request. It completes in a later frame, and not at all when the game ends first.</summary>
public sealed class WebRequestOperation : AsyncOperation
{
    internal WebRequestOperation(WebRequest request) => Request = request;

    public WebRequest Request { get; }

    public override float Progress => IsDone ? 1 : Math.Min(Request.DownloadProgress, 0.99f);

    internal void End() => Complete();
}

/// <summary>One HTTP request, sent once. It is used on the main thread; the transfer runs on others.</summary>
public sealed class WebRequest : IDisposable
{
    /// <summary>A server that sends nothing for so long has gone, whatever the time-out.</summary>
    internal static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);

    private static readonly Lazy<HttpClient> Client = new(static () => new HttpClient { Timeout = System.Threading.Timeout.InfiniteTimeSpan });

    private readonly HttpMethod _method;
    private readonly ResponseBody? _body;
    private readonly CancellationTokenSource _abort = new();
    private bool _isSent;
    private long _expectedBytes;
    private long _receivedBytes;

    internal WebRequest(HttpMethod method, string url, ResponseBody? body) => (_method, Url, _body) = (method, url, body);

    public string Url { get; }

    /// <summary>For the whole request, from its sending on. Zero: none.</summary>
    public TimeSpan Timeout { get; init; }

    public WebResult Result { get; private set; }

    /// <summary>Null unless the request has failed.</summary>
    public string? Error { get; private set; }

    public ulong DownloadedBytes => (ulong)Volatile.Read(ref _receivedBytes);

    /// <summary>0 to 1. It stays 0 until the end when the server does not tell the size.</summary>
    public float DownloadProgress
    {
        get
        {
            if (Result == WebResult.Success)
                return 1;
            long expected = Volatile.Read(ref _expectedBytes);
            return expected > 0 ? (float)((double)DownloadedBytes / expected) : 0;
        }
    }

    /// <summary>The body of a GET that has succeeded, read as UTF-8; else empty.</summary>
    public string Text => Result == WebResult.Success && _body is BodyInMemory memory ? memory.Text : "";

    public static WebRequest Get(string url) => new(HttpMethod.Get, url, new BodyInMemory());

    public static WebRequest Head(string url, TimeSpan timeout) => new(HttpMethod.Head, url, null) { Timeout = timeout };

    /// <summary>A wrong address raises nothing here: it fails the request like any other connection that cannot be made.</summary>
    public WebRequestOperation Send()
    {
        if (_isSent)
            throw new InvalidOperationException("A web request can be sent only once.");
        _isSent = true;

        var operation = new WebRequestOperation(this);
        CancellationToken gameEnd = GameEnd.Token;
        var deadline = new CancellationTokenSource(Timeout > TimeSpan.Zero ? Timeout : System.Threading.Timeout.InfiniteTimeSpan, SteadyClock.Provider);
        var silence = new CancellationTokenSource(LongestSilence, SteadyClock.Provider);
        Task.Run(async () =>
        {
            (WebResult Result, string? Error) outcome;
            using (deadline)
            using (silence)
            using (var stop = CancellationTokenSource.CreateLinkedTokenSource(gameEnd, _abort.Token, deadline.Token, silence.Token))
                outcome = await Run(silence, stop.Token);
            MainThreadQueue.Post(() =>
            {
                if (gameEnd.IsCancellationRequested)
                    return;
                (Result, Error) = outcome;
                operation.End();
            });
        });
        return operation;
    }

    /// <summary>Breaks off a request that still runs; it then ends with a connection error.</summary>
    public void Dispose() => _abort.Cancel();

    private async Task<(WebResult, string?)> Run(CancellationTokenSource silence, CancellationToken stop)
    {
        try
        {
            using ResponseBody? body = _body;
            using var message = new HttpRequestMessage(_method, new Uri(Url, UriKind.Absolute));
            using HttpResponseMessage response = await Client.Value.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop);
            if (!response.IsSuccessStatusCode)
                return (WebResult.ProtocolError, $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}");
            if (body is not null)
                await Receive(response.Content, body, silence, stop);
            return (WebResult.Success, null);
        }
        catch (Exception) when (stop.IsCancellationRequested)
        {
            return (WebResult.ConnectionError, _abort.IsCancellationRequested ? "The request was broken off." : "The request has timed out.");
        }
        catch (Exception error)
        {
            return (WebResult.ConnectionError, error.Message);
        }
    }

    private async Task Receive(HttpContent content, ResponseBody body, CancellationTokenSource silence, CancellationToken stop)
    {
        Volatile.Write(ref _expectedBytes, content.Headers.ContentLength ?? 0);
        await using Stream stream = await content.ReadAsStreamAsync(stop);
        byte[] buffer = new byte[64 << 10];
        while (await stream.ReadAsync(buffer, stop) is > 0 and int count)
        {
            if (Math.Max(_expectedBytes, _receivedBytes + count) > body.LargestSize)
                throw new InvalidDataException($"The answer is larger than {body.LargestSize >> 20} MB.");
            body.Write(buffer.AsSpan(0, count));
            silence.CancelAfter(LongestSilence);
            Interlocked.Add(ref _receivedBytes, count);
        }
        silence.CancelAfter(System.Threading.Timeout.InfiniteTimeSpan);
        body.Finish();
    }
}
