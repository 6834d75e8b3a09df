/*
 * Plays one participant of a voice room for the tests: it creates an engine and a room, turns the
 * callbacks into short texts, and pushes and pulls sound as arrays of samples. Callbacks may come
 * on the library's thread, so the texts go into a concurrent queue that the tests read and wait
 * on. Serve and Port reach the library's own room object through its handle, under the library's
 * lock. Hear serves the room before it pulls, so packets that have already arrived count.
 */
using System.Collections.Concurrent;
using kelprtc;
using Voice;
using EngineCalls = kelprtc.RTCEngineCXXBridge;
using RoomCalls = kelprtc.RTCGameRoomCXXBridge;

namespace Tests.VoiceChat;

/// <summary>An engine with one room, straight on the library's functions: the wrappers allow a room only once in a process.</summary>
internal sealed unsafe class Member : IDisposable
{
    /// <summary>
    /// A function pointer made from a delegate does not keep the delegate alive, so the handlers
    /// stay in fields and not in locals.
    /// </summary>
    private readonly KelpRTCEngineCallback _engineHandlers;
    private readonly RTCKelpRTCRoomCallback _roomHandlers;

    internal Member(string appId, string room)
    {
        _engineHandlers.OnWarning = code => Events.Enqueue($"warning {code}");
        _engineHandlers.OnError = code => Events.Enqueue($"error {code}");
        // The D format gives the numbers of the enumerations, as in "state 0 0".
        _roomHandlers.OnRoomStateChangedWithReasonEvent = (_, _, state, reason) => Events.Enqueue($"state {state:D} {reason:D}");
        _roomHandlers.OnUserJoinedEvent = (_, user, _) => Events.Enqueue($"joined {user.UserID}");
        _roomHandlers.OnUserLeaveEvent = (_, user, reason) => Events.Enqueue($"left {user} {reason:D}");
        _roomHandlers.OnUserPublishStreamAudioEvent = (_, user, speaks) => Events.Enqueue($"speaks {user} {speaks}");
        Engine = EngineCalls.CreateRTCEngine(new kelprtc.EngineConfig { AppID = appId }, _engineHandlers);
        Room = EngineCalls.CreateGameRoom(Engine, room, default);
        // Set before anyone can call Join, so that the events of joining are not missed.
        RoomCalls.SetRTCRoomEventHandler(Room, _roomHandlers);
    }

    internal nint Engine { get; }

    internal nint Room { get; }

    internal ConcurrentQueue<string> Events { get; } = new();

    internal int Port => Inside(room => room.Port);

    /// <summary>
    /// The token only has to be non-empty: the library refuses an empty one with -1000.
    /// </summary>
    internal int Join(string user) => RoomCalls.JoinRoom(Room, "token", new UserInfo { UserID = user });

    internal void UseExternalSound()
    {
        EngineCalls.SetAudioSourceType(Engine, AudioSourceType.kAudioSourceTypeExternal);
        EngineCalls.SetAudioRenderType(Engine, AudioRenderType.kAudioRenderTypeExternal);
    }

    /// <summary>Does the work of the library's thread now, so that a test need not wait for it.</summary>
    internal void Serve() => Inside(room =>
    {
        room.Serve();
        return 0;
    });

    internal int Say(short[] samples, int rate = 48000, int channels = 1)
    {
        // The frame holds a bare pointer into the array, so the call has to end inside the fixed
        // block.
        fixed (short* first = samples)
        {
            AudioFrameCallback frame = FrameOf(first, samples.Length, rate, channels);
            return EngineCalls.PushExternalAudioFrame(Engine, ref frame);
        }
    }

    internal short[] Hear(int milliseconds, int rate = 48000, int channels = 1)
    {
        Serve();
        // The division comes before the channels, which keeps whole sample frames: 300 ms at 44100
        // Hz in stereo is 13230 * 2 = 26460 samples. Zero milliseconds give an empty array and a
        // null pointer with size 0, which must be accepted too.
        var samples = new short[milliseconds * rate / 1000 * channels];
        fixed (short* first = samples)
        {
            AudioFrameCallback frame = FrameOf(first, samples.Length, rate, channels);
            return EngineCalls.PullExternalAudioFrame(Engine, ref frame) == 0 ? samples : throw new InvalidOperationException("Refused.");
        }
    }

    public void Dispose() => EngineCalls.DestroyRTCEngine(Engine);

    /// <summary>
    /// The count covers the samples of all channels, while the size is in bytes: 960 samples make
    /// 1920.
    /// </summary>
    private static AudioFrameCallback FrameOf(short* first, int count, int rate, int channels) =>
        new() { SampleRate = (AudioSampleRate)rate, Channel = (AudioChannel)channels, Data = (nint)first, DataSize = count * sizeof(short) };

    private int Inside(Func<Room, int> act)
    {
        // The action runs with the gate held, so it must not wait for a thread that needs the same
        // lock.
        lock (Handles.Gate)
            return act(Handles.Find<Room>(Room)!);
    }
}
