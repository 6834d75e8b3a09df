using Engine;

namespace Game;

/// <summary>Writes the texts of a clip's events to the log. Clips call the methods by name.</summary>
public sealed class AnimLogEventListener : SceneComponent
{
    public void OnLogEvent(AnimationEvent e) => OnLogEventWithEventName(e.StringParameter);

    public void OnLogEventWithEventName(string text) => Log.Info(text, this);
}
