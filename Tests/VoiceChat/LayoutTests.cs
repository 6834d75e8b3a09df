/*
 * Pins the unmanaged layout of the records and callback tables that pass between C# and the
 * library. A mismatch there would not fail to compile; fields would just be read from the wrong
 * bytes. The expected numbers are for a 64-bit process, where a pointer takes eight bytes.
 */
using System.Runtime.InteropServices;
using kelprtc;
using Xunit;

namespace Tests.VoiceChat;

public sealed class LayoutTests
{
    /// <summary>
    /// Each row gives a record, its size in bytes and the offsets of its public fields. Padding
    /// counts: LogConfig has fields at 0, 8, 12 and 16 and ends at 24. Nested records can be
    /// cross-checked: LocalStreamStats has fields at 48 and 116, which is the 48 of LocalAudioStats
    /// plus the 68 of LocalVideoStats. Changing a nested record therefore means changing the rows
    /// of those that hold it.
    /// </summary>
    [Theory]
    [InlineData(typeof(AudioFrameCallback), 56, "0 8 12 16 24 32 40 44 48")]
    [InlineData(typeof(SysStats), 72, "0 8 16 24 32 40 48 56 64")]
    [InlineData(typeof(AudioPropertiesInfo), 1048, "0 4 8 1036 1040")]
    [InlineData(typeof(LocalAudioPropertiesInfo), 1056, "0 8")]
    [InlineData(typeof(RemoteAudioPropertiesInfo), 1072, "0 24")]
    [InlineData(typeof(ServerACKMsg), 16, "0 8")]
    [InlineData(typeof(UserInfo), 16, "0 8")]
    [InlineData(typeof(RtcUser), 16, "0 8")]
    [InlineData(typeof(RemoteStreamKey), 24, "0 8 16")]
    [InlineData(typeof(RtcRoomStats), 80, "0 4 8 12 16 20 24 26 28 30 32 34 36 38 40 48 56 64 68 72 74")]
    [InlineData(typeof(NetworkQualityStats), 32, "0 8 16 20 24 28")]
    [InlineData(typeof(LocalAudioStats), 48, "0 4 8 12 16 20 24 28 32 40")]
    [InlineData(typeof(LocalVideoStats), 68, "0 4 8 12 16 20 24 28 32 36 40 44 48 52 56 60 64")]
    [InlineData(typeof(LocalStreamStats), 128, "0 48 116 120 124")]
    [InlineData(typeof(RemoteAudioStats), 88, "0 4 8 12 16 24 28 32 36 40 44 48 52 56 60 64 68 72 76 80")]
    [InlineData(typeof(RemoteVideoStats), 64, "0 4 8 12 16 20 24 28 32 40 44 48 52 56 60")]
    [InlineData(typeof(RemoteStreamStats), 176, "0 8 96 160 164 168")]
    [InlineData(typeof(ForwardStreamStateInfo), 16, "0 8 12")]
    [InlineData(typeof(ForwardStreamEventInfo), 16, "0 8")]
    [InlineData(typeof(EngineConfig), 40, "0 8 16 24 32")]
    [InlineData(typeof(LogConfig), 24, "0 8 12 16")]
    [InlineData(typeof(GameRoomConfig), 8, "0 4")]
    [InlineData(typeof(AudioPropertiesConfig), 28, "0 4 8 12 16 20 24")]
    [InlineData(typeof(AudioFormat), 12, "0 4 8")]
    [InlineData(typeof(AudioRecordingConfig), 24, "0 8 12 16 20")]
    [InlineData(typeof(VoiceEqualizationConfig), 8, "0 4")]
    [InlineData(typeof(VoiceReverbConfig), 24, "0 4 8 12 16 20")]
    [InlineData(typeof(EchoTestConfig), 48, "0 8 12 16 24 32 40")]
    [InlineData(typeof(NetworkTimeInfo), 8, "0")]
    [InlineData(typeof(ReceiveRange), 8, "0 4")]
    [InlineData(typeof(Position), 12, "0 4 8")]
    [InlineData(typeof(ProblemFeedbackRoomInfo), 16, "0 8")]
    [InlineData(typeof(ProblemFeedbackInfo), 24, "0 8 16")]
    public void A_record_lies_in_memory_as_the_library_expects(Type record, int size, string offsets)
    {
        Assert.Equal(size, Marshal.SizeOf(record));
        // Offsets are joined in the order reflection lists the fields, so ReceiveRange gives "0
        // 4". A private field would not be listed and would show only as a gap or a larger size.
        Assert.Equal(offsets, string.Join(' ', record.GetFields().Select(field => Marshal.OffsetOf(record, field.Name))));
    }

    /// <summary>
    /// In slots of eight bytes the sizes make 46 and 28, so a slot added or dropped on the C# side
    /// shows here.
    /// </summary>
    [Fact]
    public void The_callback_tables_have_their_sizes() =>
        Assert.Equal((368, 224), (Marshal.SizeOf<KelpRTCEngineCallback>(), Marshal.SizeOf<RTCKelpRTCRoomCallback>()));
}
