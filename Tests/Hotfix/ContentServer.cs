/*
 * Plays the content server over a bare TCP listener, which leaves the tests free to cut, damage or
 * hold back an answer. Tests fill _files through Offer and the helpers built on it; Accept starts
 * an Answer for each connection, which looks up the path and records the request for Count. Both
 * collections are concurrent, as tests use them while answers run on other threads. GoOn and
 * Dispose let stalled answers finish.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Tests.Hotfix;

public enum Delivery
{
    Whole,
    /// <summary>
    /// Half, and then the connection closes.
    /// </summary>
    Cut,
    /// <summary>
    /// The full length, but with zeros for the second half.
    /// </summary>
    Damaged,

    /// <summary>Half, and the rest after <see cref="ContentServer.GoOn"/>.</summary>
    Stalled,
    Missing,
}

/// <summary>An HTTP server on a free port of this machine that can spoil its answers. Its root answers with a success.</summary>
internal sealed class ContentServer : IDisposable
{
    internal const string ListPath = "/Dev/Android/update_prev_in_server.list";

    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentDictionary<string, (byte[] Body, Delivery How)> _files = new() { ["/"] = ([], Delivery.Whole) };
    private readonly ConcurrentQueue<string> _requests = [];
    /// <summary>
    /// Completes once and for good: after the first GoOn no answer stalls any more. Its
    /// continuations run asynchronously, so that answers do not go on inside the call of GoOn.
    /// </summary>
    private readonly TaskCompletionSource _goOn = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal ContentServer()
    {
        // Port 0 lets the system choose a port, which is known after Start, so Url has to be built
        // after it.
        _listener.Start();
        Url = $"http://{_listener.LocalEndpoint}";
        _ = Task.Run(Accept);
    }

    /// <summary>Without a slash at its end.</summary>
    internal string Url { get; }

    internal static byte[] Zip(params (string Name, string Text)[] files) => Zip(CompressionLevel.Optimal, files);

    internal static byte[] Zip(CompressionLevel level, params (string Name, string Text)[] files)
    {
        var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so the bytes are taken after this
        // block.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            foreach ((string name, string text) in files)
            {
                using Stream entry = zip.CreateEntry(name, level).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        }
        return bytes.ToArray();
    }

    /// <summary>A bundle with one text.</summary>
    internal static byte[] ZipOfText(string key, string text) => Zip(("catalogue.txt", $"{key} Texts/text.txt"), ("Texts/text.txt", text));

    /// <summary>How often a request such as "GET /path" has come, or one that ends so.</summary>
    internal int Count(string request) => _requests.Count(line => line.EndsWith(request, StringComparison.Ordinal));

    internal void Offer(string path, byte[] body, Delivery how = Delivery.Whole) => _files[path] = (body, how);

    internal Bundle OfferBundle(string name, byte[] zip, Delivery how = Delivery.Whole)
    {
        // The path comes from the hash, so offering the same zip again replaces its earlier
        // answer.
        string hash = Convert.ToHexStringLower(MD5.HashData(zip));
        string path = $"/Android/contentupdate_{hash}.bundle";
        Offer(path, zip, how);
        return new Bundle(name, hash, Url + path);
    }

    /// <summary>
    /// A bundle's line reads like "ServerData/Android/contentupdate_0123.bundle;note". The bundles
    /// have to be of this server, as the length of its Url is cut from theirs.
    /// </summary>
    internal void OfferList(string baseVersion, params Bundle[] bundles) => Offer(ListPath, Encoding.UTF8.GetBytes(
        $"version;7.1\nbase_version;{baseVersion}\n" + string.Concat(bundles.Select(b => $"ServerData{b.Url[Url.Length..]};{b.Name}\n"))));

    internal void GoOn() => _goOn.TrySetResult();

    public void Dispose()
    {
        _listener.Dispose();
        GoOn();
    }

    private async Task Accept()
    {
        while (true)
            _ = Answer(await _listener.AcceptTcpClientAsync());
    }

    private async Task Answer(TcpClient client)
    {
        using (client)
        {
            NetworkStream stream = client.GetStream();
            var reader = new StreamReader(stream);
            string[] request = (await reader.ReadLineAsync())!.Split(' ');
            while (await reader.ReadLineAsync() is { Length: > 0 })
            {
            }

            (byte[] body, Delivery how) = _files.GetValueOrDefault(request[1], ([], Delivery.Missing));
            // Comes after the lookup: once Count sees a request, a new Offer no longer changes its
            // answer.
            _requests.Enqueue($"{request[0]} {request[1]}");
            // An empty body has no half to hold back, and the header alone would complete the
            // answer, so the header waits too.
            if (how == Delivery.Stalled && body.Length == 0)
                await _goOn.Task;
            string status = how == Delivery.Missing ? "404 Not Found" : "200 OK";
            // Gives the whole length even for a body that will be cut, so the client can tell that
            // some is missing.
            await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"));
            await stream.WriteAsync(body.AsMemory(0, body.Length / 2));
            if (how == Delivery.Stalled)
                await _goOn.Task;
            if (how != Delivery.Cut)
                await stream.WriteAsync(how == Delivery.Damaged ? new byte[body.Length - body.Length / 2] : body.AsMemory(body.Length / 2));
        }
    }
}
