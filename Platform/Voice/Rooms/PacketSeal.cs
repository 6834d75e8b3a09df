using System.Buffers.Binary;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Voice;

/// <summary>
/// Seals what one member sends and opens what reaches its port. The room's key follows from both names, so nobody else
/// can read or write a packet. Who keeps packets and sends them again gets nowhere either: each belongs to its sender's
/// port, to its receiver's and to one moment, and counts once.
/// </summary>
/// <remarks>
/// Ahead of the sealed content stand the member's number (16 bytes), the time (8) and the tag (16). Each stay has a key of
/// its own, from the room's and the number, with the time as nonce: it never comes twice.
/// </remarks>
internal sealed class PacketSeal : IDisposable
{
    internal const int Size = TagAt + TagSize;

    private const int TimeAt = 16;
    private const int TagAt = TimeAt + sizeof(long);
    private const int TagSize = 16;
    private const int NonceSize = 12;
    private const int KeySize = 32;

    /// <summary>On a busy machine packets may overtake each other by a few places.</summary>
    private const int RecentTimes = 8;

    /// <summary>A false packet costs much more than a true one, since its refusal is an exception.</summary>
    private const int MostFalsePackets = 16;

    private readonly byte[] _roomKey;
    private readonly byte[] _number = RandomNumberGenerator.GetBytes(TimeAt);
    private readonly AesGcm _ownKey;
    private readonly int _seat;
    private readonly Sender[] _senders = new Sender[MemberSocket.Ports];
    private long _lastTime;

    internal PacketSeal(string appId, string roomId, int seat)
    {
        _seat = seat;
        _roomKey = HKDF.Extract(HashAlgorithmName.SHA256, Encoding.UTF8.GetBytes($"voice 2\0{appId}\0{roomId}"), RunOfTheMachine());
        _ownKey = KeyOf(_number);

        // What was sent before this member came was not for it.
        long now = Stopwatch.GetTimestamp();
        foreach (ref Sender sender in _senders.AsSpan())
            sender.Times = [.. Enumerable.Repeat(now, RecentTimes)];
    }

    /// <summary>Drawn at random for each stay.</summary>
    internal UInt128 Number => BinaryPrimitives.ReadUInt128LittleEndian(_number);

    /// <summary>Seals the content that stands after the first <see cref="Size"/> bytes, for one receiver.</summary>
    internal void Seal(Span<byte> packet, int receiver)
    {
        _lastTime = Math.Max(Stopwatch.GetTimestamp(), _lastTime + 1);
        _number.CopyTo(packet);
        BinaryPrimitives.WriteInt64LittleEndian(packet[TimeAt..], _lastTime);

        Span<byte> nonce = stackalloc byte[NonceSize];
        packet[TimeAt..TagAt].CopyTo(nonce);
        Span<byte> content = packet[Size..];
        _ownKey.Encrypt(nonce, content, content, packet[TagAt..Size], [(byte)_seat, (byte)receiver]);
    }

    /// <summary>Opens a packet in place. False for one that no member of the room has sent to this one, and for an old one.</summary>
    internal bool TryOpen(Span<byte> packet, int seat, out UInt128 number)
    {
        number = 0;
        ref Sender sender = ref _senders[seat];
        if (packet.Length < Size || sender.FalsePackets >= MostFalsePackets)
            return false;
        long time = BinaryPrimitives.ReadInt64LittleEndian(packet[TimeAt..]);
        int oldest = Array.IndexOf(sender.Times, sender.Times.Min());
        if (time <= sender.Times[oldest] || sender.Times.Contains(time))
            return false;

        number = BinaryPrimitives.ReadUInt128LittleEndian(packet);
        AesGcm? known = number == sender.Number ? sender.Key : null;
        AesGcm key = known ?? KeyOf(packet[..TimeAt]);
        Span<byte> nonce = stackalloc byte[NonceSize];
        packet[TimeAt..TagAt].CopyTo(nonce);
        Span<byte> content = packet[Size..];
        try
        {
            key.Decrypt(nonce, content, packet[TagAt..Size], content, [(byte)seat, (byte)_seat]);
        }
        catch (AuthenticationTagMismatchException)
        {
            sender.FalsePackets++;
            if (known is null)
                key.Dispose();
            return false;
        }

        if (known is null)
            sender.Key?.Dispose();
        (sender.Number, sender.Key, sender.Times[oldest]) = (number, key, time);
        return true;
    }

    /// <summary>Once a second: opens packets again from ports that have sent too many false ones.</summary>
    internal void HearAllPorts()
    {
        foreach (ref Sender sender in _senders.AsSpan())
            sender.FalsePackets = 0;
    }

    public void Dispose()
    {
        _ownKey.Dispose();
        foreach (Sender sender in _senders)
            sender.Key?.Dispose();
    }

    /// <summary>Times begin anew when the machine does, so packets from before must not fit the key.</summary>
    private static byte[] RunOfTheMachine()
    {
        try
        {
            return File.ReadAllBytes("/proc/sys/kernel/random/boot_id");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return []; // a sandbox may hide it
        }
    }

    private AesGcm KeyOf(ReadOnlySpan<byte> number)
    {
        Span<byte> key = stackalloc byte[KeySize];
        HKDF.Expand(HashAlgorithmName.SHA256, _roomKey, key, number);
        return new AesGcm(key, TagSize);
    }

    /// <summary>Who has sent from a port.</summary>
    private struct Sender
    {
        internal UInt128 Number;
        internal AesGcm? Key;

        /// <summary>The latest that were accepted. What is older than all of them is too late.</summary>
        internal long[] Times;
        internal int FalsePackets;
    }
}
