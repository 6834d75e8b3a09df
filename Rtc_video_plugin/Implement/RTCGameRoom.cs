/*
 * Wraps one native room handle and keeps the map from ids to rooms that the static callbacks
 * search. Initialize must come first: it enters the room in the map, stores the handle and
 * registers the callbacks. Calls such as JoinRoom then pass through Begin or BeginIfAlive, which
 * log and check the handle, before they reach the bridge. Destroy clears the handle and removes
 * the map entry, so later calls do nothing or answer with a failure value.
 */
using System.Runtime.CompilerServices;
using Bridge = kelprtc.RTCGameRoomCXXBridge;

namespace kelprtc;

/// <summary>One room of the voice library. All rooms share their callbacks, which find them by their ids.</summary>
public sealed partial class RTCGameRoom : IRTCGameRoom
{
    /// <summary>Also its own lock: the library's threads look rooms up while the main thread makes and destroys them.</summary>
    private static readonly OrderedDictionary<string, RTCGameRoom> _instances = [];

    /// <summary>
    /// Zero before Initialize and after Destroy; the guards test only this.
    /// </summary>
    private nint _rtcRoom;
    private string _roomID = "";
    /// <summary>
    /// Holds the delegates for as long as the room object lives, because the library calls them
    /// after Initialize has returned.
    /// </summary>
    private RTCKelpRTCRoomCallback _callback;
    private IRangeAudio? _rangeAudio;
    private volatile bool room_state;
    private bool mic_state;

    public static bool RoomIsExist(string roomID)
    {
        lock (_instances)
            return _instances.ContainsKey(roomID);
    }

    /// <summary>Destroys every room.</summary>
    public static void Release()
    {
        // Destroy removes entries from the map, which would break a loop over the map itself;
        // Rooms supplies a copy.
        foreach (RTCGameRoom room in Rooms())
            room.Destroy();
    }

    /// <exception cref="ArgumentException">There is a room with this id.</exception>
    public void Initialize(nint room, string roomID)
    {
        _roomID = roomID;
        // Add comes before the handle is stored, so a duplicate id throws while the handle is
        // still zero. Destroy on that failed object then stops at its guard and leaves the other
        // room's entry alone. It also comes before the registration, so the first callback can
        // already find the room.
        lock (_instances)
            _instances.Add(roomID, this);
        _rtcRoom = room;
        _callback = NewCallbackTable();
        Bridge.SetRTCRoomEventHandler(room, _callback);
    }

    public void Destroy()
    {
        if (!Begin())
            return;
        Bridge.Destroy(_rtcRoom);
        _rtcRoom = 0;
        lock (_instances)
            _instances.Remove(_roomID);
        // Frees the id in RangeAudio's own map, so that a later room with the same id can create
        // its range audio.
        _rangeAudio?.Release();
        _rangeAudio = null;
    }

    /// <summary>
    /// The report names the user but leaves the token out of the log.
    /// </summary>
    public int JoinRoom(string? token, UserInfo info) => Begin($"UserID:{info.UserID}") ? Bridge.JoinRoom(_rtcRoom, token, info) : -1;

    public void LeaveRoom()
    {
        if (!Begin())
            return;
        Bridge.LeaveRoom(_rtcRoom);
        room_state = false;
    }

    public void UpdateToken(string? token)
    {
        if (Begin())
            Bridge.UpdateToken(_rtcRoom, token);
    }

    /// <summary>
    /// Created on the first request and reused afterwards, since a second RangeAudio for the same
    /// id would throw.
    /// </summary>
    public IRangeAudio? GetRangeAudio() => _rtcRoom == 0 ? null : _rangeAudio ??= new RangeAudio(Bridge.GetRangeAudio(_rtcRoom), _roomID);

    public int EnableMicrophone(bool enable)
    {
        if (!BeginIfAlive($"enable:{enable}"))
            return -1;
        // Records what was requested, whatever the bridge returns; GetMicState answers from this.
        mic_state = enable;
        return Bridge.EnableMicrophone(_rtcRoom, enable);
    }

    public int EnableSpeakerphone(bool enable) => BeginIfAlive($"enable:{enable}") ? Bridge.EnableSpeakerphone(_rtcRoom, enable) : -1;

    public int EnableAudioSend(bool enable) => BeginIfAlive($"enable:{enable}") ? Bridge.EnableAudioSend(_rtcRoom, enable) : -1;

    public int EnableAudioReceive(string? userID, bool enable) =>
        BeginIfAlive($"userID:{userID}, enable:{enable}") ? Bridge.EnableAudioReceive(_rtcRoom, userID, enable) : -1;

    public int SetRemoteRoomAudioPlaybackVolume(int volume) =>
        BeginIfAlive($"volume:{volume}") ? Bridge.SetRemoteRoomAudioPlaybackVolume(_rtcRoom, volume) : -1;

    public bool IsRoomEntered()
    {
        // Read once, so the logged value and the returned one agree even if another thread changes
        // the field in between.
        bool isEntered = room_state;
        return BeginIfAlive($"room_state:{isEntered}") && isEntered;
    }

    public int GetMicState() => BeginIfAlive($"mic state:{mic_state}") && mic_state ? 1 : 0;

    private static RTCGameRoom? Find(string? roomID)
    {
        lock (_instances)
            return roomID is null ? null : _instances.GetValueOrDefault(roomID);
    }

    private static RTCGameRoom[] Rooms()
    {
        lock (_instances)
            return [.. _instances.Values];
    }

    /// <summary>Reports the call, and says whether the room still exists.</summary>
    private bool Begin(string text = "", [CallerMemberName] string name = "")
    {
        // BeginIfAlive passes its own caller's name on, so the log shows the public method and not
        // the helper.
        KelpRTCLog.ReportApiCall(name, text);
        return _rtcRoom != 0;
    }

    /// <summary>The same for the calls that a destroyed room does not report.</summary>
    private bool BeginIfAlive(string text, [CallerMemberName] string name = "") => _rtcRoom != 0 && Begin(text, name);
}
