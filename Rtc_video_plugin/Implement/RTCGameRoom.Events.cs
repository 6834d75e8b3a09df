/*
 * Gives a room its public events and connects them to the static callbacks that the voice library
 * calls. NewCallbackTable builds the table that Initialize registers with the bridge. A static
 * callback has no room object, so Queue looks the room up by the id that came with the call, and
 * QueueForAll goes through all rooms when no id came. Both hand the room, a selector for its event
 * and the action that raises it to Events.Queue, and invoke no subscriber themselves.
 */
using System.Runtime.CompilerServices;

namespace kelprtc;

// The events, and the ways by which a callback of the library finds its rooms.
public sealed partial class RTCGameRoom
{
    /// <summary>
    /// The events belong to the instance, so a handler added to one room does not hear callbacks
    /// that Queue directs to another. Handlers of callbacks without a room id are reached through
    /// every registered room, so a method subscribed on two rooms is queued twice.
    /// </summary>
    public event OnRoomStateChangedWithReasonEventHandler? OnRoomStateChangedWithReasonEvent;
    public event OnLeaveRoomEventHandler? OnLeaveRoomEvent;
    public event OnRoomWarningEventHandler? OnRoomWarningEvent;
    public event OnUserJoinedEventHandler? OnUserJoinedEvent;
    public event OnUserLeaveEventHandler? OnUserLeaveEvent;
    public event OnAudioPublishStateChangedEventHandler? OnAudioPublishStateChangedEvent;
    public event OnAudioSubscribeStateChangedEventHandler? OnAudioSubscribeStateChangedEvent;
    public event OnRoomMessageReceivedEventHandler? OnRoomMessageReceivedEvent;
    public event OnUserMessageReceivedEventHandler? OnUserMessageReceivedEvent;
    public event OnUserMessageSendResultEventHandler? OnUserMessageSendResultEvent;
    public event OnRoomMessageSendResultEventHandler? OnRoomMessageSendResultEvent;
    public event OnUserPublishStreamAudioEventHandler? OnUserPublishStreamAudioEvent;
    public event OnTokenWillExpireEventHandler? OnTokenWillExpireEvent;
    public event OnAudioStreamBannedEventHandler? OnAudioStreamBannedEvent;
    public event OnNetworkQualityEventHandler? OnNetworkQualityEvent;
    public event OnLocalStreamStatsEventHandler? OnLocalStreamStatsEvent;
    public event OnRemoteStreamStatsEventHandler? OnRemoteStreamStatsEvent;
    public event OnForwardStreamStateChangedEventHandler? OnForwardStreamStateChangedEvent;
    public event OnForwardStreamEventEventHandler? OnForwardStreamEventEvent;
    public event OnAVSyncStateChangeEventHandler? OnAVSyncStateChangeEvent;
    public event OnPublishPrivilegeTokenWillExpireEventHandler? OnPublishPrivilegeTokenWillExpireEvent;
    public event OnSubscribePrivilegeTokenWillExpireEventHandler? OnSubscribePrivilegeTokenWillExpireEvent;
    public event OnUserVisibilityChangedEventHandler? OnUserVisibilityChangedEvent;
    public event OnRoomStatsEventHandler? OnRoomStatsEvent;
    public event OnSetRoomExtraInfoResultEventHandler? OnSetRoomExtraInfoResultEvent;
    public event OnRoomExtraInfoUpdateEventHandler? OnRoomExtraInfoUpdateEvent;
    public event OnRoomBinaryMessageReceivedEventHandler? OnRoomBinaryMessageReceivedEvent;
    public event OnUserBinaryMessageReceivedEventHandler? OnUserBinaryMessageReceivedEvent;

    /// <summary>
    /// This method is static, so each method named on the right must be static too. The caller has
    /// to keep the result in a field: the library calls through these delegates later, and the
    /// garbage collector does not see references held by native code. A new callback needs an
    /// event, a static method and an entry here.
    /// </summary>
    private static RTCKelpRTCRoomCallback NewCallbackTable() => new()
    {
        OnRoomStateChangedWithReasonEvent = OnRoomStateChangedWithReason,
        OnLeaveRoomEvent = OnLeaveRoom,
        OnRoomWarningEvent = OnRoomWarning,
        OnUserJoinedEvent = OnUserJoined,
        OnUserLeaveEvent = OnUserLeave,
        OnAudioPublishStateChanged = OnAudioPublishStateChanged,
        OnAudioSubscribeStateChanged = OnAudioSubscribeStateChanged,
        OnRoomMessageReceived = OnRoomMessageReceived,
        OnUserMessageReceived = OnUserMessageReceived,
        OnUserMessageSendResult = OnUserMessageSendResult,
        OnRoomMessageSendResult = OnRoomMessageSendResult,
        OnUserPublishStreamAudioEvent = OnUserPublishStreamAudio,
        OnTokenWillExpireEvent = OnTokenWillExpire,
        OnAudioStreamBannedEvent = OnAudioStreamBanned,
        OnNetworkQualityEvent = OnNetworkQuality,
        OnLocalStreamStatsEvent = OnLocalStreamStats,
        OnRemoteStreamStatsEvent = OnRemoteStreamStats,
        OnForwardStreamStateChangedEvent = OnForwardStreamStateChanged,
        OnForwardStreamEventEvent = OnForwardStreamEvent,
        OnAVSyncStateChangeEvent = OnAVSyncStateChange,
        OnPublishPrivilegeTokenWillExpireEvent = OnPublishPrivilegeTokenWillExpire,
        OnSubscribePrivilegeTokenWillExpireEvent = OnSubscribePrivilegeTokenWillExpire,
        OnUserVisibilityChangedEvent = OnUserVisibilityChanged,
        OnRoomStatsEvent = OnRoomStats,
        OnSetRoomExtraInfoResultEvent = OnSetRoomExtraInfoResult,
        OnRoomExtraInfoUpdateEvent = OnRoomExtraInfoUpdate,
        OnRoomBinaryMessageReceivedEvent = OnRoomBinaryMessageReceived,
        OnUserBinaryMessageReceivedEvent = OnUserBinaryMessageReceived,
    };

    /// <summary>
    /// The compiler fills in the name of the calling callback, so callers pass only the text. An
    /// explicit second argument would replace that name in the log.
    /// </summary>
    private static void Report(string text, [CallerMemberName] string callback = "") => KelpRTCLog.ReportCallback(callback, text);

    private static void Queue<THandler>(string? roomID, Func<RTCGameRoom, THandler?> subscribers, Action<THandler> raise)
        where THandler : Delegate
    {
        // A null id, or the id of a room that was destroyed meanwhile, finds nothing, and the
        // callback is dropped without an error.
        if (Find(roomID) is { } room)
            Events.Queue(room, subscribers, raise);
    }

    /// <summary>For the callbacks that do not say which room they mean.</summary>
    private static void QueueForAll<THandler>(Func<RTCGameRoom, THandler?> subscribers, Action<THandler> raise)
        where THandler : Delegate
    {
        // Rooms returns a copy, so the lock on the map is not held while events are queued, and a
        // room destroyed during the loop does not disturb it. Such a room still gets its event
        // queued.
        foreach (RTCGameRoom room in Rooms())
            Events.Queue(room, subscribers, raise);
    }
}
