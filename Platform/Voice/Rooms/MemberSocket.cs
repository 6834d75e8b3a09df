using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Voice;

/// <summary>A UDP socket on the loopback address. Members find each other because all have their ports in one small range.</summary>
internal sealed class MemberSocket : IDisposable
{
    /// <summary>Below the ports that the system hands out by itself.</summary>
    internal const int FirstPort = 24610;
    internal const int Ports = 64;

    private static readonly SocketAddress[] Addresses =
        [.. Enumerable.Range(FirstPort, Ports).Select(static port => new IPEndPoint(IPAddress.Loopback, port).Serialize())];

    private readonly Socket _socket;
    private readonly SocketAddress _sender = new(AddressFamily.InterNetwork);

    private MemberSocket(Socket socket, int seat) => (_socket, Seat) = (socket, seat);

    /// <summary>The port's place in the range.</summary>
    internal int Seat { get; }

    /// <summary>Null when no port of the range can be had.</summary>
    internal static MemberSocket? Open()
    {
        // Beginning anywhere seldom meets a port that is taken, or one that others still send to.
        int first = Random.Shared.Next(Ports);
        for (int i = 0; i < Ports; i++)
        {
            int seat = (first + i) % Ports;
            Socket? socket = null;
            try
            {
                socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
                socket.Bind(new IPEndPoint(IPAddress.Loopback, FirstPort + seat));
                return new MemberSocket(socket, seat);
            }
            catch (SocketException)
            {
                socket?.Dispose();
            }
        }
        return null;
    }

    internal void Send(ReadOnlySpan<byte> packet, int seat)
    {
        try
        {
            _socket.SendTo(packet, SocketFlags.None, Addresses[seat]);
        }
        catch (SocketException)
        {
            // Like any other packet that is lost.
        }
    }

    /// <summary>Never waits; false when nothing has arrived.</summary>
    /// <param name="seat">The sender's, or -1 for a packet that cannot be a member's.</param>
    internal bool TryReceive(Span<byte> buffer, out int length, out int seat)
    {
        (length, seat) = (0, -1);
        if (!_socket.Poll(0, SelectMode.SelectRead))
            return false;
        try
        {
            length = _socket.ReceiveFrom(buffer, SocketFlags.None, _sender);
        }
        catch (SocketException)
        {
            return true; // too long, or word that a port is closed
        }

        int place = BinaryPrimitives.ReadUInt16BigEndian(_sender.Buffer.Span[2..]) - FirstPort;
        if (place is >= 0 and < Ports && _sender.Equals(Addresses[place]))
            seat = place;
        return true;
    }

    public void Dispose() => _socket.Dispose();
}
