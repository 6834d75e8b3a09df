/*
 * Lets C callers list, choose and adjust the playback and capture devices of an engine. The engine
 * entries come in pairs that differ in whether they go to its Playback or its Capture. An entry
 * reports its arguments to the watcher, then looks up its handle and does its work under one hold
 * of Handles.Gate, so the object cannot be taken from the table in between. Enumerating gives the
 * handle of a DeviceList, which GetCount and GetDevice read until Release ends it. A handle that
 * finds nothing gives 0 where a list is asked for and Result.Refused where a status is.
 */
using System.Runtime.InteropServices;
using System.Text.Unicode;

namespace Voice;

// Microphones and speakers.
internal static unsafe partial class Exports
{
    /// <summary>
    /// The bytes a caller must provide for each text, the closing zero included, as no entry here
    /// is told the buffer's real size.
    /// </summary>
    private const int TextBufferSize = 512;

    [UnmanagedCallersOnly]
    private static nint KelpRTC_AudioDevice_EnumerateAudioPlaybackDevices(nint engine)
    {
        Watcher?.Invoke([engine]);
        // The 0 for an unknown engine cannot be mistaken for a list, because Handles counts up
        // from 1.
        lock (Handles.Gate)
            return Engine(engine)?.Playback.Device.NewList(engine) ?? 0;
    }

    [UnmanagedCallersOnly]
    private static nint KelpRTC_AudioDevice_EnumerateAudioCaptureDevices(nint engine)
    {
        Watcher?.Invoke([engine]);
        lock (Handles.Gate)
            return Engine(engine)?.Capture.Device.NewList(engine) ?? 0;
    }

    [UnmanagedCallersOnly]
    private static nint KelpRTC_AudioDevice_FollowSystemPlaybackDevice(nint engine, int followed)
    {
        Watcher?.Invoke([engine, followed]);
        // Any value but 0 counts as true, so C callers may pass whatever they use for it.
        lock (Handles.Gate)
            return Engine(engine)?.Playback.Device.FollowSystem(followed != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static nint KelpRTC_AudioDevice_FollowSystemCaptureDevice(nint engine, int followed)
    {
        Watcher?.Invoke([engine, followed]);
        lock (Handles.Gate)
            return Engine(engine)?.Capture.Device.FollowSystem(followed != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_SetAudioPlaybackDevice(nint engine, Text deviceId)
    {
        Watcher?.Invoke([engine, deviceId]);
        // The id is turned into a string here, while the caller's memory is certain to be valid,
        // and Choose's own answer is passed back.
        lock (Handles.Gate)
            return Engine(engine)?.Playback.Device.Choose(deviceId.Value) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_SetAudioCaptureDevice(nint engine, Text deviceId)
    {
        Watcher?.Invoke([engine, deviceId]);
        lock (Handles.Gate)
            return Engine(engine)?.Capture.Device.Choose(deviceId.Value) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_SetAudioPlaybackDeviceVolume(nint engine, uint volume)
    {
        Watcher?.Invoke([engine, volume]);
        lock (Handles.Gate)
            return Engine(engine)?.Playback.Device.SetVolume(volume) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_GetAudioPlaybackDeviceVolume(nint engine, uint* volume)
    {
        Watcher?.Invoke([engine]);
        // For an unknown engine the volume is null, which Write refuses without touching the
        // output.
        lock (Handles.Gate)
            return Write(volume, Engine(engine)?.Playback.Device.Volume);
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_SetAudioCaptureDeviceVolume(nint engine, uint volume)
    {
        Watcher?.Invoke([engine, volume]);
        lock (Handles.Gate)
            return Engine(engine)?.Capture.Device.SetVolume(volume) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_GetAudioCaptureDeviceVolume(nint engine, uint* volume)
    {
        Watcher?.Invoke([engine]);
        lock (Handles.Gate)
            return Write(volume, Engine(engine)?.Capture.Device.Volume);
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_SetAudioPlaybackDeviceMute(nint engine, int mute)
    {
        Watcher?.Invoke([engine, mute]);
        lock (Handles.Gate)
            return Engine(engine)?.Playback.Device.Mute(mute != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_GetAudioPlaybackDeviceMute(nint engine, int* mute)
    {
        Watcher?.Invoke([engine]);
        // A bool, so this takes the overload that writes 1 or 0 as an int.
        lock (Handles.Gate)
            return Write(mute, Engine(engine)?.Playback.Device.IsMuted);
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_SetAudioCaptureDeviceMute(nint engine, int mute)
    {
        Watcher?.Invoke([engine, mute]);
        lock (Handles.Gate)
            return Engine(engine)?.Capture.Device.Mute(mute != 0) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_GetAudioCaptureDeviceMute(nint engine, int* mute)
    {
        Watcher?.Invoke([engine]);
        lock (Handles.Gate)
            return Write(mute, Engine(engine)?.Capture.Device.IsMuted);
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_GetAudioPlaybackDevice(nint engine, byte* deviceId)
    {
        Watcher?.Invoke([engine]);
        // The buffer must hold TextBufferSize bytes, however short the id turns out to be.
        lock (Handles.Gate)
            return Write(deviceId, Engine(engine)?.Playback.Device.Id);
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_GetAudioCaptureDevice(nint engine, byte* deviceId)
    {
        Watcher?.Invoke([engine]);
        lock (Handles.Gate)
            return Write(deviceId, Engine(engine)?.Capture.Device.Id);
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_DeviceCollection_GetCount(nint deviceCollection)
    {
        Watcher?.Invoke([deviceCollection]);
        // An empty list answers 0 and a dead handle Result.Refused, so a caller can tell them
        // apart.
        lock (Handles.Gate)
            return Handles.Find<DeviceList>(deviceCollection)?.Devices.Length ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTC_DeviceCollection_GetDevice(nint deviceCollection, int index, byte* deviceName, byte* deviceId)
    {
        Watcher?.Invoke([deviceCollection, index]);
        lock (Handles.Gate)
        {
            // As uint, -1 becomes 4294967295, so the one comparison turns away negative indexes as
            // well as those past the end.
            if (Handles.Find<DeviceList>(deviceCollection) is not { } list || (uint)index >= list.Devices.Length)
                return Result.Refused;
            (string name, string id) = list.Devices[index];
            // Both buffers are required. The name goes first, and the id is written only if that
            // worked.
            return Write(deviceName, name) == Result.Done ? Write(deviceId, id) : Result.Refused;
        }
    }

    [UnmanagedCallersOnly]
    private static void KelpRTC_DeviceCollection_Release(nint deviceCollection)
    {
        Watcher?.Invoke([deviceCollection]);
        // Take checks the kind, so the handle of an engine or room passed here is left alone, and
        // a second release finds nothing because numbers do not come twice.
        lock (Handles.Gate)
            Handles.Take<DeviceList>(deviceCollection);
    }

    /// <summary>
    /// The lookups pass null when the engine is not found, so this one check covers a bad handle
    /// and a missing output. On refusal the output keeps what it had.
    /// </summary>
    private static int Write<T>(T* output, T? value) where T : unmanaged
    {
        if (output == null || value is null)
            return Result.Refused;
        *output = value.Value;
        return Result.Done;
    }

    /// <summary>
    /// Null stays null and is refused by the generic overload; true becomes 1 and false 0.
    /// </summary>
    private static int Write(int* output, bool? flag) => Write<int>(output, flag is null ? null : flag.Value ? 1 : 0);

    /// <summary>A text that is too long is cut between two characters.</summary>
    private static int Write(byte* buffer, string? text)
    {
        if (buffer == null || text is null)
            return Result.Refused;
        // One byte is held back for the closing zero. Of 200 characters with three bytes each, 170
        // fit into 511 bytes, so written is 510 and the zero lands at index 510. The status is
        // dropped, so a cut text still counts as done.
        Utf8.FromUtf16(text, new Span<byte>(buffer, TextBufferSize - 1), out _, out int written);
        buffer[written] = 0;
        return Result.Done;
    }
}
