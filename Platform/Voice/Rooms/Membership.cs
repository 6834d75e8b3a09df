using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;

namespace Voice;

/// <summary>One stay in a room: announcing oneself, knowing the others, and the voices that go to and fro.</summary>
internal sealed class Membership
{
    private const long AnnouncementTicks = TimeSpan.TicksPerSecond;
    private const long SilenceTicks = 3 * AnnouncementTicks;

    /// <summary>A flood must not keep the lock for ever.</summary>
    private const int PacketsPerTurn = 256;

    private readonly Room _room;
    private readonly MemberSocket _socket;
    private readonly PacketSeal _seal;
    private readonly long _beganAt = SteadyClock.Ticks;
    private readonly List<Peer> _peers = [];
    private readonly byte[] _outgoing = new byte[PacketSeal.Size + Packet.Longest];

    /// <summary>One byte more, so that a longer packet is not cut to a valid one.</summary>
    private readonly byte[] _incoming = new byte[PacketSeal.Size + Packet.Longest + 1];

    private Announcement _own;
    private long _announcedAt;

    /// <summary>Packets since the last announcement that were no member's. Other rooms send some, too.</summary>
    private int _refused;
    private long _floodedAt = long.MinValue / 2;
    private RoomStatistics _statistics;

    internal Membership(Room room, MemberSocket socket, PacketSeal seal, string user, string extraInfo)
    {
        (_room, _socket, _seal) = (room, socket, seal);
        _own = new Announcement(Stopwatch.GetTimestamp(), IsSpeaking: false, user, extraInfo);
        AnnounceToAll();
    }

    internal string User => _own.User;

    internal int Port => MemberSocket.FirstPort + _socket.Seat;

    /// <summary>The same user has joined again, elsewhere.</summary>
    internal bool IsReplaced { get; private set; }

    internal void SetSpeaking(bool isSpeaking)
    {
        if (isSpeaking == _own.IsSpeaking)
            return;
        _own = _own with { IsSpeaking = isSpeaking };
        SendToPeers(PacketKind.Announcement, Packet.BodyOf(_own));
    }

    internal void Send(ReadOnlySpan<short> frame) => SendToPeers(PacketKind.Voice, MemoryMarshal.AsBytes(frame));

    /// <summary>
    /// Reads before it judges silence: when this program was held up, the others' announcements are waiting. In a flood
    /// they may be lost, so then silence tells nothing.
    /// </summary>
    internal void Serve()
    {
        long now = SteadyClock.Ticks;
        for (int i = 0; i < PacketsPerTurn && _socket.TryReceive(_incoming, out int length, out int seat); i++)
        {
            Span<byte> bytes = _incoming.AsSpan(0, length);
            if (seat >= 0 && _seal.TryOpen(bytes, seat, out UInt128 sender) && Packet.TryRead(bytes[PacketSeal.Size..], out Packet packet))
            {
                _statistics.BytesReceived += (uint)length;
                Receive(packet, sender, seat);
            }
            else if (++_refused > PacketsPerTurn)
            {
                _floodedAt = now;
            }
        }
        for (int i = _peers.Count - 1; i >= 0; i--)
        {
            if (now - Math.Max(_peers[i].HeardAt, _floodedAt) > SilenceTicks)
                Remove(_peers[i], Departure.Dropped);
        }
        if (now - _announcedAt >= AnnouncementTicks)
            AnnounceToAll();
    }

    internal void AddVoicesTo(Span<float> mix)
    {
        foreach (Peer peer in _peers)
            peer.Voice.AddTo(mix, _room.GainOf(peer.Announcement.User));
    }

    /// <summary>Drops what has not been played yet of those who are no longer heard.</summary>
    internal void ForgetUnheard()
    {
        foreach (Peer peer in _peers)
        {
            if (!_room.Hears(peer.Announcement.User))
                peer.Voice.Clear();
        }
    }

    internal RoomStatistics End()
    {
        // To all: someone may know of this member whose own announcement has not been read yet.
        SendToAll(PacketKind.Farewell, []);
        _socket.Dispose();
        _seal.Dispose();
        _statistics.Seconds = (uint)((SteadyClock.Ticks - _beganAt) / TimeSpan.TicksPerSecond);
        _statistics.Users = (uint)_peers.Count + 1;
        return _statistics;
    }

    private void Receive(Packet packet, UInt128 sender, int seat)
    {
        Peer? peer = PeerAt(seat);
        if (peer is null || peer.Number != sender)
        {
            if (packet.Kind == PacketKind.Announcement)
                Meet(new Peer(seat, sender, packet.ReadAnnouncement()), peer);
            return;
        }

        peer.HeardAt = SteadyClock.Ticks;
        if (packet.Kind == PacketKind.Farewell)
            Remove(peer, Departure.Quit);
        else if (packet.Kind == PacketKind.Announcement)
            SetSpeaking(peer, packet.ReadAnnouncement().IsSpeaking);
        else if (_room.Hears(peer.Announcement.User))
            peer.Voice.Write(packet.ReadFrame());
    }

    /// <param name="predecessor">Who had the newcomer's port, and so must be gone.</param>
    private void Meet(Peer newcomer, Peer? predecessor)
    {
        if (predecessor is not null)
            Remove(predecessor, Departure.Dropped);

        // Of two members with one user's name, the later stays.
        string user = newcomer.Announcement.User;
        if (user == _own.User)
        {
            IsReplaced |= newcomer.IsLaterThan(_own, _seal.Number);
            return;
        }
        if (_peers.Find(peer => peer.Announcement.User == user) is { } namesake)
        {
            if (!newcomer.IsLaterThan(namesake.Announcement, namesake.Number))
                return;
            Remove(namesake, Departure.Dropped);
        }

        _peers.Add(newcomer);
        Send(PacketKind.Announcement, Packet.BodyOf(_own), newcomer.Seat);
        int elapsed = int.CreateSaturating((SteadyClock.Ticks - _beganAt) / TimeSpan.TicksPerMillisecond);
        _room.Events.UserJoined(user, newcomer.Announcement.ExtraInfo, elapsed);
        SetSpeaking(newcomer, newcomer.Announcement.IsSpeaking);
    }

    private void SetSpeaking(Peer peer, bool isSpeaking)
    {
        if (isSpeaking != peer.IsSpeaking)
            _room.Events.UserSpeaks(peer.Announcement.User, peer.IsSpeaking = isSpeaking);
    }

    private void Remove(Peer peer, Departure departure)
    {
        _peers.Remove(peer);
        _room.Events.UserLeft(peer.Announcement.User, departure);
    }

    private Peer? PeerAt(int seat)
    {
        foreach (Peer peer in _peers)
        {
            if (peer.Seat == seat)
                return peer;
        }
        return null;
    }

    private void AnnounceToAll()
    {
        (_announcedAt, _refused) = (SteadyClock.Ticks, 0);
        _seal.HearAllPorts();
        SendToAll(PacketKind.Announcement, Packet.BodyOf(_own));
    }

    private void SendToAll(PacketKind kind, ReadOnlySpan<byte> body)
    {
        for (int seat = 0; seat < MemberSocket.Ports; seat++)
        {
            if (seat != _socket.Seat)
                Send(kind, body, seat);
        }
    }

    private void SendToPeers(PacketKind kind, ReadOnlySpan<byte> body)
    {
        foreach (Peer peer in _peers)
            Send(kind, body, peer.Seat);
    }

    private void Send(PacketKind kind, ReadOnlySpan<byte> body, int seat)
    {
        int length = new Packet(kind, body).WriteTo(_outgoing.AsSpan(PacketSeal.Size)).Length;
        Span<byte> bytes = _outgoing.AsSpan(0, PacketSeal.Size + length);
        _seal.Seal(bytes, seat);
        _socket.Send(bytes, seat);
        _statistics.BytesSent += (uint)bytes.Length;
    }

    private sealed class Peer(int seat, UInt128 number, Announcement announcement)
    {
        internal int Seat => seat;

        /// <summary>Drawn at random for each stay.</summary>
        internal UInt128 Number => number;

        /// <summary>The first one.</summary>
        internal Announcement Announcement => announcement;

        internal JitterBuffer Voice { get; } = new();

        internal long HeardAt { get; set; } = SteadyClock.Ticks;

        internal bool IsSpeaking { get; set; }

        internal bool IsLaterThan(Announcement other, UInt128 otherNumber) =>
            (announcement.JoinedAt, number).CompareTo((other.JoinedAt, otherNumber)) > 0;
    }
}
