/*
 * Holds the measurements that the room events deliver: totals for a room, network quality per
 * member, and sound and picture figures per stream. The stream records are built by nesting, with
 * a local or remote pair of audio and video stats inside one outer struct. Because fields are
 * matched to the library by position, a swap of two neighbours of the same type compiles and
 * merely mixes up the figures.
 */
namespace kelprtc;

// The order and the types of the fields are the library's C layout.

public struct RtcRoomStats
{
    public float tx_lostrate;
    public float rx_lostrate;
    public int rtt;
    public uint duration;
    /// <summary>
    /// A uint ends at 4,294,967,295, so a byte count above roughly 4.3 GB does not fit.
    /// </summary>
    public uint tx_bytes;
    public uint rx_bytes;
    public ushort tx_kbitrate;
    public ushort rx_kbitrate;
    /// <summary>
    /// From here the received rate comes before the sent one, unlike the pair above; the cellular
    /// pair at the end is sent first again. Keep the order as it is.
    /// </summary>
    public ushort rx_audio_kbitrate;
    public ushort tx_audio_kbitrate;
    public ushort rx_video_kbitrate;
    public ushort tx_video_kbitrate;
    public ushort rx_screen_kbitrate;
    public ushort tx_screen_kbitrate;
    public uint user_count;
    /// <summary>
    /// With doubles aligned to 8 bytes this starts at 48, not 44: six 4-byte fields take 24 bytes,
    /// eight ushorts 16 and user_count 4, and then 4 bytes of padding follow.
    /// </summary>
    public double cpu_app_usage;
    public double cpu_total_usage;
    public int tx_jitter;
    public int rx_jitter;
    public ushort tx_cellular_kbitrate;
    public ushort rx_cellular_kbitrate;
}

public struct NetworkQualityStats
{
    /// <summary>
    /// Tells the remote entries of a quality report apart, since they arrive together in one list.
    /// </summary>
    public string? uid;
    public double fraction_lost;
    public int rtt;
    public int total_bandwidth;
    public NetworkQuality tx_quality;
    public NetworkQuality rx_quality;
}

public struct LocalAudioStats
{
    public float audio_loss_rate;
    public int send_kbitrate;
    public int record_sample_rate;
    public int stats_interval;
    public int rtt;
    public int num_channels;
    public int sent_sample_rate;
    public int jitter;
    public int audio_device_loop_delay;
    /// <summary>
    /// One float and eight ints end at byte 36, so an 8-byte aligned double begins at 40 and the
    /// struct takes 48 bytes.
    /// </summary>
    public double encode_frame_rate;
}

public struct LocalVideoStats
{
    public int sent_kbitrate;
    public int input_frame_rate;
    public int sent_frame_rate;
    public int encoder_output_frame_rate;
    public int renderer_output_frame_rate;
    public int target_kbitrate;
    public int target_frame_rate;
    public int stats_interval;
    public float video_loss_rate;
    public int rtt;
    public int encoded_bitrate;
    public int encoded_frame_width;
    public int encoded_frame_height;
    public int encoded_frame_count;
    public VideoCodecType codec_type;
    public bool is_screen;
    public int jitter;
}

public struct LocalStreamStats
{
    public LocalAudioStats audio_stats;
    public LocalVideoStats video_stats;
    public NetworkQuality local_tx_quality;
    public NetworkQuality local_rx_quality;
    /// <summary>
    /// Separate from the flag of the same name inside video_stats; nothing here keeps the two in
    /// step.
    /// </summary>
    public bool is_screen;
}

public struct RemoteAudioStats
{
    public float audio_loss_rate;
    public int received_kbitrate;
    public int stall_count;
    public int stall_duration;
    /// <summary>
    /// A long among ints: the four fields before it take 16 bytes, so it needs no padding at this
    /// place. Inserting a single int above would add some.
    /// </summary>
    public long e2e_delay;
    public int playout_sample_rate;
    public int stats_interval;
    public int rtt;
    public int total_rtt;
    public int quality;
    public int jitter_buffer_delay;
    public int num_channels;
    public int received_sample_rate;
    public int frozen_rate;
    public int concealed_samples;
    public int concealment_event;
    public int dec_sample_rate;
    public int dec_duration;
    public int jitter;
    public double decode_frame_rate;
}

public struct RemoteVideoStats
{
    public int width;
    public int height;
    /// <summary>
    /// Third here but first in RemoteAudioStats, so the two layouts cannot be filled by the same
    /// positional code.
    /// </summary>
    public float video_loss_rate;
    public int received_kbitrate;
    public int decoder_output_frame_rate;
    public int renderer_output_frame_rate;
    public int stall_count;
    public int stall_duration;
    public long e2e_delay;
    public bool is_screen;
    public int stats_interval;
    public int rtt;
    public int frozen_rate;
    public int video_index;
    public int jitter;
}

public struct RemoteStreamStats
{
    /// <summary>
    /// Names the member that the figures belong to; LocalStreamStats has no such field because it
    /// concerns the local user.
    /// </summary>
    public string? uid;
    public RemoteAudioStats audio_stats;
    public RemoteVideoStats video_stats;
    public NetworkQuality remote_tx_quality;
    public NetworkQuality remote_rx_quality;
    public bool is_screen;
}
