namespace SoundEngine;

/// <summary>Hears of a clip's time. Only the behaviours of clips are called, not those of mixers.</summary>
public abstract class PlayableBehaviour
{
    /// <summary>In each frame in which the timeline moves within the clip.</summary>
    public abstract void ProcessFrame(Playable playable);

    /// <summary>Once, when the timeline leaves the clip or is stopped in it.</summary>
    public abstract void OnBehaviourPause(Playable playable);
}

/// <summary>A clip or a track while a player plays it.</summary>
public sealed class Playable(PlayableBehaviour behaviour, int inputCount = 0)
{
    public PlayableBehaviour Behaviour => behaviour;

    /// <summary>Seconds since the clip's start.</summary>
    public double Time { get; internal set; }

    public double Duration { get; internal set; }

    /// <summary>Of a mixer: the playables of the track's clips, null for a clip without an asset.</summary>
    public Playable?[] Inputs { get; } = new Playable?[inputCount];

    /// <summary>On the timeline.</summary>
    internal double Start { get; set; }

    internal bool IsActive { get; set; }
}
