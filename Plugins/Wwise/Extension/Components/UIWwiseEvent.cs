using Engine;

namespace Tulk.Audio;

/// <summary>The sounds of a control. Its events name <see cref="PlayOnClickSound"/> or <see cref="PlayOnClickOffSound"/> in the template.</summary>
public class UIWwiseEvent : SceneComponent
{
    /// <summary>Empty: the click of all buttons.</summary>
    public string m_onClickEvent = "";

    /// <summary>Empty: the same as for a click.</summary>
    public string m_onClickOffEvent = "";

    /// <summary>Silences the two clicks, but not the sound of being enabled.</summary>
    public bool m_disableOnClickSound;
    public bool play_on_enable = true;

    public string OnClickEvent => m_onClickEvent.Or(WwiseDefine.UIDefaultOnClickSoundEventName);

    public string OnClickOffEvent => m_onClickOffEvent.Or(OnClickEvent);

    public GameObject? Emitter => WwiseHelper.IsGameRunning ? GameObject : null;

    public void PlayOnClickSound()
    {
        if (!m_disableOnClickSound)
            Post(OnClickEvent);
    }

    public void PlayOnClickOffSound()
    {
        if (!m_disableOnClickSound)
            Post(OnClickOffEvent);
    }

    public void Play()
    {
        if (GameObject.ActiveInHierarchy)
            Post(OnClickEvent);
    }

    protected override void OnEnable()
    {
        if (play_on_enable)
            Play();
    }

    private void Post(string eventName) =>
        WwisePlayingIDManager.Instance.Abandon(WwiseAudioManager.Instance.PlayUISound(eventName, Emitter));
}
