/*
 * Names the codes that describe a room: its kind, its state, its users, its streams and the
 * reasons for changes. State and reason are separate enums, so one value says what happened and
 * the other why. The sign and the order of the numbers differ from enum to enum, so a test made
 * for one should not be reused for another without checking its members.
 */
namespace kelprtc;

public enum GameRoomType
{
    kGameRoomTypeTeam = 0,
    kGameRoomTypeWorld = 1,
}

public enum GameSceneType
{
    kGameSceneTypeNormal = 0,
    kGameSceneTypeThemePark = 1,
}

public enum StreamIndex
{
    kStreamIndexMain = 0,
    kStreamIndexScreen = 1,
}

/// <summary>
/// From 1 to 6 the quality falls, while 0 means it is unknown. A test such as "at most Good"
/// therefore also accepts Unknown, which has to be excluded first.
/// </summary>
public enum NetworkQuality
{
    kNetworkQualityUnknown = 0,
    kNetworkQualityExcellent = 1,
    kNetworkQualityGood = 2,
    kNetworkQualityPoor = 3,
    kNetworkQualityBad = 4,
    kNetworkQualityVbad = 5,
    kNetworkQualityDown = 6,
}

public enum VideoCodecType
{
    kVideoCodecTypeUnknown = 0,
    kVideoCodecTypeH264 = 1,
    kVideoCodecTypeProprietary = 2,
}

/// <summary>
/// Success is 0, so a variable that was never assigned reads as joined. Test it only after a state
/// has been received.
/// </summary>
public enum RoomState
{
    kRoomStateJoinSuccess = 0,
    kRoomStateJoinFailed = 1,
    kRoomStateLeft = 2,
}

/// <summary>
/// The ordinary causes are 0 to 2 and the failures are negative, so the sign alone separates them.
/// The negative numbers do not follow the order of the lines, and an unlisted negative number
/// should be treated as a failure too.
/// </summary>
public enum RoomStateChangeReason
{
    kRoomStateChangeReasonJoinRoom = 0,
    kRoomStateChangeReasonReconnect = 1,
    kRoomStateChangeReasonLeaveRoom = 2,
    kRoomStateChangeReasonJoinRoomFailed = -2001,
    kRoomStateChangeReasonInvalidToken = -1000,
    kRoomStateChangeReasonTokenExpired = -1009,
    kRoomStateChangeReasonUpdateTokenWithInvalidToken = -1010,
    kRoomStateChangeReasonRoomForbidden = -1025,
    kRoomStateChangeReasonUserForbidden = -1026,
    kRoomStateChangeReasonKickedOut = -1006,
    kRoomStateChangeReasonRoomDismiss = -1011,
    kRoomStateChangeReasonDuplicateLogin = -1004,
    kRoomStateChangeReasonStateAbnormalServerStatus = -1084,
    kRoomStateChangeReasonUnknown = -1001,
}

/// <summary>
/// Quit and Dropped are separate, so a handler can tell a user who left from one whose connection
/// was lost.
/// </summary>
public enum UserOfflineReason
{
    kUserOfflineReasonQuit = 0,
    kUserOfflineReasonDropped = 1,
    kUserOfflineReasonSwitchToInvisible = 2,
    kUserOfflineReasonKickedByAdmin = 3,
}

/// <summary>
/// Zero means published, the reverse of what a truth test on the number suggests. SubscribeState
/// follows the same pattern.
/// </summary>
public enum PublishState
{
    kPublishStatePublished = 0,
    kPublishStateUnpublished = 1,
}

public enum PublishStateChangeReason
{
    kPublishStateChangeReasonPublish = 0,
    kPublishStateChangeReasonUnpublish = 1,
    kPublishStateChangeReasonNoPublishPermission = 2,
    kPublishStateChangeReasonOverStreamPublishLimit = 3,
    kPublishStateChangeReasonMultiRoomUnpublishFailed = 4,
    kPublishStateChangeReasonPublishStreamFailed = 5,
    kPublishStateChangeReasonPublishStreamForbidden = 6,
    kPublishStateChangeReasonUserInPublish = 7,
}

public enum SubscribeState
{
    kSubscribeStateSubscribed = 0,
    kSubscribeStateUnsubscribed = 1,
}

/// <summary>
/// Local and remote causes are separate: 0 and 1 come from the subscription itself, 2 and 3 from
/// the remote side publishing or stopping.
/// </summary>
public enum SubscribeStateChangeReason
{
    kSubscribeStateChangeReasonSubscribe = 0,
    kSubscribeStateChangeReasonUnsubscribe = 1,
    kSubscribeStateChangeReasonRemotePublish = 2,
    kSubscribeStateChangeReasonRemoteUnpublish = 3,
    kSubscribeStateChangeReasonStreamFailed5xx = 4,
    kSubscribeStateChangeReasonStreamFailed404 = 5,
    kSubscribeStateChangeReasonOverStreamSubscribeLimit = 6,
    kSubscribeStateChangeReasonNoSubscribePermission = 7,
}

public enum AVSyncState
{
    kAVSyncStateAVStreamSyncBegin = 0,
    kAVSyncStateAudioStreamRemove = 1,
    kAVSyncStateVdieoStreamRemove = 2,
    kAVSyncStateSetAVSyncStreamId = 3,
}

public enum UserVisibilityChangeError
{
    kUserVisibilityChangeErrorOk = 0,
    kUserVisibilityChangeErrorUnknown = 1,
    kUserVisibilityChangeErrorTooManyVisibleUser = 2,
}

/// <summary>
/// Zero is success and all failures are negative, but they are not consecutive. A null key is -2
/// and an empty key is -400, so a check for a missing key has to cover both.
/// </summary>
public enum SetRoomExtraInfoResult
{
    kSetRoomExtraInfoResultSuccess = 0,
    kSetRoomExtraInfoResultErrorNotJoinRoom = -1,
    kSetRoomExtraInfoResultErrorKeyIsNull = -2,
    kSetRoomExtraInfoResultErrorValueIsNull = -3,
    kSetRoomExtraInfoResultResultUnknow = -99,
    kSetRoomExtraInfoResultErrorKeyIsEmpty = -400,
    kSetRoomExtraInfoResultErrorTooOften = -406,
    kSetRoomExtraInfoResultErrorSilentUser = -412,
    kSetRoomExtraInfoResultErrorKeyTooLong = -413,
    kSetRoomExtraInfoResultErrorValueTooLong = -414,
    kSetRoomExtraInfoResultErrorServer = -500,
}

public enum ForwardStreamState
{
    kForwardStreamStateIdle = 0,
    kForwardStreamStateSuccess = 1,
    kForwardStreamStateFailure = 2,
}

/// <summary>
/// Apart from OK, the codes lie between 1201 and 1205; they are positive, unlike the failures of
/// SetRoomExtraInfoResult, so a test for negative numbers finds no error here.
/// </summary>
public enum ForwardStreamError
{
    kForwardStreamErrorOK = 0,
    kForwardStreamErrorInvalidArgument = 1201,
    kForwardStreamErrorInvalidToken = 1202,
    kForwardStreamErrorResponse = 1203,
    kForwardStreamErrorRemoteKicked = 1204,
    kForwardStreamErrorNotSupport = 1205,
}

public enum ForwardStreamEvent
{
    kForwardStreamEventDisconnected = 0,
    kForwardStreamEventConnected = 1,
    kForwardStreamEventInterrupt = 2,
    kForwardStreamEventDstRoomUpdated = 3,
    kForwardStreamEventUnExpectAPICall = 4,
}

/// <summary>
/// RangeAudio.SetAttenuationModel takes this together with a coefficient and passes both to the
/// bridge unchanged.
/// </summary>
public enum AttenuationType
{
    kAttenuationTypeNone = 0,
    kAttenuationTypeLinear = 1,
    kAttenuationTypeExponential = 2,
}
