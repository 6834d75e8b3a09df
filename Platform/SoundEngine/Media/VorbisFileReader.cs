/*
 * Takes channels and rate from the first header and the length from the packets' block sizes, then
 * returns a SoundData that a task fills. The decoder is fed without positions, so the trimming at
 * both ends rests on the measured numbers.
 */
using NVorbis;
using static System.Buffers.Binary.BinaryPrimitives;

namespace SoundEngine;

/// <summary>Decodes Ogg Vorbis, mono or stereo.</summary>
internal static class VorbisFileReader
{
    private const int HeaderPackets = 3;
    private const int MostFramesInPacket = 4096;

    internal static SoundData Read(OggStream stream)
    {
        ReadOnlySpan<byte> head = stream.Packets[0];
        // The count is checked because the third header is read below, for the block sizes.
        if (head.Length < 30 || stream.Packets.Count < HeaderPackets || !head.StartsWith("\u0001vorbis"u8))
            throw new InvalidDataException("the file holds neither Vorbis nor Opus");
        if (head[11] is not (1 or 2))
            throw new InvalidDataException("only Vorbis with one or two channels can be read");

        (long skipped, long length) = stream.Measure(HeaderPackets, channels: head[11], new VorbisPacketLengths(head[28], stream.Packets[2]).Next);
        var data = new SoundData(head[11], ReadInt32LittleEndian(head[12..]), length, skipped);
        data.DecodeInBackground(() =>
        {
            using var decoder = new StreamDecoder(new VorbisPacketFeed(stream.Packets));
            var samples = new float[MostFramesInPacket * data.Channels];
            // The count is of single samples, not frames, so it is not multiplied by the channels
            // as for Opus.
            while (data.DecodedFrames < data.Frames && decoder.Read(samples, 0, samples.Length) is > 0 and var count)
                data.Append(samples.AsSpan(0, count));
        });
        return data;
    }
}
