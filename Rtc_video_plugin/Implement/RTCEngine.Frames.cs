using System.Runtime.InteropServices;
using Bridge = kelprtc.RTCEngineCXXBridge;

namespace kelprtc;

// Sound that the program supplies or plays itself. These calls come many times a second and are not reported.
public sealed partial class RTCEngine
{
    /// <summary>Copies the frame's bytes. A null pointer and a negative size read as empty.</summary>
    public static void ConvertAudioFrameCallback2AudioFrame(in AudioFrameCallback source, out AudioFrame target)
    {
        byte[] data = RTCUtils.ReadBytes(source.Data, source.DataSize);
        byte[] extraInfo = RTCUtils.ReadBytes(source.ExtraInfo, source.ExtraInfoSize);
        target = new AudioFrame
        {
            TimestampUs = source.TimestampUs,
            SampleRate = source.SampleRate,
            Channel = source.Channel,
            Data = data,
            DataSize = data.Length,
            ExtraInfo = extraInfo,
            ExtraInfoSize = extraInfo.Length,
            FrameType = source.FrameType,
            IsMutedData = source.IsMutedData,
        };
    }

    /// <summary>Points into the frame's arrays, which the caller has pinned. False, with a warning, when a size does not fit its array.</summary>
    public static bool ConvertAudioFrame2AudioFrameCallback(in AudioFrame source, ref AudioFrameCallback target)
    {
        if (!RTCUtils.CheckLength(source.DataSize, source.Data) || !RTCUtils.CheckLength(source.ExtraInfoSize, source.ExtraInfo))
            return false;
        target = new AudioFrameCallback
        {
            TimestampUs = source.TimestampUs,
            SampleRate = source.SampleRate,
            Channel = source.Channel,
            Data = source.DataSize == 0 ? 0 : Marshal.UnsafeAddrOfPinnedArrayElement(source.Data!, 0),
            DataSize = source.DataSize,
            ExtraInfo = source.ExtraInfoSize == 0 ? 0 : Marshal.UnsafeAddrOfPinnedArrayElement(source.ExtraInfo!, 0),
            ExtraInfoSize = source.ExtraInfoSize,
            FrameType = source.FrameType,
            IsMutedData = source.IsMutedData,
        };
        return true;
    }

    public unsafe int PushExternalAudioFrame(AudioFrame frame)
    {
        if (!HasEngine())
            return -1;
        fixed (byte* data = frame.Data, extraInfo = frame.ExtraInfo)
        {
            AudioFrameCallback lent = default;
            return ConvertAudioFrame2AudioFrameCallback(frame, ref lent) ? Bridge.PushExternalAudioFrame(_videoEngine, ref lent) : -1;
        }
    }

    /// <param name="frame">Names the format and the room for the samples, and comes back as the library left it.</param>
    public int PullExternalAudioFrame(ref AudioFrameCallback frame) =>
        HasEngine() && RTCUtils.CheckLength(frame.DataSize, int.MaxValue) && RTCUtils.CheckLength(frame.ExtraInfoSize, int.MaxValue)
            ? Bridge.PullExternalAudioFrame(_videoEngine, ref frame)
            : -1;
}
