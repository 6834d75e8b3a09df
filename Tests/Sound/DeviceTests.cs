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
}
