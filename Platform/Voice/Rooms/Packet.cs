using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.Unicode;

namespace Voice;

internal enum PacketKind : byte
{
    Announcement = 1,
    Voice,
    Farewell,
}

/// <summary>What a member says of itself.</summary>
/// <param name="JoinedAt">On the machine's steady counter, which all its programs share.</param>
internal readonly record struct Announcement(long JoinedAt, bool IsSpeaking, string User, string ExtraInfo);

/// <summary>
/// What members send each other: the room's key (16 bytes), the sender's number (8), the kind (1), and a body. That of an
/// announcement is the time of joining (8), whether the member speaks (1), the length of the user's id (1), the id and
/// the extra information; that of voice is one frame; a farewell has none.
/// </summary>
internal readonly ref struct Packet(UInt128 room, long sender, PacketKind kind, ReadOnlySpan<byte> body)
{
    internal const int LongestText = byte.MaxValue;
    internal const int Longest = HeaderSize + Samples.PerFrame * sizeof(short);

    private const int SenderAt = 16;
    private const int KindAt = 24;
    private const int HeaderSize = 25;

    private const int SpeakingAt = 8;
    private const int UserLengthAt = 9;
    private const int TextsAt = 10;

    internal UInt128 Room { get; } = room;

    internal long Sender { get; } = sender;

    internal PacketKind Kind { get; } = kind;

    internal ReadOnlySpan<byte> Body { get; } = body;

    /// <summary>Announcements go to every port of the range, so they carry a digest and not the names.</summary>
    internal static UInt128 KeyOf(string appId, string roomId) =>
        BinaryPrimitives.ReadUInt128LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes($"voice 1\0{appId}\0{roomId}")));

    /// <summary>False for an unknown kind, and for a length that is not the kind's.</summary>
    internal static bool TryRead(ReadOnlySpan<byte> bytes, out Packet packet)
    {
        packet = default;
        if (bytes.Length < HeaderSize)
            return false;
        long sender = BinaryPrimitives.ReadInt64LittleEndian(bytes[SenderAt..]);
        packet = new Packet(BinaryPrimitives.ReadUInt128LittleEndian(bytes), sender, (PacketKind)bytes[KindAt], bytes[HeaderSize..]);
        return packet.Kind switch
        {
            PacketKind.Announcement => IsAnnouncement(packet.Body),
            PacketKind.Voice => bytes.Length == Longest,
            PacketKind.Farewell => packet.Body.IsEmpty,
            _ => false,
        };
    }

    internal static byte[] BodyOf(Announcement announcement)
    {
        byte[] user = Encoding.UTF8.GetBytes(announcement.User);
        byte[] body = [.. new byte[TextsAt], .. user, .. Encoding.UTF8.GetBytes(announcement.ExtraInfo)];
        BinaryPrimitives.WriteInt64LittleEndian(body, announcement.JoinedAt);
        body[SpeakingAt] = announcement.IsSpeaking ? (byte)1 : (byte)0;
        body[UserLengthAt] = (byte)user.Length;
        return body;
    }

    internal Announcement ReadAnnouncement()
    {
        int userEnd = TextsAt + Body[UserLengthAt];
        string user = Encoding.UTF8.GetString(Body[TextsAt..userEnd]), extraInfo = Encoding.UTF8.GetString(Body[userEnd..]);
        return new Announcement(BinaryPrimitives.ReadInt64LittleEndian(Body), Body[SpeakingAt] != 0, user, extraInfo);
    }

    internal ReadOnlySpan<short> ReadFrame() => MemoryMarshal.Cast<byte, short>(Body);

    /// <summary>Answers the part of the buffer that it has filled.</summary>
    internal Span<byte> WriteTo(Span<byte> buffer)
    {
        BinaryPrimitives.WriteUInt128LittleEndian(buffer, Room);
        BinaryPrimitives.WriteInt64LittleEndian(buffer[SenderAt..], Sender);
        buffer[KindAt] = (byte)Kind;
        Body.CopyTo(buffer[HeaderSize..]);
        return buffer[..(HeaderSize + Body.Length)];
    }

    private static bool IsAnnouncement(ReadOnlySpan<byte> body)
    {
        if (body.Length <= TextsAt)
            return false;
        ReadOnlySpan<byte> texts = body[TextsAt..];
        int user = body[UserLengthAt];
        return user > 0 && texts.Length - user is >= 0 and <= LongestText && !texts.Contains((byte)0) && Utf8.IsValid(texts);
    }
}
