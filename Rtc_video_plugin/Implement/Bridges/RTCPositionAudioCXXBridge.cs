using Engine.Native;

namespace kelprtc;

/// <summary>The voice library's functions for range audio. Values cross as in <see cref="RTCEngineCXXBridge"/>.</summary>
public static unsafe class RTCPositionAudioCXXBridge
{
    public const string libname = LibName.libname;

    private static readonly NativeFunction CXX_KelpRTCRangeAudioEnableRangeAudio = new(libname, "KelpRTCRangeAudioEnableRangeAudio");
    private static readonly NativeFunction CXX_KelpRTCRangeAudioUpdateReceiveRange = new(libname, "KelpRTCRangeAudioUpdateReceiveRange");
    private static readonly NativeFunction CXX_KelpRTCRangeAudioUpdatePosition = new(libname, "KelpRTCRangeAudioUpdatePosition");
    private static readonly NativeFunction CXX_KelpRTCRangeAudioSetAttenuationModel = new(libname, "KelpRTCRangeAudioSetAttenuationModel");
    private static readonly NativeFunction CXX_KelpRTCRangeAudioSetNoAttenuationFlags =
        new(libname, "KelpRTCRangeAudioSetNoAttenuationFlags");

    public static void EnableRangeAudio(nint rangeAudio, bool enable) =>
        ((delegate* unmanaged<nint, bool, void>)CXX_KelpRTCRangeAudioEnableRangeAudio.Address)(rangeAudio, enable);

    public static int UpdateReceiveRange(nint rangeAudio, ReceiveRange range) =>
        ((delegate* unmanaged<nint, ReceiveRange, int>)CXX_KelpRTCRangeAudioUpdateReceiveRange.Address)(rangeAudio, range);

    public static int RAUpdatePosition(nint rangeAudio, Position pos) =>
        ((delegate* unmanaged<nint, Position, int>)CXX_KelpRTCRangeAudioUpdatePosition.Address)(rangeAudio, pos);

    public static int SetAttenuationModel(nint rangeAudio, AttenuationType type, float coefficient) =>
        ((delegate* unmanaged<nint, AttenuationType, float, int>)CXX_KelpRTCRangeAudioSetAttenuationModel.Address)(
            rangeAudio, type, coefficient);

    /// <summary>The list crosses with a null pointer at its end.</summary>
    public static void SetNoAttenuationFlags(nint rangeAudio, string?[]? flags, int len)
    {
        string?[]? terminated = flags is null ? null : [.. flags, null];
        ((delegate* unmanaged<nint, string?[]?, int, void>)CXX_KelpRTCRangeAudioSetNoAttenuationFlags.Address)(rangeAudio, terminated, len);
    }
}
