/*
 * Readies each clip's asset when the timeline is built, then returns a mixer whose behaviour has
 * no clip and therefore plays nothing itself.
 */
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>A track of <see cref="WwiseEventPlayable"/> clips.</summary>
public sealed class WwiseEventTrack : TimelineTrack
{
    public override Playable CreateTrackMixer(PlayableGraph graph, GameObject owner, int inputCount)
    {
        foreach (TimelineClip clip in Clips)
        {
            if (clip?.Asset is not WwiseEventPlayable asset)
                continue;
            // A track that is not to be saved passes that on to its clips.
            asset.HideFlags = (HideFlags & HideFlags.DontSave) != 0 ? HideFlags.DontSave : HideFlags.HideInHierarchy;
            asset.TimelineClip = clip;
        }
        return new Playable(new WwiseEventPlayableBehaviour(), inputCount);
    }
}
