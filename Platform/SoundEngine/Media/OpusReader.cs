/*
 * Checks the first header and measures all packets before it returns, so damage found there is
 * thrown to the caller. Decoding then runs as a task that appends to the SoundData already handed
 * out.
 */
using Concentus;
using Concentus.Structs;
using static System.Buffers.Binary.BinaryPrimitives;

namespace SoundEngine;

/// <summary>Decodes Ogg Opus, mono or stereo.</summary>
internal static class OpusReader
{
    private const int Rate = 48000;
    private const int HeaderPackets = 2;
    /// <summary>
    /// 120 ms at 48000 Hz, the longest that an Opus packet can last.
    /// </summary>
    private const int MostFramesInPacket = 5760;

    /// <summary>A library of the system might decode a little differently from machine to machine.</summary>
    static OpusReader() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    internal static SoundData Read(OggStream stream)
    {
        byte[] head = stream.Packets[0];
        if (head.Length < 19 || head[9] is not (1 or 2) || head[18] != 0)
            throw new InvalidDataException("only Opus with one or two channels can be read");

        (long skipped, long length) = stream.Measure(HeaderPackets, channels: head[9], FramesOf);
        // The encoder's lead-in is counted in the measured length but is no part of the sound:
        // 48312 frames with a lead-in of 312 leave 48000, and the first 312 decoded are dropped.
        int leadIn = ReadUInt16LittleEndian(head.AsSpan(10));
        var data = new SoundData(head[9], Rate, length - leadIn, skipped + leadIn);
        data.DecodeInBackground(() =>
        {
            using IOpusDecoder decoder = OpusCodecFactory.CreateDecoder(Rate, data.Channels);
            // Signed, in 256ths of a decibel: -512 means 2 dB quieter.
            decoder.Gain = ReadInt16LittleEndian(head.AsSpan(16));
            var samples = new float[MostFramesInPacket * data.Channels];
            foreach (byte[] packet in stream.Packets.Skip(HeaderPackets))
                data.Append(samples.AsSpan(0, decoder.Decode(packet, samples, MostFramesInPacket) * data.Channels));
        });
        return data;
    }

    private static int FramesOf(byte[] packet) =>
        packet.Length > 0 && OpusPacketInfo.GetNumSamples(packet, Rate) is > 0 and var frames
            ? frames
            : throw new InvalidDataException("a packet is empty or damaged");
}
