namespace Engine;

/// <summary>The base of components that play clips: once a frame, after updates and before late updates, while enabled.</summary>
public abstract class ClipPlayer : Behaviour
{
    /// <summary>In order of enabling. One that is disabled leaves a hole until the next frame's work is done.</summary>
    private static readonly List<ClipPlayer?> Running = [];

    private readonly List<Renderer> _renderers = [];
    private int _place;
    private int _lastFrame = -1;
    private bool _deliversEvents;

    private protected Queue<AnimationEvent> DueEvents { get; } = [];

    /// <summary>Some camera has seen a renderer below the object in the last frame, or there is none to be seen.</summary>
    private protected bool IsSeen => _renderers.Count == 0 || _renderers.Exists(static renderer => renderer.IsVisible);

    protected override void OnEnable()
    {
        _place = Running.Count;
        Running.Add(this);
    }

    protected override void OnDisable() => Running[_place] = null;

    private protected abstract void RunFrame();

    private protected void FindRenderers()
    {
        _renderers.Clear();
        GameObject.GetComponentsInChildren(_renderers, includeInactive: true);
    }

    /// <summary>What the receivers cause meanwhile waits for the next time, so that they cannot keep this going for ever.</summary>
    private protected void DeliverEvents()
    {
        if (_deliversEvents)
            return;
        _deliversEvents = true;
        for (int due = DueEvents.Count; due > 0 && !IsDestroyed && DueEvents.TryDequeue(out AnimationEvent? next); due--)
            next.Deliver(GameObject);
        _deliversEvents = false;
    }

    private protected static float RequireFinite(float value, string what) =>
        float.IsFinite(value) ? value : throw new ArgumentException($"The {what} cannot be {value}.");

    private protected static float RequireAmount(float value, string what) =>
        RequireFinite(value, what) >= 0 ? value : throw new ArgumentException($"The {what} cannot be below 0.");

    internal static void RunAll()
    {
        // What a callback enables is posed in the same frame, but nothing twice.
        for (int i = 0; i < Running.Count; i++)
        {
            ClipPlayer? player = Running[i];
            if (player == null || player._lastFrame == Time.FrameCount)
                continue;
            player._lastFrame = Time.FrameCount;
            try
            {
                player.RunFrame();
            }
            catch (Exception error)
            {
                Log.Exception(error, player);
            }
        }
        if (Running.RemoveAll(static player => player == null) == 0)
            return;
        for (int i = 0; i < Running.Count; i++)
            Running[i]!._place = i;
    }
}
