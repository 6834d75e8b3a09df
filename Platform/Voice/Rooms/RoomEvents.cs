/*
 * Turns what happens in a room into calls of native function pointers. Each event method gives
 * Post a slot and a lambda that casts the pointer to that slot's signature. Post queues the call
 * on the engine, where the texts are copied to native memory for just as long as the handler runs.
 */
namespace Voice;

/// <summary>
/// Handed to native code as a 32-bit number, Joined being 0, so the order of the members is part of
/// the interface.
/// </summary>
internal enum RoomState
{
    Joined,
    JoinFailed,
    Left,
}

internal enum Departure
{
    Quit,
    Dropped,
}

/// <summary>The callbacks of one room. Each is made later, on the engine's thread.</summary>
internal sealed unsafe class RoomEvents(VoiceEngine engine, string roomId)
{
    internal const int LeftByRequest = 2;

    /// <summary>
    /// Slot numbers are indexes into RoomSlots; each must stay paired with the signature its method
    /// casts to.
    /// </summary>
    private const int StateSlot = 0;
    private const int LeftSlot = 1;
    private const int UserJoinedSlot = 3;
    private const int UserLeftSlot = 4;
    private const int UserSpeaksSlot = 11;

    /// <summary>
    /// Volatile because it may be set on one thread and read on the engine's.
    /// </summary>
    private volatile bool _isClosed;

    internal RoomSlots Slots { get; set; }

    /// <summary>Drops what is still on its way: a new room with the same id would take it for its own.</summary>
    internal void Close() => _isClosed = true;

    internal void StateChanged(string user, RoomState state, int reason) => Post(StateSlot, user, (handler, room, name) =>
        ((delegate* unmanaged<Text, Text, RoomState, int, void>)handler)(room, name, state, reason));

    /// <summary>
    /// This callback names no user, so an empty name is passed and ignored.
    /// </summary>
    internal void Left(RoomStatistics statistics) => Post(LeftSlot, "", (handler, room, _) =>
        ((delegate* unmanaged<Text, RoomStatistics, void>)handler)(room, statistics));

    /// <param name="elapsed">Milliseconds since this member joined.</param>
    internal void UserJoined(string user, string extraInfo, int elapsed) => Post(UserJoinedSlot, user, (handler, room, name) =>
    {
        using var extra = new TextCopy(extraInfo);
        ((delegate* unmanaged<Text, User, int, void>)handler)(room, new User(name, extra), elapsed);
    });

    internal void UserLeft(string user, Departure departure) => Post(UserLeftSlot, user, (handler, room, name) =>
        ((delegate* unmanaged<Text, Text, Departure, void>)handler)(room, name, departure));

    internal void UserSpeaks(string user, bool speaks) => Post(UserSpeaksSlot, user, (handler, room, name) =>
        ((delegate* unmanaged<Text, Text, int, void>)handler)(room, name, speaks ? 1 : 0));

    private void Post(int slot, string user, Action<nint, Text, Text> call)
    {
        // Read when the event is posted: changing Slots later does not redirect events already
        // queued.
        nint handler = Slots[slot];
        engine.Post(() =>
        {
            // Tested when the call runs, not when it is posted, so that Close also stops queued
            // events.
            if (handler == 0 || _isClosed)
                return;
            using TextCopy room = new(roomId), name = new(user);
            call(handler, room, name);
        });
    }
}
