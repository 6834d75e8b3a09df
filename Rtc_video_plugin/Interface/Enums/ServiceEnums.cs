/*
 * Names the codes for logging, feedback, messages, connection, network tests and logout.
 * ProblemFeedbackOption is the only set of flags here; the others hold one value at a time.
 */
namespace kelprtc;

public enum LocalLogLevel
{
    kInfo = 0,
    kWarning = 1,
    kError = 2,
    kNone = 3,
}

/// <summary>
/// Each option is one bit, so options add up: AudioNotClear with NoAudio is 2 | 128 = 130. A new
/// option must take the next free power of two, 4096, or it would overlap others. HasFlag with None
/// is true for any value, so compare with None directly.
/// </summary>
[Flags]
public enum ProblemFeedbackOption
{
    kProblemFeedbackOptionNone = 0,
    kProblemFeedbackOptionOtherMessage = 1,
    kProblemFeedbackOptionAudioNotClear = 2,
    kProblemFeedbackOptionVideoNotClear = 4,
    kProblemFeedbackOptionNotSync = 8,
    kProblemFeedbackOptionAudioLagging = 16,
    kProblemFeedbackOptionVideoLagging = 32,
    kProblemFeedbackOptionDisconnected = 64,
    kProblemFeedbackOptionNoAudio = 128,
    kProblemFeedbackOptionNoVideo = 256,
    kProblemFeedbackOptionAudioStrength = 512,
    kProblemFeedbackOptionEcho = 1024,
    KFeedbackOptionEarBackDelay = 2048,
}

public enum MessageConfig
{
    kMessageConfigReliableOrdered = 0,
    kMessageConfigUnreliableOrdered = 1,
    kMessageConfigUnreliableUnordered = 2,
}

/// <summary>
/// Starts at 1, so an unset field matches no state. Connected and Reconnected are separate numbers,
/// and a test for a working connection has to accept both 3 and 5.
/// </summary>
public enum ConnectionState
{
    kConnectionStateDisconnected = 1,
    kConnectionStateConnecting = 2,
    kConnectionStateConnected = 3,
    kConnectionStateReconnecting = 4,
    kConnectionStateReconnected = 5,
    kConnectionStateLost = 6,
    kConnectionStateFailed = 7,
}

/// <summary>
/// Unknown is -1 and Disconnected is 0, so a test for "no network" should not treat them as one.
/// </summary>
public enum NetworkType
{
    kNetworkTypeUnknown = -1,
    kNetworkTypeDisconnected = 0,
    kNetworkTypeLAN = 1,
    kNetworkTypeWIFI = 2,
    kNetworkTypeMobile2G = 3,
    kNetworkTypeMobile3G = 4,
    kNetworkTypeMobile4G = 5,
    kNetworkTypeMobile5G = 6,
}

public enum NetworkDetectionLinkType
{
    kNetworkDetectionLinkTypeUp = 0,
    kNetworkDetectionLinkTypeDown = 1,
}

public enum NetworkDetectionStopReason
{
    kNetworkDetectionStopReasonUser = 0,
    kNetworkDetectionStopReasonTimeout = 1,
    kNetworkDetectionStopReasonConnectionLost = 2,
    kNetworkDetectionStopReasonStreaming = 3,
    kNetworkDetectionStopReasonInnerErr = 4,
}

public enum EchoTestResult
{
    kTestSuccess = 0,
    kTestTimeout = 1,
    kTestIntervalShort = 2,
    kAudioDeviceError = 3,
    kVideoDeviceError = 4,
    kAudioReceiveError = 5,
    kVideoReceiveError = 6,
    kInternalError = 7,
}

public enum LogoutReason
{
    kLogoutReasonLogout = 0,
    kLogoutReasonDuplicateLogin = 1,
}
