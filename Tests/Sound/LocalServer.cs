/*
 * Serves a single HTTP exchange on the loopback address, so that a test can see what a client has
 * sent. The constructor starts listening and hands the blocking work to a thread; WaitForRequest
 * then gives the head lines and the body.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests.Sound;

/// <summary>Answers one HTTP request, on a port that the system picks.</summary>
internal sealed class LocalServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly Task<(string[], byte[])> _request;

    internal LocalServer(int status, byte[] answer)
    {
        // Must come first: only a started listener has a real port in place of the 0.
        _listener.Start();
        _request = Task.Factory.StartNew(() => Serve(status, answer), TaskCreationOptions.LongRunning);
    }

    internal ushort Port => (ushort)((IPEndPoint)_listener.LocalEndpoint).Port;

    internal (string[] Head, byte[] Body) WaitForRequest() => _request.Wait(TimeSpan.FromMinutes(1)) ? _request.Result : throw new TimeoutException();

    public void Dispose() => _listener.Dispose();

    private (string[], byte[]) Serve(int status, byte[] answer)
    {
        using TcpClient client = _listener.AcceptTcpClient();
        NetworkStream stream = client.GetStream();
        string text = "";
        // Reads byte by byte up to the blank line, so nothing of the body is swallowed.
        while (!text.EndsWith("\r\n\r\n", StringComparison.Ordinal) && stream.ReadByte() is >= 0 and var next)
            text += (char)next;
        string[] head = text.TrimEnd().Split("\r\n");
        // Without a Content-Length line the sum is 0 and no body is awaited.
        var body = new byte[head.Where(static line => line.StartsWith("Content-Length: ")).Sum(static line => int.Parse(line.Split(' ')[1]))];
        stream.ReadExactly(body);
        stream.Write([.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status} X\r\nContent-Length: {answer.Length}\r\nConnection: close\r\n\r\n"), .. answer]);
        return (head, body);
    }
}
