/*
 * Finds the format and the sample chunk, checks the format, and converts all samples before it
 * returns; no task is started. SoundData judges channels, rate and length.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace SoundEngine;

/// <summary>Reads WAV files with whole numbers of 8 to 32 bits or with floats.</summary>
internal static class WaveReader
{
    private const int Pcm = 1;
    private const int Float = 3;
    private const int Extensible = 0xFFFE;

    /// <summary>Who writes to a pipe cannot go back to enter the size, and gives about 2 or 4 GB in its place, or 0.</summary>
    private const uint LeastOpenSize = 0x7FFF0000;

    internal static SoundData Read(ReadOnlySpan<byte> file)
    {
        ReadOnlySpan<byte> format = FindChunk(file, "fmt "u8), bytes = FindChunk(file, "data"u8);
        if (format.Length < 16)
            throw new InvalidDataException("the format is cut");
        int kind = ReadUInt16LittleEndian(format), channels = ReadUInt16LittleEndian(format[2..]), bits = ReadUInt16LittleEndian(format[14..]);
        // The extensible form keeps the real kind in the first two bytes of its subformat, at
        // offset 24.
        if (kind == Extensible && format.Length >= 26)
            kind = ReadUInt16LittleEndian(format[24..]);
        if ((kind, bits) is not ((Pcm, 8 or 16 or 24 or 32) or (Float, 32)))
            throw new InvalidDataException($"samples of kind {kind} with {bits} bits cannot be read");

        int size = bits / 8;
        // No channels would divide by zero here; with 1 instead, the constructor gets to refuse
        // them. An incomplete last frame is dropped: 10 bytes of 16-bit stereo make 2 frames.
        var data = new SoundData(channels, ReadInt32LittleEndian(format[4..]), bytes.Length / size / Math.Max(channels, 1));
        var frame = new float[channels];
        while (data.DecodedFrames < data.Frames)
        {
            for (int channel = 0; channel < channels; channel++, bytes = bytes[size..])
                frame[channel] = kind == Float ? ReadSingleLittleEndian(bytes) : ReadWhole(bytes, size);
            data.Append(frame);
        }
        return data;
    }

    /// <summary>
    /// 8-bit samples are unsigned around 128, the others signed. The sbyte carries the sign of 24
    /// bits upwards: FF FF FF gives -1 / 8388608.
    /// </summary>
    private static float ReadWhole(ReadOnlySpan<byte> bytes, int size) => size switch
    {
        1 => (bytes[0] - 128) / 128f,
        2 => ReadInt16LittleEndian(bytes) / 32768f,
        3 => (bytes[0] | bytes[1] << 8 | (sbyte)bytes[2] << 16) / 8388608f,
        _ => ReadInt32LittleEndian(bytes) / 2147483648f,
    };

    private static ReadOnlySpan<byte> FindChunk(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        for (long at = 12; at + 8 <= file.Length;)
        {
            ReadOnlySpan<byte> chunk = file[(int)at..];
            uint size = ReadUInt32LittleEndian(chunk[4..]);
            // An open size means all the rest of the file. Zero counts as open only if the RIFF
            // size does not fit the file either; otherwise the chunk is really empty.
            if (chunk.StartsWith("data"u8) && (size >= LeastOpenSize || size == 0 && ReadUInt32LittleEndian(file[4..]) != file.Length - 8))
                size = (uint)chunk.Length - 8;
            if (size > chunk.Length - 8)
                break;
            if (chunk.StartsWith(name))
                return chunk.Slice(8, (int)size);
            // Chunks start at even offsets: one of 5 bytes takes 8 + 5 + 1 = 14.
            at += 8 + size + size % 2;
        }
        throw new InvalidDataException("the file is cut");
    }
}
