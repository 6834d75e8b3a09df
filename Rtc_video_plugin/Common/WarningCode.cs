/*
 * Gives names to the negative numbers of the warning event, in one block from -2000 and another
 * from -5001, as constants without any logic.
 */
namespace kelprtc;

/// <summary>The codes of the engine's warning event.</summary>
public static class WarningCode
{
    public const int WARNING_CODE_GET_ROOM_FAILED = -2000;
    /// <summary>
    /// Not the same number as ERROR_CODE_JOIN_ROOM, which is -1001. Some subjects have a code in
    /// both classes, so compare a warning with the constants of this one.
    /// </summary>
    public const int WARNING_CODE_JOIN_ROOM_FAILED = -2001;
    public const int WARNING_CODE_PUBLISH_STREAM_FAILED = -2002;
    public const int WARNING_CODE_SUBSCRIBE_STREAM_FAILED404 = -2003;
    public const int WARNING_CODE_SUBSCRIBE_STREAM_FAILED5XX = -2004;
    public const int WARNING_CODE_INVOKE_ERROR = -2005;
    /// <summary>
    /// The values have gaps, here at -2006 and later at -2008, -2012 and -5012. Keep each number
    /// written out, and do not use a code as an index.
    /// </summary>
    public const int WARNING_CODE_INVALID_EXPECT_MEDIA_SERVER_ADDRESS = -2007;
    public const int WARNING_CODE_PUBLISH_STREAM_FORBIDEN = -2009;
    public const int WARNING_CODE_SUBSCRIBE_STREAM_FORBIDEN = -2010;
    public const int WARNING_CODE_SEND_CUSTOM_MESSAGE = -2011;
    public const int WARNING_CODE_RECEIVE_USER_NOTIFY_STOP = -2013;
    public const int WARNING_CODE_USER_IN_PUBLISH = -2014;
    public const int WARNING_CODE_ROOM_ID_ALREADY_EXIST = -2015;
    public const int WARNING_CODE_OLD_ROOM_BEEN_REPLACED = -2016;
    public const int WARNING_CODE_IN_ECHO_TEST_MODE = -2017;
    /// <summary>
    /// The numbers jump here from -2017 to -5001, and the names turn from rooms and streams to
    /// permissions, devices and screen audio.
    /// </summary>
    public const int WARNING_CODE_NO_CAMERA_PERMISSION = -5001;
    public const int WARNING_CODE_NO_MICROPHONE_PERMISSION = -5002;
    public const int WARNING_CODE_RECODING_DEVICE_START_FAILED = -5003;
    public const int WARNING_CODE_PLAYOUT_DEVICE_START_FAILED = -5004;
    public const int WARNING_CODE_NO_RECORDING_DEVICE = -5005;
    public const int WARNING_CODE_NO_PLAYOUT_DEVICE = -5006;
    public const int WARNING_CODE_RECORDING_SILENCE = -5007;
    public const int WARNING_CODE_MEDIA_DEVICE_OPERATION_DENIED = -5008;
    public const int WARNING_CODE_SET_SCREEN_AUDIO_SOURCE_TYPE_FAILED = -5009;
    public const int WARNING_CODE_SET_SCREEN_STREAM_INDEX_FAILED = -5010;
    public const int WARNING_CODE_SET_SCREEN_STREAM_INVALID_VOICE_PITCH = -5011;
    public const int WARNING_CODE_INVALID_CALL_FOR_EXT_AUDIO = -5013;
    public const int WARNING_CODE_INVALID_REMOTE_STREAM_KEY = -5014;
}
