using System.Buffers.Binary;
using System.Runtime.InteropServices;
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
/// What members send each other inside a <see cref="PacketSeal"/>: the kind (1 byte) and a body. That of an announcement is
/// the time of joining (8), whether the member speaks (1), the length of the user's id (1), the id and the extra
/// information; that of voice is one frame; a farewell has none.
/// </summary>
internal readonly ref struct Packet(PacketKind kind, ReadOnlySpan<byte> body)
{
    internal const int Longest = 1 + Samples.PerFrame * sizeof(short);

    private const int LongestText = byte.MaxValue;
    private const int SpeakingAt = 8;
    private const int UserLengthAt = 9;
    private const int TextsAt = 10;

    internal PacketKind Kind { get; } = kind;

    internal ReadOnlySpan<byte> Body { get; } = body;

    /// <summary>Others log the id, so it must not be able to write lines and colours of its own.</summary>
    internal static bool IsUser(string id) => id.Length > 0 && Encoding.UTF8.GetByteCount(id) <= LongestText && !id.Any(char.IsControl);

    internal static bool IsExtraInfo(string text) => Encoding.UTF8.GetByteCount(text) <= LongestText;

    /// <summary>False for an unknown kind, and for a length that is not the kind's.</summary>
    internal static bool TryRead(ReadOnlySpan<byte> bytes, out Packet packet)
    {
        packet = default;
        if (bytes.IsEmpty)
            return false;
        packet = new Packet((PacketKind)bytes[0], bytes[1..]);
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
        buffer[0] = (byte)Kind;
        Body.CopyTo(buffer[1..]);
        return buffer[..(1 + Body.Length)];
    }

    private static bool IsAnnouncement(ReadOnlySpan<byte> body)
    {
        if (body.Length <= TextsAt)
            return false;
        ReadOnlySpan<byte> texts = body[TextsAt..];
        int user = body[UserLengthAt];
        return texts.Length - user is >= 0 and <= LongestText && !texts.Contains((byte)0)
            && Utf8.IsValid(texts[..user]) && Utf8.IsValid(texts[user..]) && IsUser(Encoding.UTF8.GetString(texts[..user]));
    }
}
