/*
 * Lets C callers join, leave and end a room, and switch or adjust its sound. Handles come from
 * KelpRTCCreateGameRoom, and an entry finds its Room and uses it under one hold of Handles.Gate,
 * after the watcher has seen the arguments. Where the handle names no room, entries with a status
 * refuse, and those without one do nothing.
 */
using System.Runtime.InteropServices;

namespace Voice;

// Rooms.
internal static unsafe partial class Exports
{
    [UnmanagedCallersOnly]
    private static int KelpRTCJoinGameRoom(nint room, Text token, User info)
    {
        Watcher?.Invoke([room, token, info]);
        // The texts are read into strings for Join here, within the call. Its own status is passed
        // back as it is.
        lock (Handles.Gate)
            return Room(room)?.Join(token.Value, info.UserId.Value, info.ExtraInfo.Value) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static void KelpRTCLeaveGameRoom(nint room)
    {
        Watcher?.Invoke([room]);
        lock (Handles.Gate)
            Room(room)?.Leave();
    }

    [UnmanagedCallersOnly]
    private static void KelpRTCDestoryGameRoom(nint room)
    {
        Watcher?.Invoke([room]);
        lock (Handles.Gate)
            Room(room)?.Destroy();
    }

    [UnmanagedCallersOnly]
    private static nint KelpRTCGameGetRangeAudio(nint room)
    {
        Watcher?.Invoke([room]);
        // The 0 for an unknown room names nothing, as handles start at 1.
        lock (Handles.Gate)
            return Room(room)?.RangeAudio ?? 0;
    }

    [UnmanagedCallersOnly]
    private static void KelpRTCSetGameRoomEventHandler(nint room, RoomSlots callback)
    {
        Watcher?.Invoke([room, callback]);
        // The assignment takes place only if the room is found. It replaces the whole set of
        // callbacks, so slots left empty in the new one do not keep their old functions.
        lock (Handles.Gate)
            Room(room)?.Events.Slots = callback;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCGameEnableMicrophone(nint room, int enable)
    {
        Watcher?.Invoke([room, enable]);
        lock (Handles.Gate)
            return Room(room)?.EnableMicrophone(enable != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCGameEnableSpeakerphone(nint room, int enable)
    {
        Watcher?.Invoke([room, enable]);
        lock (Handles.Gate)
            return Room(room)?.EnableSpeaker(enable != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCGameEnableAudioSend(nint room, int enable)
    {
        Watcher?.Invoke([room, enable]);
        lock (Handles.Gate)
            return Room(room)?.EnableSending(enable != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCGameEnableAudioReceive(nint room, Text userId, int enable)
    {
        Watcher?.Invoke([room, userId, enable]);
        // Applies to the one user named, unlike the speaker switch, which takes no user.
        lock (Handles.Gate)
            return Room(room)?.EnableReceiving(userId.Value, enable != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCGameSetRemoteRoomAudioPlaybackVolume(nint room, int volume)
    {
        Watcher?.Invoke([room, volume]);
        lock (Handles.Gate)
            return Room(room)?.Volume.Set(volume) ?? Result.Refused;
    }

    /// <summary>
    /// Find also compares the kind, so an engine's handle gives null here. Call it with the gate
    /// held, since the table is a plain Dictionary.
    /// </summary>
    private static Room? Room(nint handle) => Handles.Find<Room>(handle);
}
