/*
 * Tests the audio against real device handling: no device at all, one that is lost, and a
 * microphone that rests or runs too fast. SDL hints choose the driver and the files that stand in
 * for hardware, so they have to be set before a device or microphone is opened. The mix then runs
 * on its own thread in real time, and the tests sleep and run frames until something has happened.
 */
using System.IO.Pipes;
using System.Runtime.InteropServices;
using Engine;
using SoundEngine;
using Tulk.Audio;
using Xunit;
using static SDL.SDL3;

namespace Tests.Sound;

/// <summary>
/// Needs a system with /dev/zero and /proc.
/// </summary>
public sealed class DeviceTests : SoundTest
{
    public override void Dispose()
    {
        // Hints hold for the whole process, so they are reset here, even after a failed test,
        // before others open a device.
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_INPUT_FILE);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_TIMESCALE);
        MainLoop.SetPaused(false);
        base.Dispose();
    }

    [Fact]
    public void Without_a_device_the_audio_thread_still_plays_and_ends_sounds_and_there_is_no_microphone()
    {
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "none-such", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        using IDisposable? device = SoundOutput.OpenDevice();
        Assert.Null(MicrophoneStream.Open());
        Assert.Single(LogLines, static line => line.Contains("no sound device"));

        // Capturing starts before the first post, so that nothing of the mix is missed.
        WwiseOutputManager.Instance.CaptureOutputAudio(true, "System");
        int thread = 0;
        // The callback notes its thread and answers false, since a managed thread id is not 0. The
        // last assertion needs it to have been called, and on a thread other than this one.
        AkAudioInputManager.PostAudioInputEvent("Input", At(), (_, _, _) => (thread = Environment.CurrentManagedThreadId) == 0);
        uint id = Audio.PlaySound("Beep", seekTime: 400);
        while (Audio.IsPlayingIDValid(id))
        {
            Thread.Sleep(5);
            Assert.Empty(Ear.Listen(0.02).Frames); // frames no longer drive the mix
        }
        // Beep starts 400 ms in, so what is captured is only the rest of it.
        Assert.Equal(0.105, new Heard(WwiseOutputManager.Instance.GetCaptureAudioSamples()!.AudioSamples).Left.SecondsHeard(), 0.003);
        Assert.DoesNotContain(thread, (int[])[0, Environment.CurrentManagedThreadId]);
    }

    /// <summary>A file stands in for the microphone.</summary>
    [Fact]
    public void While_the_program_is_put_aside_a_recording_rests()
    {
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_INPUT_FILE, "/dev/zero");
        // The loop of 60 seconds is far longer than the test, so the position does not wrap and
        // after - before is what was recorded.
        AudioClip? clip = Microphone.Start(loop: true, 60, Samples.Rate);
        RunUntil(static () => Microphone.GetPosition() > 0);
        MainLoop.SetPaused(true);
        int before = Microphone.GetPosition();
        // A whole second passes, but at most a tenth of a second of samples may be added.
        Thread.Sleep(1000);
        int after = Microphone.GetPosition();
        MainLoop.SetPaused(false);
        RunUntil(() => Microphone.GetPosition() > after);
        Microphone.End();
        EngineObject.DestroyImmediate(clip);
        Assert.InRange(after - before, 0, Samples.Rate / 10);
    }

    /// <summary>The driver that writes to a file is given a pipe, and loses its device when the reader leaves.</summary>
    [Fact]
    public void When_the_device_goes_sounds_still_end_and_the_next_device_gets_what_plays()
    {
        using var speaker = new AnonymousPipeServerStream(PipeDirection.In);
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, $"/proc/self/fd/{speaker.GetClientHandleAsString()}");
        using IDisposable? device = SoundOutput.OpenDevice();
        // The path names this handle, so it can be closed only after the device has opened it.
        // From then on the driver holds the writing end, and its writes fail once the reader is
        // disposed.
        speaker.DisposeLocalCopyOfClientHandle();
        string next = Path.Combine(Folder, "later", "speaker.raw"); // does not open before its folder is there
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, next);
        Audio.PlaySound("Hum");
        speaker.Dispose();

        RunUntil(() => HasLogged("device has gone"));
        // With no device, 0.1 s of input still has to run out and end. It is also over before the
        // next device opens, so the peak measured there is that of Hum alone.
        uint id = AkAudioInputManager.EnableAudioInput("Input", floatPCMAudio: new(Samples.Tone(500, 0.1), 1, Samples.Rate));
        Assert.True(Audio.IsPlayingIDValid(id));
        RunUntil(() => !Audio.IsPlayingIDValid(id));

        Directory.CreateDirectory(Path.GetDirectoryName(next)!);
        // The file is read while it grows: the cast drops an incomplete last float, and zeros are
        // left out, so 9600 counts samples with sound in them.
        RunUntil(() => new FileInfo(next) is { Exists: true, Length: > 0 } && ReadSpeaker(next).Length >= 9600);
        Assert.Equal(0.5f, ReadSpeaker(next).Select(MathF.Abs).Max() / Mixer.Centre, 0.01f);
    }

    /// <summary>Who reads all that the null device of a sound system has would never be done.</summary>
    [Theory]
    [InlineData("1", false)]
    [InlineData("0", true)]
    public void A_microphone_that_hears_faster_than_time_passes_is_none(string timeScale, bool isLost)
    {
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_INPUT_FILE, "/dev/zero");
        // At 1 the file is read at the pace of real time; at 0 the driver does not wait, and the
        // microphone must be given up as lost.
        SDL_SetHint(SDL_HINT_AUDIO_DISK_TIMESCALE, timeScale);
        using MicrophoneStream microphone = MicrophoneStream.Open()!;
        var heard = new float[960];
        int count = 0;
        foreach (int pause in (int[])[100, 1500, 100])
        {
            Thread.Sleep(pause); // the program may be held up for longer than the stream may run ahead
            // The limit of 1000 reads ends the loop even if the stream never runs dry. The pauses
            // add up to 1.7 s, so a good microphone gives between one and three seconds of
            // samples.
            for (int i = 0; i < 1000 && microphone.Read(heard) is > 0 and int read; i++)
                count += read;
        }
        Assert.Equal(isLost, microphone.HasLostItsDevice);
        Assert.InRange(count, isLost ? 0 : Mixer.Rate, 3 * Mixer.Rate);
    }

    /// <summary>Without the silence that a device plays while it waits.</summary>
    private static float[] ReadSpeaker(string path) =>
        [.. MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(path).AsSpan()).ToArray().Where(static sample => sample != 0)];

    /// <summary>
    /// Runs frames until the condition holds, which is checked first, so one that is already true
    /// costs no frame. Each round sleeps 10 ms because the device works in real time; 6000 rounds,
    /// at least a minute, fail the test instead of hanging it.
    /// </summary>
    private void RunUntil(Func<bool> happened)
    {
        for (int frame = 0; !happened(); frame++)
        {
            Assert.True(frame < 6000, "nothing happened");
            Thread.Sleep(10);
            Ear.Listen(0.02);
        }
    }
}
