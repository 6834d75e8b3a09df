using static System.Buffers.Binary.BinaryPrimitives;

namespace SoundEngine;

/// <summary>The packets of an Ogg file's first stream, every page of which was there and unharmed.</summary>
/// <param name="Pages">How many packets have ended with each page, and the place in frames that it gives for the last of them.</param>
/// <param name="Bytes">Of all pages.</param>
internal sealed record OggStream(List<byte[]> Packets, List<(int Packets, long Position)> Pages, int Bytes)
{
    private const int HeaderBytes = 27;
    private const int ChecksumAt = 22;
    private const byte LastPage = 4;

    /// <summary>256 MB, which a file of any size may take.</summary>
    private const long SamplesForAnyFile = 64 << 20;

    /// <summary>Beyond those: about 4 kbit/s for stereo at 48 kHz, less than encoders take for anything but silence.</summary>
    private const long MostSamplesAByte = 200;

    private static readonly uint[] ChecksumTable = [.. Enumerable.Range(0, 256).Select(static value =>
    {
        uint rest = (uint)value << 24;
        for (int bit = 0; bit < 8; bit++)
            rest = (rest << 1) ^ (rest >> 31) * 0x04C11DB7;
        return rest;
    })];

    /// <exception cref="InvalidDataException">The file is cut or damaged.</exception>
    internal static OggStream Read(ReadOnlySpan<byte> file)
    {
        var packets = new List<byte[]>();
        var pages = new List<(int, long)>();
        var packet = new List<byte>();
        int fileBytes = file.Length;
        for (uint number = 0; ; number++)
        {
            ReadOnlySpan<byte> page = TakePage(ref file);
            if (!page.StartsWith("OggS"u8) || ReadUInt32LittleEndian(page[18..]) != number
                || ReadUInt32LittleEndian(page[ChecksumAt..]) != Checksum(page))
                throw new InvalidDataException($"page {number} is damaged");

            ReadOnlySpan<byte> sizes = page.Slice(HeaderBytes, page[HeaderBytes - 1]), body = page[(HeaderBytes + sizes.Length)..];
            foreach (byte size in sizes)
            {
                packet.AddRange(body[..size]);
                body = body[size..];
                if (size == byte.MaxValue)
                    continue; // the packet goes on
                packets.Add([.. packet]);
                packet.Clear();
            }
            pages.Add((packets.Count, ReadInt64LittleEndian(page[6..])));
            if ((page[5] & LastPage) != 0)
                return packets.Count > 0
                    ? new OggStream(packets, pages, fileBytes - file.Length)
                    : throw new InvalidDataException("the file is empty");
        }
    }

    /// <summary>
    /// Which of the frames that the packets give are the sound. The positions can only trim it: those of a recording that
    /// has joined a stream begin above 0, and what they put before 0 or leave out at the end was cut off.
    /// </summary>
    /// <param name="framesOf">Is asked for each packet behind the headers, in order.</param>
    /// <exception cref="InvalidDataException">A small file would fill the memory with silence.</exception>
    internal (long Skipped, long Frames) Measure(int headerPackets, int channels, Func<byte[], int> framesOf)
    {
        int[] frames = [.. Packets.Skip(headerPackets).Select(framesOf)];
        long FramesUpTo(int packets) => frames.Take(packets - headerPackets).Sum(static count => (long)count);
        long all = FramesUpTo(Packets.Count);
        if (all * channels > Math.Max(SamplesForAnyFile, Bytes * MostSamplesAByte))
            throw new InvalidDataException($"{Bytes} bytes are too few for {all * channels * sizeof(float) >> 20} MB of sound");

        (int firstPackets, long firstPosition) = Pages.Find(page => page.Packets > headerPackets);
        long start = firstPosition - FramesUpTo(firstPackets);
        if (firstPackets == Packets.Count)
            start = Math.Max(start, 0); // what a single page lacks, it lacks at its end
        long skipped = Math.Clamp(-start, 0, all);
        return (skipped, Math.Clamp(Pages[^1].Position - start, 0, all) - skipped);
    }

    /// <summary>Of a whole page, with zeros in the place of its own checksum.</summary>
    internal static uint Checksum(ReadOnlySpan<byte> page)
    {
        uint sum = 0;
        for (int i = 0; i < page.Length; i++)
            sum = (sum << 8) ^ ChecksumTable[(sum >> 24) ^ (i is >= ChecksumAt and < ChecksumAt + 4 ? 0u : page[i])];
        return sum;
    }

    private static ReadOnlySpan<byte> TakePage(ref ReadOnlySpan<byte> file)
    {
        int length = HeaderBytes + (file.Length >= HeaderBytes ? file[HeaderBytes - 1] : 0);
        if (length <= file.Length)
        {
            foreach (byte size in file[HeaderBytes..length])
                length += size;
        }
        if (length > file.Length)
            throw new InvalidDataException("the file is cut");
        ReadOnlySpan<byte> page = file[..length];
        file = file[length..];
        return page;
    }
}
