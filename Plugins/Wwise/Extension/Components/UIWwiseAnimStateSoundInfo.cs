namespace Tulk.Audio;

/// <summary>The sound of one state of an animated part of the interface.</summary>
[Serializable]
public sealed class UIWwiseAnimStateSoundInfo
{
    public string m_stateName = "";

    /// <summary>Of the state's full path in its animator.</summary>
    public int m_hash;
    public string m_stateSoundEvent = "";

    /// <summary>Only stored and compared: a state's sound always stops with the next state, and never on disabling.</summary>
    public bool m_stopSoundOnStateSwitchOrDisable;

    /// <summary>Tells rows apart while an editor changes their values; equality does not look at it.</summary>
    private readonly Guid m_guid = Guid.NewGuid();

    public static bool operator ==(UIWwiseAnimStateSoundInfo? left, UIWwiseAnimStateSoundInfo? right) => Equals(left, right);

    public static bool operator !=(UIWwiseAnimStateSoundInfo? left, UIWwiseAnimStateSoundInfo? right) => !Equals(left, right);

    public override bool Equals(object? obj) => obj is UIWwiseAnimStateSoundInfo other
        && (m_stateName, m_stateSoundEvent, m_hash) == (other.m_stateName, other.m_stateSoundEvent, other.m_hash)
        && m_stopSoundOnStateSwitchOrDisable == other.m_stopSoundOnStateSwitchOrDisable;

    public override int GetHashCode() => m_guid.GetHashCode();
}
