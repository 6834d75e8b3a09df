using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>A clip that plays an event. Times are milliseconds.</summary>
public sealed class WwiseEventPlayable : TimelineClipAsset
{
    public WwiseDefine.AudioAPIType m_audioAPIType;

    /// <summary>Holds over the name.</summary>
    public SoundEventReference? m_eventReference;
    public string m_wwiseEventName = "";

    /// <summary>For a post operation of the game's own.</summary>
    public string m_arguments = "";
    public bool m_stopEventAtClipEnd = true;
    public EventDurationType m_eventDurationType;
    public int m_fadeInTime;
    public int m_fadeOutTime = 1000;

    /// <summary>Where in the sound the clip begins.</summary>
    public uint m_seekTime;

    /// <summary>These three are only stored: authoring tools size the clip by them.</summary>
    public bool m_useWwiseEventDurationForClip = true;
    public float m_eventDurationMax = -1;
    public float m_eventDurationMin = -1;

    public enum EventDurationType
    {
        Fixed = 0,
        Flexible = 1,
        Zero = 2,

        /// <summary>Plays from wherever it stands, without being kept in step.</summary>
        Infinited = 3,
    }

    public TimelineClip? TimelineClip { get; set; }

    public string EventName => m_eventReference != null ? m_eventReference.DisplayName : m_wwiseEventName;

    public override Playable CreatePlayable(PlayableGraph graph, GameObject owner)
    {
        var behaviour = new WwiseEventPlayableBehaviour { WwiseEventPlayable = this };
        return behaviour.Playable = new Playable(behaviour);
    }
}
