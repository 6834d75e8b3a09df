namespace SoundEngine;

/// <summary>Something that an event has started, as the main thread sees it.</summary>
internal abstract class Playback
{
    /// <summary>What is heard of it now.</summary>
    internal abstract SoundPlayback? Current { get; }

    internal abstract bool IsPaused { get; }

    /// <summary>Whoever has the playing id has paused it, and may let it go on at any time.</summary>
    internal bool IsHeld { get; set; }

    internal abstract void Apply(PlayingIdAction action, int milliseconds);

    /// <summary>Brings the voices up to date and lists them for the commit. False when it is over.</summary>
    internal abstract bool Update(float seconds);

    /// <summary>Only for what has not been heard yet.</summary>
    internal void FadeIn(int milliseconds)
    {
        Apply(PlayingIdAction.Pause, 0);
        Apply(PlayingIdAction.Resume, milliseconds);
    }
}
