using Engine;

namespace SoundEngine;

/// <summary>Fetches a bank from an HTTP address or a file, in the background.</summary>
public sealed class BankRequest : AsyncOperation
{
    private const int LargestBank = 64 << 20;
    private static readonly Lazy<HttpClient> Client = new(static () =>
        new HttpClient { Timeout = TimeSpan.FromSeconds(60), MaxResponseContentBufferSize = LargestBank });

    /// <param name="address">Begins with http://, https:// or file://, or is a path; a relative one starts at the streaming assets.</param>
    public BankRequest(string address)
    {
        bool isWeb = address.StartsWith("http://", StringComparison.Ordinal) || address.StartsWith("https://", StringComparison.Ordinal);
        string path = BankFolders.FullPath(address.StartsWith("file://", StringComparison.Ordinal) ? address["file://".Length..] : address);
        Task.Run(() => isWeb ? Client.Value.GetByteArrayAsync(address) : File.ReadAllBytesAsync(path))
            .ContinueWith(fetch => MainThreadQueue.Post(() => End(fetch)), TaskContinuationOptions.ExecuteSynchronously);
    }

    /// <summary>Null until the request has succeeded.</summary>
    public byte[]? Bytes { get; private set; }

    public string? Error { get; private set; }

    private void End(Task<byte[]> fetch)
    {
        if (fetch.IsCompletedSuccessfully)
            Bytes = fetch.Result;
        else
            Error = fetch.Exception?.GetBaseException().Message ?? "No answer came in time.";
        Complete();
    }
}
