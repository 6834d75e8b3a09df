using System.Collections.Concurrent;
using Engine;

namespace kelprtc;

/// <summary>
/// The main-thread queue of voice chat: each frame runs all that was queued before it, in order. The queue belongs to
/// the class, so nothing is lost when its hidden object is destroyed and another one takes over.
/// </summary>
public sealed class Loom : SceneComponent
{
    private static readonly ConcurrentQueue<Action> Steps = new();
    private static Loom? _current;

    /// <summary>Main thread only.</summary>
    public static void Initialize()
    {
        if (_current != null || !App.IsPlaying)
            return;
        var container = new GameObject("Loom") { HideFlags = HideFlags.HideAndDontSave };
        DontDestroyOnLoad(container);
        container.AddComponent<Loom>();
    }

    /// <summary>Any thread.</summary>
    public static void QueueOnMainThread(Action step)
    {
        Steps.Enqueue(step);
        if (_current == null)
            MainThreadQueue.Post(Initialize);
    }

    protected override void OnEnable()
    {
        if (_current == null)
            _current = this;
    }

    protected override void OnDisable()
    {
        if (!ReferenceEquals(_current, this))
            return;
        _current = null;
        if (!Steps.IsEmpty)
            MainThreadQueue.Post(Initialize);
    }

    protected override void Update()
    {
        for (int due = Steps.Count; due > 0 && Steps.TryDequeue(out Action? step); due--)
            Events.Raise(step, static run => run());
    }
}
