using Engine;

namespace SoundEngine;

/// <summary>A sequence: tracks that play side by side.</summary>
public sealed class Timeline : SettingsAsset
{
    public List<TimelineTrack> Tracks = [];
}

/// <summary>Clips one after the other.</summary>
public abstract class TimelineTrack : SettingsAsset
{
    public List<TimelineClip> Clips = [];

    /// <summary>Runs when a player builds the track, before its clips. The clips' playables become the mixer's inputs.</summary>
    public abstract Playable CreateTrackMixer(PlayableGraph graph, GameObject owner, int inputCount);
}

/// <summary>A stretch of a track, in seconds.</summary>
[Serializable]
public sealed class TimelineClip
{
    public double Start;
    public double Duration;
    public TimelineClipAsset? Asset;
}

/// <summary>What a clip does. Clips neither blend nor loop, and play at the timeline's speed.</summary>
public abstract class TimelineClipAsset : SettingsAsset
{
    public abstract Playable CreatePlayable(PlayableGraph graph, GameObject owner);
}
