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
            WwiseAudioManager.Instance.PlayUISound(OnClickEvent, Emitter);
    }

    public void PlayOnClickOffSound()
    {
        if (!m_disableOnClickSound)
            WwiseAudioManager.Instance.PlayUISound(OnClickOffEvent, Emitter);
    }

    public void Play()
    {
        if (GameObject.ActiveInHierarchy)
            WwiseAudioManager.Instance.PlayUISound(OnClickEvent, Emitter);
    }

    protected override void OnEnable()
    {
        if (play_on_enable)
            Play();
    }
}
