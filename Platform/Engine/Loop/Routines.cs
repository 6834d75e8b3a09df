using System.Collections;

namespace Engine;

/// <summary>What a routine can yield to wait for.</summary>
public sealed class RoutineWait
{
    private RoutineWait(double seconds, bool unscaled, bool endOfFrame)
    {
        Duration = seconds;
        IsUnscaled = unscaled;
        IsEndOfFrame = endOfFrame;
    }

    public static RoutineWait EndOfFrame { get; } = new(0, false, true);

    internal double Duration { get; }

    internal bool IsUnscaled { get; }

    internal bool IsEndOfFrame { get; }

    /// <summary>Game time: stands still while the time scale is 0.</summary>
    public static RoutineWait Seconds(double seconds) => new(seconds, unscaled: false, endOfFrame: false);

    public static RoutineWait UnscaledSeconds(double seconds) => new(seconds, unscaled: true, endOfFrame: false);
}

/// <summary>A running routine of a component.</summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private double _resumeAt;
    private bool _unscaled;
    private AsyncOperation? _operation;

    /// <summary>The frame of the last step.</summary>
    private int _frame;

    internal Routine(SceneComponent owner, IEnumerator steps)
    {
        Owner = owner;
        _steps.Push(steps);
    }

    public bool IsDone => _steps.Count == 0;

    internal SceneComponent Owner { get; }

    internal bool WaitsForEndOfFrame { get; private set; }

    internal void Stop() => _steps.Clear();

    internal bool IsReady(bool atEndOfFrame)
    {
        if (WaitsForEndOfFrame || atEndOfFrame)
            return WaitsForEndOfFrame && atEndOfFrame;
        if (_frame == Time.FrameCount)
            return false; // begun in an update of this frame: the next step is the next frame's
        if (_operation is not null)
            return _operation.IsDone;
        return (_unscaled ? Time.UnscaledNow : Time.Now) >= _resumeAt;
    }

    /// <summary>Runs up to the next wait.</summary>
    internal void Advance()
    {
        _frame = Time.FrameCount;
        _resumeAt = 0;
        _operation = null;
        WaitsForEndOfFrame = false;
        while (_steps.TryPeek(out IEnumerator? current))
        {
            bool goesOn = current.MoveNext();
            if (IsDone)
                return; // the step has stopped its own routine
            if (!goesOn)
            {
                _steps.Pop();
                continue;
            }
            switch (current.Current)
            {
                case IEnumerator inner:
                    _steps.Push(inner);
                    continue;
                case RoutineWait wait:
                    WaitsForEndOfFrame = wait.IsEndOfFrame;
                    _unscaled = wait.IsUnscaled;
                    _resumeAt = (wait.IsUnscaled ? Time.UnscaledNow : Time.Now) + wait.Duration;
                    return;
                case AsyncOperation operation:
                    _operation = operation;
                    return;
                default:
                    return;
            }
        }
    }
}

/// <summary>All running routines, in order of starting.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    internal static Routine Start(SceneComponent owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        Running.Add(routine); // first, so that its first step can stop it
        Advance(routine);
        return routine;
    }

    internal static void StopAll(SceneComponent owner)
    {
        foreach (Routine routine in Running)
        {
            if (ReferenceEquals(routine.Owner, owner))
                routine.Stop();
        }
    }

    internal static void Resume(bool atEndOfFrame)
    {
        int count = Running.Count; // what starts during the walk has run its first step already
        for (int i = 0; i < count; i++)
        {
            Routine routine = Running[i];
            if (!routine.IsDone && routine.IsReady(atEndOfFrame))
                Advance(routine);
        }
        Running.RemoveAll(static r => r.IsDone);
    }

    private static void Advance(Routine routine)
    {
        try
        {
            routine.Advance();
        }
        catch (Exception error)
        {
            routine.Stop();
            Log.Exception(error, routine.Owner);
        }
    }
}
