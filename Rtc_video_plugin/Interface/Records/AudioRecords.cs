/*
 * Holds the sound frames, formats, recording settings and loudness reports that pass between the
 * program and the library. A frame exists in two shapes: one refers to foreign memory by address,
 * the other has managed arrays and can be kept. The loudness reports for local and remote streams
 * wrap the same AudioPropertiesInfo and differ only in how they name the stream.
 */
using System.Runtime.InteropServices;

namespace kelprtc;

// The order and the types of the fields are the library's C layout.

/// <summary>A frame of sound whose bytes lie in memory that somebody else owns. Sizes are in bytes.</summary>
public struct AudioFrameCallback
{
    public long TimestampUs;
    public AudioSampleRate SampleRate;
    public AudioChannel Channel;
    /// <summary>
    /// An address, not an array: at most DataSize bytes may be read from it, and nothing in this
    /// struct keeps that memory alive. Copy the bytes, for example into an AudioFrame, if they are
    /// needed after the owner lets go.
    /// </summary>
    public nint Data;
    public int DataSize;
    public nint ExtraInfo;
    public int ExtraInfoSize;
    public AudioFrameType FrameType;
    public bool IsMutedData;
}

/// <summary>A frame of sound that owns its bytes.</summary>
public struct AudioFrame
{
    public long TimestampUs;
    public AudioSampleRate SampleRate;
    public AudioChannel Channel;
    /// <summary>
    /// Null in a default frame, so test it before indexing; DataSize is a separate field that does
    /// not follow the array's length.
    /// </summary>
    public byte[]? Data;
    public int DataSize;
    public byte[]? ExtraInfo;
    public int ExtraInfoSize;
    public AudioFrameType FrameType;
    public bool IsMutedData;
}

public struct AudioFormat
{
    public AudioSampleRate SampleRate;
    public AudioChannel Channel;
    public int SamplesPerCall;
}

public struct AudioRecordingConfig
{
    public string? absolute_file_name;
    public AudioFrameSource frame_source;
    public AudioSampleRate sample_rate;
    public AudioChannel channel;
    public AudioQuality quality;
}

public struct AudioPropertiesConfig
{
    public int Interval;
    public bool EnableSpectrum;
    public bool EnableVad;
    public bool EnableVoicePitch;
    public AudioReportMode LocalMainReportModel;
    public AudioPropertiesMode AudioPropertiesMode;
    public float Smooth;
}

public struct AudioPropertiesInfo
{
    public int LinearVolume;
    public int NonlinearVolume;

    /// <summary>
    /// Lies inside the struct when marshalled, not behind a pointer: 257 floats of 4 bytes are 1028
    /// bytes. After two ints the array starts at byte 8, so Vad lies at 1036 and VoicePitch at
    /// 1040. Another SizeConst would shift both.
    /// </summary>
    [MarshalAs(UnmanagedType.ByValArray, SizeConst = 257)]
    public float[] Spectrum;

    public int Vad;
    public double VoicePitch;
}

public struct LocalAudioPropertiesInfo
{
    public StreamIndex StreamIndex;
    /// <summary>
    /// Embedded by value, so any change to the size of AudioPropertiesInfo also changes this struct
    /// and its remote counterpart.
    /// </summary>
    public AudioPropertiesInfo AudioPropertiesInfo;
}

public struct RemoteAudioPropertiesInfo
{
    public RemoteStreamKey StreamKey;
    public AudioPropertiesInfo AudioPropertiesInfo;
}

public struct VoiceEqualizationConfig
{
    public VoiceEqualizationBandFrequency frequency;
    public int gain;
}

public struct VoiceReverbConfig
{
    public float room_size;
    public float decay_time;
    public float damping;
    public float wet_gain;
    public float dry_gain;
    public float pre_delay;
}
