/*
 * Fixes the memory shape of each record by order and width: C# lays a struct's fields out as
 * declared, so moving, retyping or adding a parameter shifts whatever stands behind it. Text and
 * nint members hold bare addresses, so copying a record copies no text. RoomStatistics is filled
 * by Membership and handed by value to a room callback, and the slot structs are tables of
 * pointers picked by index.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Voice;

// The records of the C interface, as they lie in memory. Flags and enumerations are 32-bit numbers.

internal readonly record struct SoundFrame(
    long TimestampUs, int SampleRate, int Channel, nint Data, int DataSize, nint ExtraInfo, int ExtraInfoSize, int FrameType,
    int IsMutedData);

/// <summary>
/// Equality compares the address inside each Text, so the same id at two addresses makes unequal
/// keys.
/// </summary>
internal readonly record struct StreamKey(Text RoomId, Text UserId, int StreamIndex);

internal readonly record struct User(Text UserId, Text ExtraInfo);

internal readonly record struct EngineSetup(Text AppId, Text Params, Text NativeLoadPath, nint JApplicationContext, int IsGameScene);

internal readonly record struct LogSetup(Text LogPath, int LogLevel, int LogFileSize, Text LogFilenamePrefix);

internal readonly record struct RoomSetup(int GameRoomType, int GameSceneType);

internal readonly record struct ReportSetup(
    int Interval, int EnableSpectrum, int EnableVad, int EnableVoicePitch, int LocalMainReportModel, int AudioPropertiesMode, float Smooth);

internal readonly record struct SoundFormat(int SampleRate, int Channel, int SamplesPerCall);

internal readonly record struct RecordingSetup(Text AbsoluteFileName, int FrameSource, int SampleRate, int Channel, int Quality);

internal readonly record struct EqualizerBand(int Frequency, int Gain);

internal readonly record struct ReverbSetup(float RoomSize, float DecayTime, float Damping, float WetGain, float DryGain, float PreDelay);

internal readonly record struct EchoSetup(
    nint View, int EnableAudio, int EnableVideo, int AudioPropertiesReportInterval, Text Uid, Text RoomId, Text Token);

internal readonly record struct NetworkTime(long Timestamp);

internal readonly record struct HearingRange(int Min, int Max);

internal readonly record struct Place(float X, float Y, float Z);

internal readonly record struct Problem(Text ProblemDesc, nint RoomInfo, int RoomInfoCount);

internal readonly record struct ProblemRoom(Text RoomId, Text UserId);

/// <summary>Only what this library counts has a name; the rest is zero.</summary>
[StructLayout(LayoutKind.Explicit, Size = 80)]
internal struct RoomStatistics
{
    [FieldOffset(12)] public uint Seconds;
    /// <summary>
    /// Grows by the sealed length once per receiver: 100 bytes sent to 63 ports add 6300.
    /// </summary>
    [FieldOffset(16)] public uint BytesSent;
    [FieldOffset(20)] public uint BytesReceived;
    /// <summary>
    /// The peers at the end plus this member, so someone alone counts 1.
    /// </summary>
    [FieldOffset(40)] public uint Users;
}

[InlineArray(46)]
internal struct EngineSlots
{
    private nint _handler;
}

/// <summary>
/// 28 pointers back to back, 224 bytes where a pointer has 8; RoomEvents skips an entry that is
/// zero.
/// </summary>
[InlineArray(28)]
internal struct RoomSlots
{
    private nint _handler;
}
