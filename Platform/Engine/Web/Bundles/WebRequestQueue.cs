namespace Engine;

/// <summary>The asset system's downloads: a few run at once, the others wait in order. Main thread.</summary>
public static class WebRequestQueue
{
    private const int MostAtOnce = 4;
    private static readonly Queue<(WebRequest Request, Action Done)> Waiting = [];
    private static int _running;

    /// <summary>Hears of every request as it starts.</summary>
    public static Action<WebRequest, WebRequestOperation>? Tracker { get; set; }

    /// <summary>Nothing runs and nothing waits.</summary>
    public static bool IsIdle => _running == 0 && Waiting.Count == 0;

    internal static void Add(WebRequest request, Action done)
    {
        Waiting.Enqueue((request, done));
        StartWaiting();
    }

    /// <summary>When the game ends, after which no request completes.</summary>
    internal static void Clear()
    {
        Waiting.Clear();
        _running = 0;
    }

    private static void StartWaiting()
    {
        while (_running < MostAtOnce && Waiting.TryDequeue(out (WebRequest Request, Action Done) next))
        {
            _running++;
            WebRequestOperation operation = next.Request.Send();
            Action done = next.Done;
            Tracker?.Invoke(next.Request, operation);
            operation.Completed += _ =>
            {
                _running--;
                StartWaiting();
                done();
            };
        }
    }
}
