/*
 * Gives names to the negative numbers of the error event, as constants without any logic.
 */
namespace kelprtc;

/// <summary>The codes of the engine's error event.</summary>
public static class ErrorCode
{
    /// <summary>
    /// Constants are copied into the code that uses them, so callers must be built again after a
    /// value changes.
    /// </summary>
    public const int ERROR_CODE_INVALID_TOKEN = -1000;
    public const int ERROR_CODE_JOIN_ROOM = -1001;
    public const int ERROR_CODE_NO_PUBLISH_PERMISSION = -1002;
    public const int ERROR_CODE_NO_SUBSCRIBE_PERMISSION = -1003;
    public const int ERROR_CODE_DUPLICATE_LOGIN = -1004;
    public const int ERROR_CODE_APP_ID_NULL = -1005;
    public const int ERROR_CODE_KICKED_OUT = -1006;
    public const int ERROR_CODE_ROOM_ID_ILLEGAL = -1007;
    /// <summary>
    /// -1008 has no name here, and neither has -1012, so the values are written out. Counting down
    /// from -1000 would make this ninth constant -1008.
    /// </summary>
    public const int ERROR_CODE_TOKEN_EXPIRED = -1009;
    public const int ERROR_CODE_UPDATE_TOKEN_WITH_INVALID_TOKEN = -1010;
    public const int ERROR_CODE_ROOM_DISMISS = -1011;
    public const int ERROR_CODE_ROOM_ALREADY_EXIST = -1013;
    public const int ERROR_CODE_USER_ID_DIFFERENT = -1014;
    public const int ERROR_CODE_OVER_SUBSCRIBE_LIMIT = -1070;
    public const int ERROR_CODE_LOAD_SO_LIB = -1072;
    public const int ERROR_CODE_OVER_STREAM_PUBLISH_LIMIT = -1080;
    public const int ERROR_CODE_OVER_SCREEN_PUBLISH_LIMIT = -1081;
    public const int ERROR_CODE_OVER_VIDEO_PUBLISH_LIMIT = -1082;
    public const int ERROR_CODE_INVALID_AUDIO_SYNC_USERID_REPEATED = -1083;
    public const int ERROR_CODE_ABNORMAL_SERVER_STATUS = -1084;
}
