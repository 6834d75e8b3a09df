using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Voice;

/// <summary>
/// The C functions of the library. They may be called on any thread and never throw: a handle that names nothing of
/// the right kind, or a value that makes no sense, is refused.
/// </summary>
internal static unsafe partial class Exports
{
    /// <summary>Gets what each entry is given, inside the call. For tests.</summary>
    internal static EntryWatcher? Watcher { get; set; }

    internal delegate void EntryWatcher(object?[] arguments, [CallerMemberName] string entry = "");

    [UnmanagedCallersOnly]
    private static nint KelpRTCCreateRTCEngine(EngineSetup config, EngineSlots callbacks)
    {
        Watcher?.Invoke([config, callbacks]);
        if (string.IsNullOrEmpty(config.AppId.Value))
            return 0;
        lock (Handles.Gate)
            return new VoiceEngine(config.AppId.Value, callbacks, VoiceLibrary.Devices).Handle;
    }

    [UnmanagedCallersOnly]
    private static long KelpRTCGetEnginePtr(nint engine)
    {
        Watcher?.Invoke([engine]);
        lock (Handles.Gate)
            return Engine(engine) is null ? 0 : engine;
    }

    [UnmanagedCallersOnly]
    private static void KelpRTCDestroyRTCEngine(nint engine)
    {
        Watcher?.Invoke([engine]);
        VoiceEngine? found;
        lock (Handles.Gate)
        {
            found = Engine(engine);
            found?.Destroy();
        }
        found?.WaitForThread();
    }

    [UnmanagedCallersOnly]
    private static nint KelpRTCGetSDKVersion()
    {
        Watcher?.Invoke([]);
        return (nint)Unsafe.AsPointer(in MemoryMarshal.GetReference("1.0.0-local\0"u8)); // a literal never moves
    }

    [UnmanagedCallersOnly]
    private static nint KelpRTCCreateGameRoom(nint engine, Text roomId, RoomSetup roomConfig)
    {
        Watcher?.Invoke([engine, roomId, roomConfig]);
        lock (Handles.Gate)
            return Engine(engine)?.CreateRoom(roomId.Value) ?? 0;
    }

    private static VoiceEngine? Engine(nint handle) => Handles.Find<VoiceEngine>(handle);

    private static T? At<T>(T* record) where T : unmanaged => record == null ? null : *record;
}
