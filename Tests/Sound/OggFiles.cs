using System.Buffers.Binary;
using SoundEngine;

namespace Tests.Sound;

/// <summary>Ogg files as no encoder writes them, with right checksums.</summary>
internal static class OggFiles
{
    /// <summary>The game's music, from an ordinary encoder: long and short blocks, on many pages.</summary>
    internal static byte[] Vorbis => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "StreamingAssets/Audio/Media/victory.wem"));

    /// <param name="pages">Each of at most 255 pieces of 255 bytes.</param>
    internal static byte[] Of(params (long Position, byte[][] Packets)[] pages) => [.. pages.SelectMany((content, number) =>
    {
        byte[] sizes = [.. content.Packets.SelectMany(static packet => Enumerable.Repeat((byte)255, packet.Length / 255).Append((byte)(packet.Length % 255)))];
        byte kind = (byte)(number == 0 ? 2 : number == pages.Length - 1 ? 4 : 0);
        byte[] page = [.. "OggS"u8, 0, kind, .. BitConverter.GetBytes(content.Position), 1, 0, 0, 0, .. BitConverter.GetBytes(number), 0, 0, 0, 0,
            checked((byte)sizes.Length), .. sizes, .. content.Packets.SelectMany(static packet => packet)];
        BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(22), OggStream.Checksum(page));
        return page;
    })];

    internal static (long Position, byte[][] Packets)[] PagesOf(byte[] file)
    {
        var stream = OggStream.Read(file);
        return [.. stream.Pages.Select((page, i) => (page.Position, stream.Packets[(i == 0 ? 0 : stream.Pages[i - 1].Packets)..page.Packets].ToArray()))];
    }
}
