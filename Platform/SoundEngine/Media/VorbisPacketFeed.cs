using NVorbis.Contracts;

namespace SoundEngine;

/// <summary>
/// Hands the decoder a stream's packets without their positions. It would trim the end by them, and can run for ever
/// when that takes more than the last packet.
/// </summary>
internal sealed class VorbisPacketFeed(List<byte[]> packets) : IPacketProvider
{
    private int _next;

    public bool CanSeek => false;

    public int StreamSerial => 0;

    public IPacket? PeekNextPacket() => _next < packets.Count ? new Packet(packets[_next]) : null;

    public IPacket? GetNextPacket() => _next < packets.Count ? new Packet(packets[_next++]) : null;

    public long SeekTo(long granulePos, int preRoll, GetPacketGranuleCount getPacketGranuleCount) => throw new NotSupportedException();

    public long GetGranuleCount() => throw new NotSupportedException();

    private sealed class Packet(byte[] bytes) : NVorbis.DataPacket
    {
        private int _read;

        protected override int TotalBits => bytes.Length * 8;

        public override void Reset()
        {
            _read = 0;
            base.Reset();
        }

        protected override int ReadNextByte() => _read < bytes.Length ? bytes[_read++] : -1;
    }
}
