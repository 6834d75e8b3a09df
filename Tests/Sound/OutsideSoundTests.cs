/*
 * Covers sound given to the engine as bytes, sample blocks, callbacks or MIDI notes, and sound
 * taken from it by capture, WAV files and sample conversion. Most tests start a sound, let the ear
 * run the mixer, and then check both what was heard and what the managers still hold, such as
 * loaded sources, inputs and playing IDs. Errors that a test provokes are taken with TakeErrors
 * and compared. The last two tests need no mixing and check exact bytes and sample orders.
 */
using System.Numerics;
using SoundEngine;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

/// <summary>Sound that comes from outside the banks, and sound that leaves the mixer.</summary>
public sealed class OutsideSoundTests : SoundTest
{
    /// <summary>
    /// Half a second of 880 Hz, shared by the tests, so a test that changes the bytes must work on
    /// a copy.
    /// </summary>
    private static readonly byte[] Opus = Samples.Opus(Samples.Tone(880, 0.5));

    private static WwiseExternalSourceManager External => WwiseExternalSourceManager.Instance;

    private static WwiseOutputManager Output => WwiseOutputManager.Instance;

    [Fact]
    public void The_same_bytes_are_loaded_once_and_go_two_minutes_after_their_last_sound()
    {
        uint first = Audio.PlayExternalSource(Opus, At());
        // A copy in another array still finds the first record, so sources are matched by content
        // and not by reference.
        uint second = Audio.PlayExternalSource([.. Opus], Vector3.Zero, out _, seekTime: 100);
        ExternalSourceInfo info = Assert.Single(External.LoadedExternalSourceInfoDict.Values);
        Assert.Equal([first, second], info.ReferencedPlayingIDList);
        Assert.Equal(0, info.Address % 16);
        // With the first sound paused, one tone is left to measure; two at once would add up.
        Audio.PausePlayingID(first);
        Ear.Settled().AssertTone(880, 0.5f);
        Assert.Equal(0.5f, info.Duration);
        Assert.True(Audio.GetExternalSourcePlayPosition(second, out int position));
        // The seek to 100 ms plus the roughly 200 ms that the ear has listened since.
        Assert.InRange(position, 295, 305);

        Audio.StopSound("Ext_SFX");
        Ear.Listen(0.1);
        // With the 0.1 s before it this stays under the 120 s limit; the 4 s skipped next go past
        // it.
        Ear.Skip(118);
        Assert.True(External.IsExternalSourceLoaded(Opus, out _));
        Ear.Skip(4);
        Assert.False(External.IsExternalSourceLoaded(Opus, out _));

        // The record is used again, and must not remember that its time was up.
        Assert.True(External.LoadExternalSource(Opus, out _, "ahead"));
        Ear.Listen(0.1);
        // Loaded but not yet played, the source reports -1, not the 0.5 s known from the record's
        // earlier use.
        Assert.Equal(-1, External.LoadedExternalSourceInfoDict["ahead"].Duration);
    }

    [Fact]
    public void Data_can_be_freed_while_it_plays_and_damaged_data_is_an_error()
    {
        byte[] data = [.. Opus];
        Audio.PlayExternalSource(data, At());
        External.FreeExternalSourceInfo(External.ComputeHash(data));
        // Zeroing bytes inside the Ogg pages breaks their checksums. The sound that already plays
        // must not notice, neither this nor the freeing of its record.
        Array.Clear(data, 100, 500);
        Assert.Equal(0u, Audio.PlayExternalSource(data, At(), "Hum")); // it has no placeholder
        Audio.PlayExternalSource(data, At());
        Ear.Settled().AssertTone(880, 0.5f);
        // The two calls with damaged data leave one error between them.
        Assert.Contains("is damaged", Assert.Single(TakeErrors()));
    }

    [Theory]
    [InlineData(1, 48000, 4800)]
    [InlineData(2, 48000, 4096)] // ends with a block
    [InlineData(2, 16000, 1700)]
    public void A_block_of_samples_plays_through_the_input_to_its_last_frame(uint channels, int rate, int frames)
    {
        // The tones are made at the input's own rate, so their pitch is right only if the input is
        // resampled: 16000 Hz samples played as 48000 Hz would turn 500 Hz into 1500 Hz.
        float[] left = Samples.Tone(500, 1, rate: rate)[..frames], right = Samples.Tone(1000, 1, rate: rate)[..frames];
        uint id = AkAudioInputManager.EnableAudioInput("Input",
            floatPCMAudio: new(channels == 1 ? left : Samples.Interleave(left, right), channels, (uint)rate));
        Heard heard = Ear.Listen(0.3);
        // 1700 frames at 16000 Hz must last 0.10625 s. The range is narrow below, so that no
        // frames are lost, and allows a few milliseconds more at the end.
        Assert.InRange(heard.Left.SecondsHeard() - (double)frames / rate, -0.0005, 0.0055);
        Assert.Equal((500, channels == 1 ? 500 : 1000), (MathF.Round(heard.Left[500..4000].Pitch()), MathF.Round(heard.Right[500..4000].Pitch())));
        // The input ends by itself after its last frame: its playing ID is no longer valid and no
        // input stays registered.
        Assert.Equal((false, 0), (Audio.IsPlayingIDValid(id), AkAudioInputManager.Count));
    }

    [Fact]
    public void An_input_that_fails_or_gives_no_numbers_does_not_touch_the_other_sounds()
    {
        Audio.PlaySound("Hum");
        AkAudioInputManager.PostAudioInputEvent("Input", At(), static (_, _, _) => throw new InvalidOperationException("dry"));
        AkAudioInputManager.PostAudioInputEvent(SoundIds.Of("Input"), At(), static (_, _, _) => true, static (_, format) => format.ChannelCount = 0);
        int blocks = 0;
        AkAudioInputManager.PostAudioInputEvent("Input", At(), (_, _, samples) =>
        {
            Array.Fill(samples, float.NaN);
            // True asks for another block, so the seventh call is the last.
            return ++blocks < 7;
        });
        // Were this delegate called, the block count below would rise above 7.
        AkAudioInputManager.EnableAudioInput("Input", samplesDelegate: (_, _, _) => ++blocks > 0); // without audio it is ignored
        Ear.Settled().AssertTone(440, 0.5f);
        // The comparer looks for each expected part inside the error line at the same place, so
        // number and order of the errors count too.
        Assert.Equal(["dry", "0 channels"], TakeErrors(), static (part, line) => line.Contains(part));
        Assert.Equal((7, 0), (blocks, AkAudioInputManager.Count));
    }

    [Fact]
    public void Notes_an_octave_apart_have_their_pitches_and_last_until_their_own_key_is_let_go()
    {
        uint Key(MidiMessageType type, uint note, uint velocity) => Audio.PostMIDIOnEvent("Hum", null, null, type, 20, note, velocity);
        // Note 60 plays Hum at its own 440 Hz. A velocity of 200 is above MIDI's 127, yet the
        // level stays at the sound's full 0.5.
        Key(MidiMessageType.NoteOn, 60, 200);
        Ear.Settled().AssertTone(440, 0.5f);
        // Twelve semitones up doubles the pitch, and 64 of 127 halves the level to about 0.25.
        uint high = Key(MidiMessageType.NoteOn, 72, 64);
        Key(MidiMessageType.NoteOff, 60, 0);
        Ear.Settled().AssertTone(880, 0.25f);
        Key(MidiMessageType.NoteOff, 72, 0);
        Assert.True(Ear.Settled().IsSilent);
        Assert.False(Audio.IsPlayingIDValid(high));
    }

    [Fact]
    public void The_keys_of_a_keyboard_reach_their_subscribers_until_a_reset()
    {
        List<string> told = [];
        WwiseAudioManager.OnMIDINoteOn += note => told.Add($"on {note.Group} {note.Channel} {note.Note} {note.Velocity}");
        WwiseAudioManager.OnMIDINoteOff += note => told.Add($"off {note.Note}");
        Audio.WwiseMIDIManager.OnMidiNoteOn(9, 1, 3, 7, 100);
        Audio.WwiseMIDIManager.OnMidiNoteOff(9, 1, 3, 7, 0);
        Audio.WwiseMIDIManager.Reset();
        Audio.WwiseMIDIManager.OnMidiNoteOn(9, 1, 3, 8, 100);
        // Note 8 is missing because the reset came before it.
        Assert.Equal(["on 1 3 7 100", "off 7"], told);
        Assert.Equal("MIDI硬件事件NoteOff: 通道: \"3 \"; 键值: \"007\".", WwiseLogManager.LogItems[^1].Message);
        WwiseLogManager.LogItems.Clear();
    }

    [Fact]
    public void The_main_output_is_captured_as_it_is_heard_and_a_further_one_is_silent()
    {
        Assert.True(Output.CaptureOutputAudio(true));
        Audio.PlaySound("Brook", At(x: -2));
        Ear.Listen(0.22);
        FloatPCMAudio main = Output.GetCaptureAudioSamples("System")!, further = Output.GetCaptureAudioSamples("Headset")!;
        Assert.Equal((2u, 48000u, main.AudioSamples.Length), (main.ChannelCount, main.SampleRate, further.AudioSamples.Length));
        // Two channels at 48000 frames make 96000 samples a second, so this is about 0.2 s.
        Assert.InRange(main.AudioSamples.Length / 96000.0, 0.197, 0.203);
        // The capture must appear in the ear's record as one unbroken run of equal samples.
        Assert.True(Ear.All.Frames.AsSpan().IndexOf(main.AudioSamples) >= 0 && !new Heard(main.AudioSamples).IsSilent);
        Assert.True(new Heard(further.AudioSamples).IsSilent);

        Output.CaptureOutputAudio(false, "System");
        Ear.Listen(0.1);
        Assert.Empty(Output.GetCaptureAudioSamples("System")!.AudioSamples);
        Assert.False(Output.CaptureOutputAudio(true, "Radio"));
    }

    [Fact]
    public void Samples_are_saved_as_a_plain_wav_file()
    {
        string path = Path.Combine(Folder, "saved.wav");
        Output.SaveAudioSamplesToWavFile(path, new FloatPCMAudio([1.5f, -1.5f, 0.5f, -0.25f, float.NaN, 0], 2, 48000));
        // Six 16-bit samples are 12 bytes (0C), and 36 more of header give 48 (30). Samples are
        // limited to -1 to 1, scaled by 32767 and rounded: 1.5 becomes 7FFF, -1.5 becomes 8001,
        // 0.5 becomes 4000, all low byte first. NaN becomes 0.
        Assert.Equal(
            "52494646" + "30000000" + "57415645666D7420" + "10000000" + "0100" + "0200" + "80BB0000" + "00EE0200" + "0400" + "1000"
            + "64617461" + "0C000000" + "FF7F" + "0180" + "0040" + "00E0" + "0000" + "0000",
            Convert.ToHexString(File.ReadAllBytes(path)));
    }

    /// <summary>
    /// Stereo keeps the first two channels of each frame. Halves round to the even number, so 7
    /// samples fill a fourth frame with 0 while 5 lose their last one. Reversing turns whole frames
    /// round and leaves an incomplete one at the end. With 0 channels the samples come back
    /// unchanged.
    /// </summary>
    [Theory]
    [InlineData(12, 6, "1 2 7 8", "7 8 9 10 11 12 1 2 3 4 5 6")]
    [InlineData(7, 2, "1 2 3 4 5 6 7 0", "5 6 3 4 1 2 7")] // 3.5 frames count as 4
    [InlineData(5, 2, "1 2 3 4", "3 4 1 2 5")] // and 2.5 as 2
    [InlineData(3, 0, "1 2 3", "1 2 3")]
    public void Samples_are_cut_down_to_stereo_and_reversed_by_frames(int count, uint channels, string stereo, string reversed)
    {
        float[] samples = [.. Enumerable.Range(1, count).Select(static number => (float)number)];
        Assert.Equal(stereo, string.Join(' ', Output.DownmixToStereo(samples, channels)));
        Assert.Equal(reversed, string.Join(' ', Output.ReverseAudioSamples(samples, channels)));
    }
}
