namespace Engine;

/// <summary>Ends requests and waits with the game: nothing of them runs after its last frame.</summary>
internal static class GameEnd
{
    private static CancellationTokenSource _source = new();

    /// <summary>Of the game that runs now.</summary>
    internal static CancellationToken Token => _source.Token;

    internal static void Tell() => Interlocked.Exchange(ref _source, new CancellationTokenSource()).Cancel();
}
