using System.Numerics;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>What the registry knows of a registered id.</summary>
public sealed class AkGameObjectInfo
{
    internal readonly List<ulong> m_listenerList = [];

    public enum AkGameObjectTypeEnum
    {
        Emitter = 0,
        Listener = 1,
    }

    public string Name { get; internal set; } = "";

    public AkGameObjectTypeEnum AkGameObjectType { get; internal set; }

    public bool IsDefaultListener { get; internal set; }

    public bool IsSpatialListener { get; internal set; }

    public bool IsUseDefaultListener { get; internal set; } = true;

    public bool IsUseUIListener { get; internal set; }

    /// <summary>The id has no scene object.</summary>
    public bool IsAutoRegister { get; internal set; }

    /// <summary>Somebody else sets its positions: it does not follow its scene object.</summary>
    public bool HasMultiPosition { get; set; }

    public Vector3 Position => Pose.Position;

    public Vector3 Forward => Pose.Forward;

    public Vector3 Up => Pose.Up;

    public IReadOnlyList<ulong> ListenerList => IsUseDefaultListener ? AkGameObjectManager.Instance.m_defaultListenerIDList : m_listenerList;

    /// <summary>What the sound engine was told last.</summary>
    internal SoundPose Pose { get; set; } = new(Vector3.Zero);

    internal bool IsListener => AkGameObjectType == AkGameObjectTypeEnum.Listener;

    internal void Clear()
    {
        Name = "";
        AkGameObjectType = AkGameObjectTypeEnum.Emitter;
        IsDefaultListener = IsSpatialListener = IsUseUIListener = IsAutoRegister = HasMultiPosition = false;
        IsUseDefaultListener = true;
        Pose = new SoundPose(Vector3.Zero);
        m_listenerList.Clear();
    }
}
