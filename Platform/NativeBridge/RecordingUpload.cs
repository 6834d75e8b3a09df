using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;
using SoundEngine;

namespace NativeBridge;

/// <summary>
/// Sends a voice message as a WAV file by HTTP POST, on a thread of its own. It writes the one request that it needs by
/// hand: a general client would make this library several times larger, and slower to build.
/// </summary>
internal sealed class RecordingUpload(string token, string host, ushort port, string path, byte[] body)
{
    private const uint SampleRate = 48000;
    private const int PatienceMilliseconds = 30000;

    /// <summary>1 when the samples have been copied and are on their way.</summary>
    [UnmanagedCallersOnly(EntryPoint = "AudioRecorder_SendAsync")]
    private static unsafe int Start(byte* tokenText, float* samples, int count, byte* hostText, byte* pathText, ushort port)
    {
        if (samples == null || count <= 0)
            return 0;
        string token = Decode(tokenText), host = Decode(hostText), path = Decode(pathText);
        try
        {
            // A line break in any of them would let it write headers of its own.
            if (host.Length == 0 || port == 0 || $"{token}{host}{path}".AsSpan().ContainsAnyExceptInRange('!', '~'))
                throw new ArgumentException("host and port are needed, and token, host and path must be ASCII without blanks.");
            var file = new MemoryStream();
            using (var writer = new WaveWriter(file, 1, SampleRate))
                writer.Write(new ReadOnlySpan<float>(samples, count));
            var upload = new RecordingUpload(token, host, port, path.StartsWith('/') ? path : "/" + path, file.ToArray());
            new Thread(upload.Run) { IsBackground = true }.Start();
            return 1;
        }
        catch (Exception error) // nothing may be thrown out of a native call
        {
            Report(error.Message);
            return 0;
        }
    }

    private static unsafe string Decode(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    /// <summary>Never with the token, nor with the path or the server's words, which may repeat it.</summary>
    private static void Report(string reason) => Console.Error.WriteLine($"error: A voice message was not sent: {reason}");

    private void Run()
    {
        string server = host.Contains(':') ? $"[{host}]:{port}" : $"{host}:{port}";
        try
        {
            using var client = new TcpClient { SendTimeout = PatienceMilliseconds, ReceiveTimeout = PatienceMilliseconds };
            client.Connect(host, port);
            NetworkStream stream = client.GetStream();
            stream.Write(Encoding.ASCII.GetBytes(
                $"POST {path} HTTP/1.1\r\nHost: {server}\r\nAuthorization: Bearer {token}\r\n" +
                $"Content-Type: audio/wav\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"));
            stream.Write(body);

            Span<byte> answer = stackalloc byte["HTTP/1.1 200".Length];
            stream.ReadExactly(answer);
            if (!answer.StartsWith("HTTP/"u8) || !int.TryParse(answer[^3..], out int status))
                Report($"{server} does not speak HTTP.");
            else if (status / 100 != 2)
                Report($"{server} answered {status}.");
        }
        catch (Exception error)
        {
            Report($"{server}: {error.Message}");
        }
    }
}
