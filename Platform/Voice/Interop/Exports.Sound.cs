/*
 * Sets volumes and muting, and carries samples between the program and an engine. A caller first
 * picks the external source or renderer, then pushes its own frames to Capture or pulls finished
 * ones from Playback. Both directions go through TrySamples, which checks the frame and gives a
 * view of the caller's memory without copying it. Lookup and work share one hold of Handles.Gate,
 * and a bad handle, stream index or frame is refused before the engine is changed.
 */
using System.Runtime.InteropServices;
using Engine;

namespace Voice;

// Volumes, and sound that the program supplies or plays itself.
internal static unsafe partial class Exports
{
    /// <summary>
    /// The one stream index that is accepted; any other is refused.
    /// </summary>
    private const int MainStream = 0;
    /// <summary>
    /// The numbers that C callers pass, with the same meaning for the render type and the source
    /// type.
    /// </summary>
    private const int External = 0;
    private const int Internal = 1;

    [UnmanagedCallersOnly]
    private static int KelpRTCMuteAudioCapture(nint engine, int index, int mute)
    {
        Watcher?.Invoke([engine, index, mute]);
        // Both tests must pass before the engine is touched, so index 1 is refused even for a
        // living engine.
        lock (Handles.Gate)
            return Engine(engine) is { } found && index == MainStream ? found.Capture.Mute(mute != 0) : Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCSetCaptureVolume(nint engine, int index, int volume)
    {
        Watcher?.Invoke([engine, index, volume]);
        lock (Handles.Gate)
            return Engine(engine) is { } found && index == MainStream ? found.Capture.Volume.Set(volume) : Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCSetPlaybackVolume(nint engine, int volume)
    {
        Watcher?.Invoke([engine, volume]);
        lock (Handles.Gate)
            return Engine(engine)?.Playback.Volume.Set(volume) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCStartAudioCapture(nint engine)
    {
        Watcher?.Invoke([engine]);
        lock (Handles.Gate)
            return Engine(engine)?.EnableMicrophones(true) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCStopAudioCapture(nint engine)
    {
        Watcher?.Invoke([engine]);
        lock (Handles.Gate)
            return Engine(engine)?.EnableMicrophones(false) ?? Result.Refused;
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCSetAudioRenderType(nint engine, int type)
    {
        Watcher?.Invoke([engine, type]);
        lock (Handles.Gate)
        {
            // 0 asks for external and 1 for internal sound. Without the range check, a 2 would
            // quietly count as internal.
            return Engine(engine) is { } found && type is External or Internal
                ? found.Playback.UseExternal(type == External)
                : Result.Refused;
        }
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCSetAudioSourceType(nint engine, int sourceType)
    {
        Watcher?.Invoke([engine, sourceType]);
        lock (Handles.Gate)
        {
            return Engine(engine) is { } found && sourceType is External or Internal
                ? found.Capture.UseExternal(sourceType == External)
                : Result.Refused;
        }
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCPushExternalAudioFrame(nint engine, SoundFrame* frame)
    {
        Watcher?.Invoke([engine, At(frame)]);
        lock (Handles.Gate)
        {
            // The span points into the caller's buffer, which is only sure to exist until this
            // entry returns.
            return Engine(engine) is { } found && TrySamples(frame, out Span<short> samples)
                ? found.Capture.Push(samples, frame->SampleRate, frame->Channel, frame->IsMutedData != 0)
                : Result.Refused;
        }
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCPullExternalAudioFrame(nint engine, SoundFrame* frame)
    {
        Watcher?.Invoke([engine, At(frame)]);
        lock (Handles.Gate)
        {
            // The pattern turns away a missing engine and one that plays its sound itself in a
            // single test.
            if (Engine(engine) is not { Playback.IsExternal: true } found || !TrySamples(frame, out Span<short> samples))
                return Result.Refused;
            // Fills the caller's buffer through the span. The frame is updated afterwards because
            // the muted flag depends on the result: it is 1 if all samples are 0, which includes a
            // frame with none. Ticks are 100 ns, so dividing by 10 gives microseconds.
            found.Playback.Pull(samples, frame->SampleRate, frame->Channel);
            *frame = *frame with
            {
                TimestampUs = SteadyClock.Ticks / TimeSpan.TicksPerMicrosecond,
                IsMutedData = samples.ContainsAnyExcept((short)0) ? 0 : 1,
            };
            return Result.Done;
        }
    }

    [UnmanagedCallersOnly]
    private static int KelpRTCSetRemoteAudioPlaybackVolume(nint engine, StreamKey key, int volume)
    {
        Watcher?.Invoke([engine, key, volume]);
        lock (Handles.Gate)
        {
            // The room is looked up by its id within this engine, and the volume then applies to
            // one user in it.
            return Engine(engine)?.FindRoom(key.RoomId.Value) is { } room && key.StreamIndex == MainStream
                ? room.SetVolume(key.UserId.Value, volume)
                : Result.Refused;
        }
    }

    /// <summary>The samples of a frame with 16 bits at 8 to 48 kHz, in one channel or in two that take turns.</summary>
    private static bool TrySamples(SoundFrame* frame, out Span<short> samples)
    {
        samples = default;
        // A null frame becomes a null record and fails the pattern too. The limits are inclusive:
        // 8000 passes and 7999 does not.
        if (At(frame) is not { FrameType: 0, SampleRate: >= 8000 and <= 48000, Channel: 1 or 2, DataSize: >= 0 } valid)
            return false;
        // The size must be whole steps over all channels: in stereo a step is 4 bytes, so 6 is
        // refused and 8 gives 4 samples. A null Data is allowed only with size 0.
        if (valid.DataSize % (valid.Channel * sizeof(short)) != 0 || valid.Data == 0 && valid.DataSize > 0)
            return false;
        // Counts samples over both channels: 1920 bytes give 960, which in stereo is 480 for each.
        samples = new Span<short>((void*)valid.Data, valid.DataSize / sizeof(short));
        return true;
    }
}
