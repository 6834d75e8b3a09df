using System.IO.Pipes;
using SoundEngine;
using Tulk.Audio;
using Xunit;
using static SDL.SDL3;

namespace Tests.Sound;

public sealed class DeviceTests : SoundTest
{
    [Fact]
    public void Without_a_device_the_audio_thread_still_plays_and_ends_sounds_and_there_is_no_microphone()
    {
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "none-such", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        using IDisposable? device = SoundOutput.OpenDevice();
        Assert.Null(MicrophoneStream.Open());
        Assert.Single(LogLines, static line => line.Contains("no sound device"));

        WwiseOutputManager.Instance.CaptureOutputAudio(true, "System");
        int thread = 0;
        AkAudioInputManager.PostAudioInputEvent("Input", At(), (_, _, _) => (thread = Environment.CurrentManagedThreadId) == 0);
        uint id = Audio.PlaySound("Beep", seekTime: 400);
        while (Audio.IsPlayingIDValid(id))
        {
            Thread.Sleep(5);
            Assert.Empty(Ear.Listen(0.02).Frames); // frames no longer drive the mix
        }
        Assert.Equal(0.105, new Heard(WwiseOutputManager.Instance.GetCaptureAudioSamples()!.AudioSamples).Left.SecondsHeard(), 0.003);
        Assert.DoesNotContain(thread, (int[])[0, Environment.CurrentManagedThreadId]);
    }

    /// <summary>The driver that writes to a file is given a pipe, and loses its device when the reader leaves.</summary>
    [Fact]
    public void When_the_device_goes_in_mid_play_sounds_still_play_to_their_end()
    {
        using var speaker = new AnonymousPipeServerStream(PipeDirection.In);
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, $"/proc/self/fd/{speaker.GetClientHandleAsString()}");
        using IDisposable? device = SoundOutput.OpenDevice();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        speaker.DisposeLocalCopyOfClientHandle();
        Assert.Equal("disk", SDL_GetCurrentAudioDriver());

        Audio.PlaySound("Hum");
        Ear.Listen(0.02);
        while (speaker.ReadByte() == 0)
            continue; // until the tone arrives
        speaker.Dispose();

        uint id = AkAudioInputManager.EnableAudioInput("Input", floatPCMAudio: new(Samples.Tone(500, 0.4), 1, Samples.Rate));
        for (int frame = 0; frame < 6000 && AkAudioInputManager.Count > 0; frame++)
        {
            Thread.Sleep(10);
            Ear.Listen(0.02);
        }
        Assert.False(id == 0 || Audio.IsPlayingIDValid(id));
    }
}
