/*
 * Settles who hears what: one default listener, an optional one for the interface, and emitters
 * that have been given a listener of their own. It works on the tables that registration fills, so
 * an id must be registered before it can take a role, and unregistering it ends that role through
 * ForgetListener. A role is recorded after the sound engine has accepted it. Moving a listener
 * only changes its scene object, whose pose Tick passes on.
 */
using System.Numerics;
using Engine;
using SoundEngine;
using static Tulk.Audio.AkGameObjectInfo;

namespace Tulk.Audio;

public sealed partial class AkGameObjectManager
{
    /// <summary>
    /// Emitters without a listener of their own show this very list as theirs, so it is changed in
    /// place and never replaced.
    /// </summary>
    internal readonly List<ulong> m_defaultListenerIDList = [];

    public ulong DefaultListenerID { get; private set; } = SoundIds.NoObject;

    /// <summary>Null when there is none, or when it has gone.</summary>
    public GameObject? DefaultListener => m_registered.GetValueOrDefault(DefaultListenerID).Alive();

    public ulong UIListenerID { get; private set; } = SoundIds.NoObject;

    public bool IsEnableUIListener => UIListenerID != SoundIds.NoObject;

    /// <summary>Whether geometry counts for the default listener.</summary>
    public bool IsEnableSpatialAudio { get; private set; }

    public bool SetDefaultListener(GameObject? gameObject)
    {
        if (!RegisterGameObject(gameObject, out ulong id))
            return false;
        AkGameObjectInfo info = m_infos[id];
        if (info.IsDefaultListener)
            return true;
        // The former default keeps its Listener type, so SetEmitterListener still accepts it.
        if (m_infos.TryGetValue(DefaultListenerID, out AkGameObjectInfo? former))
            former.IsDefaultListener = former.IsSpatialListener = false;
        if (SoundSystem.SetDefaultListeners([id]) != SoundResult.Success)
            return false;

        info.AkGameObjectType = AkGameObjectTypeEnum.Listener;
        info.IsDefaultListener = true;
        DefaultListenerID = id;
        m_defaultListenerIDList.Clear();
        m_defaultListenerIDList.Add(id);
        // Spatial audio carries over to the new listener. This has to come after DefaultListenerID
        // is set, since the method reads the id from there.
        if (IsEnableSpatialAudio)
            RegisterDefaultListenerAsSpatialListener();
        return true;
    }

    /// <summary>Makes a listener of its own for the sounds of the interface, also for those that have played before.</summary>
    public bool EnableUIListener()
    {
        if (IsEnableUIListener)
            return true;
        // Registers before the loop below, because adding to m_infos while it is enumerated would
        // throw.
        if (!AutoRegisterAkGameObject(out ulong listenerID, "UIListener"))
            return false;
        UIListenerID = listenerID;
        AkGameObjectInfo listener = m_infos[listenerID];
        // Must be set before the loop, as SetEmitterListener turns down whatever is not a
        // listener. The flag on the next line makes the loop assign the new listener to itself as
        // well.
        listener.AkGameObjectType = AkGameObjectTypeEnum.Listener;
        listener.IsUseUIListener = true;
        foreach ((ulong id, AkGameObjectInfo info) in m_infos)
        {
            if (info.IsUseUIListener)
                SetEmitterListener(id, listenerID);
        }
        return true;
    }

    /// <summary>Makes one listener the only one that hears an emitter.</summary>
    public bool SetEmitterListener(ulong emitterID, ulong listenerID)
    {
        if (!m_infos.TryGetValue(emitterID, out AkGameObjectInfo? emitter) || !m_infos.TryGetValue(listenerID, out AkGameObjectInfo? listener))
            return false;
        if (!listener.IsListener)
            return Warn($"Ak游戏对象\"{listener.Name}\"不是听者, 无法分配听者.");
        if (emitter.m_listenerList.Contains(listenerID))
            return true;
        SoundResult result = SoundSystem.SetListeners(emitterID, [listenerID]);
        if (result != SoundResult.Success)
            return Warn($"为发声体\"{emitter.Name}\"分配听者失败: \"{result}\".");

        // From here on ListenerList shows the emitter's own list instead of the shared one. A
        // refusal by the engine returns earlier and leaves the record as it was.
        emitter.IsUseDefaultListener = false;
        emitter.m_listenerList.Clear();
        emitter.m_listenerList.Add(listenerID);
        return true;
    }

    public void EnableSpatialAudio(bool enable)
    {
        if (IsEnableSpatialAudio == enable)
            return;
        // The setting changes only on success. Enabling therefore needs a living default listener,
        // and without one it stays off.
        if (enable ? RegisterDefaultListenerAsSpatialListener() : UnregisterDefaultListenerFromSpatialListener())
            IsEnableSpatialAudio = enable;
        else
            Fail(enable ? "启用空间音频失败." : "禁用空间音频失败.");
    }

    public bool RegisterDefaultListenerAsSpatialListener()
    {
        // Also catches an object that was destroyed while its id is still registered. Once past
        // this, the id has a record, because both tables are filled together, and the lookup below
        // cannot fail.
        if (DefaultListener == null)
            return Warn("注册默认听者为空间听者中止: 默认听者对象为空.");
        AkGameObjectInfo info = m_infos[DefaultListenerID];
        if (info.IsSpatialListener)
        {
            WwiseLogManager.PrintLog(Prefix + "默认听者是空间听者, 不需要注册.");
            return true;
        }
        SoundResult result = SoundSystem.RegisterSpatialListener(DefaultListenerID);
        info.IsSpatialListener = result == SoundResult.Success;
        return info.IsSpatialListener || Fail($"注册默认听者为空间听者失败: \"{result}\".");
    }

    public bool UnregisterDefaultListenerFromSpatialListener()
    {
        // Asks for the record and not for the object, so spatial hearing can still be ended when
        // the object is gone but its id remains.
        if (!m_infos.TryGetValue(DefaultListenerID, out AkGameObjectInfo? info))
        {
            WwiseLogManager.PrintLogError(Prefix + "默认听者不存在, 取消注册空间听者失败.");
            return false;
        }
        if (!info.IsSpatialListener)
        {
            WwiseLogManager.PrintLog(Prefix + "默认听者不是空间听者, 不需要取消注册.");
            return true;
        }
        SoundResult result = SoundSystem.UnregisterSpatialListener(DefaultListenerID);
        // Stays set when the engine refuses, so that another call tries again.
        info.IsSpatialListener = result != SoundResult.Success;
        return !info.IsSpatialListener || Fail($"取消注册默认听者为空间听者失败: \"{result}\".");
    }

    /// <summary>Moves a listener's object, or the default listener's. The sound engine learns of it with the next tick.</summary>
    public bool UpdateListenerPosition(Vector3 position, Quaternion rotation, GameObject? listenerObject = null) =>
        Move(listenerObject, position, rotation);

    public bool UpdateListenerPosition(Vector3 position, GameObject? listenerObject = null) => Move(listenerObject, position, null);

    public bool UpdateListenerPosition(Quaternion rotation, GameObject? listenerObject = null) => Move(listenerObject, null, rotation);

    /// <summary>
    /// A null position or rotation leaves that part as it is; a null listener means the default
    /// one.
    /// </summary>
    private bool Move(GameObject? listener, Vector3? position, Quaternion? rotation)
    {
        const string brokenOff = "更新听者位置中止: ";
        if (listener == null)
            listener = DefaultListener;
        if (listener == null)
            return Warn(brokenOff + "默认听者对象为空.");
        if (!IsGameObjectRegister(listener, out ulong id))
            return Warn($"{brokenOff}\"{listener.Name}\"对象未注册.");
        if (!m_infos[id].IsListener)
            return Warn($"{brokenOff}\"{listener.Name}\"对象不是听者.");

        // Only the scene object is written here. Follow passes over static objects and those with
        // HasMultiPosition, so for them the engine keeps its old pose.
        if (position is { } place)
            listener.Transform.Position = place;
        if (rotation is { } turn)
            listener.Transform.Rotation = turn;
        return true;
    }

    /// <summary>
    /// Called for each id that is unregistered, whether or not it is a listener.
    /// IsEnableSpatialAudio is left alone, so the next default listener is registered as spatial
    /// again; once the interface's id is cleared, EnableUIListener can make a new one.
    /// </summary>
    private void ForgetListener(ulong id)
    {
        if (UIListenerID == id)
            UIListenerID = SoundIds.NoObject;
        if (DefaultListenerID != id)
            return;
        DefaultListenerID = SoundIds.NoObject;
        m_defaultListenerIDList.Clear();
    }
}
