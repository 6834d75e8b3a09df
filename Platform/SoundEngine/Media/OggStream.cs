using static System.Buffers.Binary.BinaryPrimitives;

namespace SoundEngine;

/// <summary>The packets of an Ogg file with one stream, every page of which was there and unharmed.</summary>
/// <param name="EndPosition">The stream's last place, in frames.</param>
internal sealed record OggStream(List<byte[]> Packets, long EndPosition)
{
    private const int HeaderBytes = 27;
    private const int ChecksumAt = 22;
    private const byte LastPage = 4;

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
        var packet = new List<byte>();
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
            if ((page[5] & LastPage) != 0)
                return packets.Count > 0
                    ? new OggStream(packets, ReadInt64LittleEndian(page[6..]))
                    : throw new InvalidDataException("the file is empty");
        }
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
