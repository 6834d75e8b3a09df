using NVorbis;
using static System.Buffers.Binary.BinaryPrimitives;

namespace SoundEngine;

/// <summary>Decodes Ogg Vorbis.</summary>
internal static class VorbisFileReader
{
    private const int MostFramesInPacket = 4096;

    internal static SoundData Read(OggStream stream, byte[] file)
    {
        ReadOnlySpan<byte> head = stream.Packets[0];
        if (head.Length < 16 || !head.StartsWith("\u0001vorbis"u8))
            throw new InvalidDataException("the file holds neither Vorbis nor Opus");
        if (stream.EndPosition > (long)stream.Packets.Count * MostFramesInPacket)
            throw new InvalidDataException("the file is shorter than it says");

        var data = new SoundData(head[11], ReadInt32LittleEndian(head[12..]), stream.EndPosition);
        data.DecodeInBackground(() =>
        {
            using var reader = new VorbisReader(new MemoryStream(file), closeOnDispose: true);
            var samples = new float[MostFramesInPacket * data.Channels];
            while (data.DecodedFrames < data.Frames && reader.ReadSamples(samples, 0, samples.Length) is > 0 and var count)
                data.Append(samples.AsSpan(0, count));
        });
        return data;
    }
}
