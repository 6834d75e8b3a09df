using Engine;
using Tulk;
using Tulk.Audio;

namespace Game;

/// <summary>
/// Plays the sounds and voice lines that events of clips name, from its object; louder for a character whose animator has
/// "Major" or "R Major" set. Clips call the methods by name.
/// </summary>
public sealed class SoundAnimationEventListener : SceneComponent
{
    private Animator? _animator;
    private int _major_p_id = -1;
    private int _r_major_p_id = -1;

    /// <summary>Null while nothing may be played.</summary>
    private WwiseAudioManager? Audio =>
        IsDestroyed || EngineConfig.network_as_server || !WwiseAudioManager.IsGameRunning ? null : WwiseAudioManager.Instance;

    public void OnTriggerInvokeSound(AnimationEvent e) => OnTriggerInvokeSoundWithEventName(e.StringParameter);

    public void OnTriggerInvokeSoundWithEventName(string name)
    {
        if (Audio is { } audio)
            Prepare(audio, audio.PlaySound(name, GameObject));
    }

    public void OnTriggerInvokeVoice(AnimationEvent e) => OnTriggerInvokeVoiceWithEventName(e.StringParameter);

    public void OnTriggerInvokeVoiceWithEventName(string name)
    {
        if (Audio is { } audio)
            Prepare(audio, audio.PlayVoice(name, GameObject));
    }

    /// <summary>Plays nothing, like the one below: they only give the clips that name them a receiver.</summary>
    public void OnTriggerInvokeSoundOnce(AnimationEvent e)
    {
    }

    public void OnTriggerInvokeVoiceOnce(AnimationEvent e)
    {
    }

    protected override void Start()
    {
        _animator = GetComponent<Animator>();
        _major_p_id = Animator.StringToHash("Major");
        _r_major_p_id = Animator.StringToHash("R Major");
    }

    private void Prepare(WwiseAudioManager audio, uint playingId)
    {
        audio.WwisePlayingIDManager.Abandon(playingId);
        if (_animator == null)
            return;
        bool isMajor = _animator.GetBool(_major_p_id) || _animator.GetBool(_r_major_p_id);
        float volume = isMajor ? AudioConstants.ValueMajorRoleRTPC : AudioConstants.ValueRoleRTPC;
        audio.SetRTPCByPlayingID(AudioConstants.IDRoleRTPC, volume, playingId, valueChangeDuration: 0, bypassInternalValueInterpolation: true);
    }
}
