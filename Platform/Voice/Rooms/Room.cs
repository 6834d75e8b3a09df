/*
 * Ties the caller's switches to one Membership at a time, which exists from a successful Join
 * until End. Switches may be set before joining: they are stored here, and the membership asks for
 * them through Hears and GainOf or is told by UpdateSpeaking. Serve has to be called again and
 * again while joined, since only there packets are read, silent peers dropped and announcements
 * renewed. What happens is reported through RoomEvents, and failures to the engine as well.
 */
namespace Voice;

/// <summary>A room as the program holds it: its switches, which outlast leaving, and the membership while it is joined.</summary>
internal sealed class Room
{
    private readonly VoiceEngine _engine;
    private readonly HashSet<string> _unheard = [];
    private readonly Dictionary<string, Volume> _userVolumes = [];
    private Membership? _membership;
    private bool _isMicrophoneOn;
    private bool _isSpeakerOn = true;
    private bool _sends = true;

    internal Room(VoiceEngine engine, string id)
    {
        _engine = engine;
        Id = id;
        Events = new RoomEvents(engine, id);
        Handle = Handles.Add(this, engine.Handle);
        // Handle must be assigned before this line, which passes it on; otherwise it would pass
        // zero.
        RangeAudio = Handles.Add(new object(), Handle);
    }

    internal string Id { get; }

    internal nint Handle { get; }

    /// <summary>Only a handle: range audio has no effect.</summary>
    internal nint RangeAudio { get; }

    internal RoomEvents Events { get; }

    internal Volume Volume { get; } = new();

    /// <summary>0 while the room is not joined.</summary>
    internal int Port => _membership?.Port ?? 0;

    internal bool IsJoined => _membership is not null;

    internal bool IsSpeaking => IsJoined && _isMicrophoneOn && _sends;

    internal bool IsListening => IsJoined && _isSpeakerOn;

    /// <summary>There is no server to check the token: any will do that is not empty.</summary>
    internal int Join(string? token, string? user, string? extraInfo)
    {
        // A second join only answers Refused, without an event, so the running stay is not
        // disturbed. The failures below go through Fail and are reported too.
        if (IsJoined)
            return Result.Refused;
        user ??= "";
        extraInfo ??= "";
        if (string.IsNullOrEmpty(token))
            return Fail(user, Result.InvalidToken);
        if (!Packet.IsUser(user) || !Packet.IsExtraInfo(extraInfo))
            return Fail(user, Result.InvalidUser);
        // Comes after the checks of the names, so a refused join never takes a port.
        if (MemberSocket.Open() is not { } socket)
            return Fail(user, Result.NoPort);

        // The constructor already announces this member, but others are met only in Serve, so the
        // Joined event is posted before any UserJoined.
        _membership = new Membership(this, socket, new PacketSeal(_engine.AppId, Id, socket.Seat), user, extraInfo);
        Events.StateChanged(user, RoomState.Joined, Result.Done);
        // The first announcement says "not speaking". If the microphone was switched on before
        // joining, this corrects the member's own record, which each newcomer and the next
        // announcement then get.
        UpdateSpeaking();
        return Result.Done;
    }

    internal void Leave() => End(RoomEvents.LeftByRequest);

    internal void Destroy()
    {
        // Leaving first says farewell and frees the port. Its events are dropped by Close if they
        // have not run by then.
        Leave();
        Events.Close();
        _engine.Remove(this);
        Handles.Take<Room>(Handle);
    }

    internal int EnableMicrophone(bool isOn)
    {
        _isMicrophoneOn = isOn;
        UpdateSpeaking();
        return Result.Done;
    }

    internal int EnableSending(bool isOn)
    {
        _sends = isOn;
        UpdateSpeaking();
        return Result.Done;
    }

    internal int EnableSpeaker(bool isOn)
    {
        _isSpeakerOn = isOn;
        // Clears waiting voices, so that old sound is not played when the speaker comes on again.
        _membership?.ForgetUnheard();
        return Result.Done;
    }

    /// <summary>Also for a user who has not come yet.</summary>
    internal int EnableReceiving(string? user, bool isOn)
    {
        if (string.IsNullOrEmpty(user))
            return Result.Refused;
        if (isOn)
            _unheard.Remove(user);
        else
            _unheard.Add(user);
        _membership?.ForgetUnheard();
        return Result.Done;
    }

    /// <inheritdoc cref="EnableReceiving"/>
    internal int SetVolume(string? user, int volume)
    {
        if (string.IsNullOrEmpty(user))
            return Result.Refused;
        // Keeps a volume that is already there and creates one only for a new name.
        _userVolumes.TryAdd(user, new Volume());
        return _userVolumes[user].Set(volume);
    }

    internal bool Hears(string user) => _isSpeakerOn && !_unheard.Contains(user);

    /// <summary>
    /// The two gains multiply: 0.5 for the room and 0.5 for the user give 0.25. A user without an
    /// entry counts as 1.
    /// </summary>
    internal float GainOf(string user) => Volume.Gain * (_userVolumes.GetValueOrDefault(user)?.Gain ?? 1);

    /// <summary>Takes what has arrived and keeps the membership alive.</summary>
    internal void Serve()
    {
        _membership?.Serve();
        // Ending waits until the membership's Serve has returned, because End disposes the socket
        // that its loop reads.
        if (_membership is { IsReplaced: true })
        {
            End(Result.DuplicateLogin);
            _engine.ReportError(Result.DuplicateLogin);
        }
    }

    internal void Speak(ReadOnlySpan<short> frame)
    {
        // IsSpeaking includes IsJoined, so the membership cannot be null below.
        if (IsSpeaking)
            _membership!.Send(frame);
    }

    internal void AddVoicesTo(Span<float> mix) => _membership?.AddVoicesTo(mix);

    private void UpdateSpeaking() => _membership?.SetSpeaking(IsSpeaking);

    private int Fail(string user, int code)
    {
        Events.StateChanged(user, RoomState.JoinFailed, code);
        _engine.ReportError(code);
        return code;
    }

    private void End(int reason)
    {
        // Ending twice does nothing, so Destroy after Leave posts no second pair of events.
        if (_membership is not { } ended)
            return;
        _membership = null;
        Events.StateChanged(ended.User, RoomState.Left, reason);
        Events.Left(ended.End());
    }
}
