namespace Engine;

/// <summary>Pauses between requests. They go by the steady clock and need no scene object.</summary>
public static class Waits
{
    /// <summary>Runs the work on the main thread once the time is over, unless the game has ended by then.</summary>
    public static void After(TimeSpan time, Action work)
    {
        CancellationToken gameEnd = GameEnd.Token;
        Task.Delay(time, SteadyClock.Provider, gameEnd).ContinueWith(
            _ => MainThreadQueue.Post(() =>
            {
                if (!gameEnd.IsCancellationRequested)
                    work();
            }),
            TaskContinuationOptions.ExecuteSynchronously);
    }
}
