using System.Numerics;

namespace SoundEngine;

/// <summary>Tells how many frames each packet of a Vorbis stream gives, without decoding it.</summary>
internal sealed class VorbisPacketLengths
{
    private const int MostModes = 64;
    private const int ModeCountBits = 6;

    /// <summary>A flag for the long block, 32 zeros, and the number of a mapping.</summary>
    private const int ModeBits = 41;

    /// <summary>The block size of each mode.</summary>
    private readonly int[] _blocks;
    private int _previousBlock;

    /// <param name="blockSizes">The byte of the first header that holds both as powers of two.</param>
    /// <param name="setup">The third header.</param>
    internal VorbisPacketLengths(byte blockSizes, byte[] setup)
    {
        // The modes stand last, before a closing 1. From the front only a decoder could find them.
        int lastByte = setup.AsSpan().LastIndexOfAnyExcept((byte)0);
        int end = lastByte < 0 ? 0 : lastByte * 8 + BitOperations.Log2(setup[lastByte]);
        int modes = 0;
        for (int count = 1, at = end - ModeBits; count <= MostModes && at >= ModeCountBits && Bits(setup, at + 1, 32) == 0; count++, at -= ModeBits)
        {
            if (Bits(setup, at - ModeCountBits, ModeCountBits) == count - 1)
                modes = count;
        }
        if (modes == 0)
            throw new InvalidDataException("the Vorbis headers are damaged");

        int shortBlock = 1 << (blockSizes & 15), longBlock = 1 << (blockSizes >> 4);
        _blocks = [.. Enumerable.Range(0, modes).Select(mode => Bits(setup, end - (modes - mode) * ModeBits, 1) == 0 ? shortBlock : longBlock)];
    }

    /// <summary>For the packets behind the headers, in order: each gives what lies between the last block's middle and its own.</summary>
    internal int Next(byte[] packet)
    {
        if (packet.Length == 0 || Bits(packet, 0, 1) != 0)
            return 0; // it holds no sound, and decoders pass it over
        int mode = Bits(packet, 1, BitOperations.Log2(BitOperations.RoundUpToPowerOf2((uint)_blocks.Length)));
        int block = mode < _blocks.Length ? _blocks[mode] : throw new InvalidDataException("a packet is damaged");
        int frames = _previousBlock == 0 ? 0 : (_previousBlock + block) / 4;
        _previousBlock = block;
        return frames;
    }

    /// <summary>Low bits come first.</summary>
    private static int Bits(byte[] bytes, int first, int count)
    {
        int value = 0;
        for (int i = 0; i < count; i++)
            value |= (bytes[(first + i) / 8] >> (first + i) % 8 & 1) << i;
        return value;
    }
}
