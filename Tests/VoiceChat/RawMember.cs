using Voice;

namespace Tests.VoiceChat;

/// <summary>A program that makes its packets by itself. Without the room's names it is a stranger.</summary>
internal sealed class RawMember : IDisposable
{
    private readonly MemberSocket _socket = MemberSocket.Open()!;
    private readonly PacketSeal _seal;

    internal RawMember(string appId, string roomId) => _seal = new PacketSeal(appId, roomId, _socket.Seat);

    internal static byte[] ContentOf(PacketKind kind, ReadOnlySpan<byte> body) => new Packet(kind, body).WriteTo(new byte[1 + body.Length]).ToArray();

    internal static byte[] Announce(string user) => ContentOf(PacketKind.Announcement, Packet.BodyOf(new(0, true, user, "line\nline")));

    /// <summary>Sends the content sealed, and has the receiver read it.</summary>
    internal void Send(ReadOnlySpan<byte> content, Member receiver)
    {
        byte[] packet = [.. new byte[PacketSeal.Size], .. content];
        _seal.Seal(packet, receiver.Port - MemberSocket.FirstPort);
        SendBare(packet, receiver);
    }

    internal void SendBare(ReadOnlySpan<byte> packet, Member receiver)
    {
        _socket.Send(packet, receiver.Port - MemberSocket.FirstPort);
        receiver.Serve();
    }

    public void Dispose()
    {
        _socket.Dispose();
        _seal.Dispose();
    }
}
