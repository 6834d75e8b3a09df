namespace Engine;

/// <summary>One clip of the older animation component, and how far it has played.</summary>
public sealed class AnimationState
{
    private float _goalWeight;
    private float _fadeSeconds;
    private bool _hasMoved;

    internal AnimationState(string name, PlacedClip clip) => (Name, Clip) = (name, clip);

    public string Name { get; }

    public bool IsPlaying { get; private set; }

    public float Weight { get; private set; }

    internal PlacedClip Clip { get; }

    internal double Progress { get; private set; }

    /// <summary>Infinite for a clip that loops.</summary>
    internal double SecondsLeft => Clip.Content.Loops ? double.PositiveInfinity : (1 - Progress) * Clip.Content.RoundSeconds;

    internal bool IsOver => SecondsLeft <= 0 || Weight == 0 && _goalWeight == 0;

    /// <summary>Starts the clip if it does not play. It stops when it has faded to 0.</summary>
    internal void FadeTo(float weight, float seconds)
    {
        IsPlaying |= weight > 0;
        if (weight == _goalWeight && _fadeSeconds > 0 && seconds > 0)
            return; // asking again in every frame must not put the end off
        (_goalWeight, _fadeSeconds) = (weight, seconds);
        if (seconds > 0)
            return;
        Weight = weight;
        if (weight == 0)
            Stop();
    }

    internal void Rewind() => (Progress, _hasMoved) = (0, false);

    internal void Stop()
    {
        (IsPlaying, Weight, _goalWeight, _fadeSeconds) = (false, 0, 0, 0);
        Rewind();
    }

    internal void Advance(float seconds, Queue<AnimationEvent> events)
    {
        double from = Progress;
        Progress = ClipContent.Step(from, (double)seconds / Clip.Content.RoundSeconds);
        Clip.Content.CollectEvents(from, Progress, !_hasMoved, events);
        _hasMoved |= Progress > from;
        Weight = seconds >= _fadeSeconds ? _goalWeight : float.Lerp(Weight, _goalWeight, seconds / _fadeSeconds);
        _fadeSeconds = Math.Max(0, _fadeSeconds - seconds);
    }
}
