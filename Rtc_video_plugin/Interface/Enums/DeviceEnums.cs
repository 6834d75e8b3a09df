/*
 * Names the codes for audio routes, devices and their states, errors and warnings. The device
 * delegates carry a type together with a state, an error or a warning, and these enums give those
 * numbers their meaning. Several of them have gaps or lack a zero, so code should not loop over a
 * range of numbers or assume that an unset field has a name.
 */
namespace kelprtc;

/// <summary>
/// Zero has no name: Default is -1 and the real routes start at 1. An unset field therefore equals
/// none of these members.
/// </summary>
public enum AudioRouteDevice
{
    kAudioRouteDefault = -1,
    kAudioRouteDeviceHeadset = 1,
    kAudioRouteDeviceEarpiece = 2,
    kAudioRouteDeviceSpeakerphone = 3,
    kAudioRouteDeviceHeadsetBluetooth = 4,
    kAudioRouteDeviceHeadsetUSB = 5,
}

/// <summary>
/// Zero is the render device, so an unset field looks like a playback device; Unknown has to be
/// assigned explicitly.
/// </summary>
public enum RTCAudioDeviceType
{
    kRTCAudioDeviceTypeUnknown = -1,
    kRTCAudioDeviceTypeRenderDevice = 0,
    kRTCAudioDeviceTypeCaptureDevice = 1,
    kRTCAudioDeviceTypeScreenCaptureDevice = 2,
}

/// <summary>
/// The numbers run from 1 to 5 and from 10 to 16, with no zero. A default value matches no state,
/// not even Stopped.
/// </summary>
public enum MediaDeviceState
{
    kMediaDeviceStateStarted = 1,
    kMediaDeviceStateStopped = 2,
    kMediaDeviceStateRuntimeError = 3,
    kMediaDeviceStatePaused = 4,
    kMediaDeviceStateResumed = 5,
    kMediaDeviceStateAdded = 10,
    kMediaDeviceStateRemoved = 11,
    kMediaDeviceStateInterruptionBegan = 12,
    kMediaDeviceStateInterruptionEnded = 13,
    kMediaDeviceStateBecomeSystemDefault = 14,
    kMediaDeviceStateResignSystemDefault = 15,
    kMediaDeviceStateListUpdated = 16,
}

public enum MediaDeviceError
{
    kMediaDeviceErrorOK = 0,
    kMediaDeviceErrorDeviceNoPermission = 1,
    kMediaDeviceErrorDeviceBusy = 2,
    kMediaDeviceErrorDeviceFailure = 3,
    kMediaDeviceErrorDeviceNotFound = 4,
    kMediaDeviceErrorDeviceDisconnected = 5,
    kMediaDeviceErrorDeviceNoCallback = 6,
    kMediaDeviceErrorDeviceUNSupportFormat = 7,
    kMediaDeviceErrorDeviceNotFindGroupId = 8,
    kMediaDeviceErrorDeviceNotAvailableInBackground = 9,
    kMediaDeviceErrorDeviceVideoInUseByAnotherClient = 10,
    kMediaDeviceErrorDeviceNotAvailableWithMultipleForegroundApps = 11,
    kMediaDeviceErrorDeviceNotAvailableDueToSystemPressure = 12,
    kMediaDeviceErrorAudioServerNeedRestart = 13,
}

/// <summary>
/// The numbers 5 to 9 and 19 are unused. Some conditions come as a pair, such as 3 and 4 or 14 and
/// 15, where the second reports that the first has ended, so a handler that shows the first should
/// clear it on the second.
/// </summary>
public enum MediaDeviceWarning
{
    kMediaDeviceWarningOK = 0,
    kMediaDeviceWarningOperationDenied = 1,
    kMediaDeviceWarningCaptureSilence = 2,
    kMediaDeviceWarningAndroidSysSilence = 3,
    kMediaDeviceWarningAndroidSysSilenceDisappear = 4,
    kMediaDeviceWarningDetectClipping = 10,
    kMediaDeviceWarningDetectLeakEcho = 11,
    kMediaDeviceWarningDetectLowSNR = 12,
    kMediaDeviceWarningDetectInsertSilence = 13,
    kMediaDeviceWarningCaptureDetectSilence = 14,
    kMediaDeviceWarningCaptureDetectSilenceDisappear = 15,
    kMediaDeviceWarningCaptureDetectHowling = 16,
    kMediaDeviceWarningSuddenImpluseDetected = 17,
    kMediaDeviceWarningSquareWavSoundDetected = 18,
    kMediaDeviceWarningSetAudioRouteInvalidScenario = 20,
    kMediaDeviceWarningSetAudioRouteNotExists = 21,
    kMediaDeviceWarningSetAudioRouteFailedByPriority = 22,
    kMediaDeviceWarningSetAudioRouteNotVoipMode = 23,
    kMediaDeviceWarningSetAudioRouteDeviceNotStart = 24,
    kMediaDeviceWarningSetBluetoothModeScenarioUnsupport = 25,
    kMediaDeviceWarningSetBluetoothModeUnsupport = 26,
    kMediaDeviceWarningRecordingUseSilentDevice = 27,
    kMediaDeviceWarningPlayoutUseSilentDevice = 28,
    kMediaDeviceWarningRecordingAllProcess = 29,
    kMediaDeviceWarningRecordingAllProcessFailed = 30,
}

/// <summary>
/// Zero is Canceled and Normal is 2, so the usual test of zero for success does not work here.
/// </summary>
public enum HardwareEchoDetectionResult
{
    kHardwareEchoDetectionResultCanceled = 0,
    kHardwareEchoDetectionResultUnknown = 1,
    kHardwareEchoDetectionResultNormal = 2,
    kHardwareEchoDetectionResultPoor = 3,
}
