/*
 * Turns the clips of a timeline into playables once, in the constructor, and then drives them by
 * time. A player calls Evaluate for its frames: clips that no longer cover the time are left
 * first, then those that do get a frame. IsActive is what links the two steps, so a clip is told
 * of a pause only after it has had a frame. LeaveAll does the same for whatever is still active
 * when the play ends.
 */
using Engine;

namespace SoundEngine;

/// <summary>The playables of one play of a timeline.</summary>
public sealed class PlayableGraph
{
    private readonly List<Playable> _clips = [];
    private readonly GameObject _owner;

    internal PlayableGraph(Timeline timeline, GameObject owner)
    {
        _owner = owner;
        foreach (TimelineTrack track in timeline.Tracks)
        {
            if (track != null)
                Add(track);
        }
    }

    /// <summary>The end of the last clip.</summary>
    public double Duration { get; private set; }

    /// <summary>Lets the clips at that time process a frame, after those that have been left were told.</summary>
    internal void Evaluate(double time)
    {
        foreach (Playable clip in _clips)
        {
            // With Start 2 and Duration 3, time 6 gives 3 and time 1 gives 0, so a clip being left
            // sees its own end or beginning.
            clip.Time = Math.Clamp(time - clip.Start, 0, clip.Duration);
            if (!Covers(clip, time))
                Leave(clip);
        }
        foreach (Playable clip in _clips)
        {
            if (!Covers(clip, time))
                continue;
            // Set before the call, so that a clip which throws or stops the player during its
            // frame can still be left.
            clip.IsActive = true;
            Call(clip, static playable => playable.Behaviour.ProcessFrame(playable));
        }
    }

    internal void LeaveAll()
    {
        foreach (Playable clip in _clips)
            Leave(clip);
    }

    /// <summary>
    /// The end is exclusive: of clips at 0 to 2 and 2 to 4, just the second covers 2.
    /// </summary>
    private static bool Covers(Playable clip, double time) => time >= clip.Start && time < clip.Start + clip.Duration;

    private void Add(TimelineTrack track)
    {
        // The count includes clips skipped below, so input i stays in step with clip i.
        Playable mixer = track.CreateTrackMixer(this, _owner, track.Clips.Count);
        for (int i = 0; i < track.Clips.Count; i++)
        {
            TimelineClip clip = track.Clips[i];
            // The negated comparison also turns away a Duration of NaN, which "<= 0" would let
            // through.
            if (clip is null || clip.Asset == null || !(clip.Duration > 0) || !double.IsFinite(clip.Start))
                continue;
            Playable playable = clip.Asset.CreatePlayable(this, _owner);
            (playable.Start, playable.Duration) = (clip.Start, clip.Duration);
            mixer.Inputs[i] = playable;
            _clips.Add(playable);
            Duration = Math.Max(Duration, clip.Start + clip.Duration);
        }
    }

    private void Leave(Playable clip)
    {
        if (!clip.IsActive)
            return;
        // Cleared before the call, so a callback that leads back here finds nothing left to do.
        clip.IsActive = false;
        Call(clip, static playable => playable.Behaviour.OnBehaviourPause(playable));
    }

    private void Call(Playable clip, Action<Playable> callback)
    {
        try
        {
            callback(clip);
        }
        catch (Exception error)
        {
            // Logged and swallowed, so one failing clip does not keep the others from their turn.
            Log.Exception(error, _owner);
        }
    }
}
