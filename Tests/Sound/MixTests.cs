/*
 * Listens to the mixed samples themselves: pitch, level, side, jumps between neighbouring samples,
 * and the memory that mixing takes. Most tests post an event, let frames run through Ear and
 * measure the window that it returns. The tests of allocation run the steps of a frame by hand
 * instead, because Ear's list and copies would allocate too. Focus, pause and time belong to the
 * whole program, so a test that changes them must put them back.
 */
using System.Numerics;
using Engine;
using SoundEngine;
using Xunit;
using static Tulk.Audio.WwiseDefine;

namespace Tests.Sound;

/// <summary>What comes out of the mixer.</summary>
public sealed class MixTests : SoundTest
{
    private const string Skill = "RTPC_Character_Skill_Volume";

    [Theory]
    [InlineData("Hum", 440)]
    [InlineData("Beep", 660)] // recorded at another rate
    public void A_tone_has_its_pitch_and_nothing_else(string name, int hertz)
    {
        Audio.PlaySound(name);
        Heard heard = Ear.Settled();
        heard.AssertTone(hertz, 0.5f);
        // If the level at one frequency equals the level of everything, there is no overtone,
        // noise or leftover of the change of rate.
        Assert.Equal(heard.Left.Level(), heard.Left.LevelAt(hertz), 1e-4f);
        Assert.Equal(heard.Left, heard.Right);
    }

    [Fact]
    public void A_tone_moves_from_left_to_right_at_the_same_power_as_the_listener_turns()
    {
        // The source stays ahead at z = 2 and the listener turns, so a yaw of 90 puts it fully to
        // the left and -90 fully to the right.
        Audio.PlaySound("Brook", At(z: 2));
        List<float> shares = [];
        foreach (int yaw in (int[])[90, 60, 30, 0, -30, -60, -90])
        {
            Audio.UpdateListenerPosition(Rotation.FromEuler(new Vector3(0, yaw, 0)));
            Heard heard = Ear.Settled();
            heard.AssertTone(440, 0.5f);
            // The square turns a level into power. The right side's share may only grow on the
            // way, while AssertTone holds the total at 0.5.
            shares.Add(MathF.Pow(heard.Right.Level() / heard.Level, 2));
        }
        Assert.Equal(shares.Order(), shares);
        // Takes every third share, those at 90, 0 and -90 degrees: nothing, half and all of the
        // power on the right.
        Assert.Equal([0, 0.5f, 1], shares.Where(static (_, i) => i % 3 == 0).Select(static share => MathF.Round(share, 3)));
    }

    [Fact]
    public void A_tone_fades_with_distance_and_keeps_its_last_place_when_that_becomes_no_number()
    {
        GameObject emitter = At();
        Audio.PlaySound("Brook", emitter);
        // The order matters: the last position is no number and must sound like the one before it,
        // at distance 11. The square of 1e30 is too large for a float, so that step checks that an
        // overflow gives silence.
        foreach ((float distance, float level) in (ReadOnlySpan<(float, float)>)[(0, 0.5f), (2, 0.5f), (20, 0), (1e30f, 0), (11, 0.125f),
            (float.NaN, 0.125f)])
        {
            emitter.Transform.Position = new Vector3(distance, 0, 0);
            Assert.Equal(level, Ear.Settled().Level, 0.005f);
        }
    }

    [Fact]
    public void A_parameter_of_a_playing_id_holds_over_that_of_its_object_and_that_over_the_global_one()
    {
        GameObject emitter = At();
        uint id = Audio.PlaySound("Hum", emitter);
        Assert.True(Audio.SetRTPC(Skill, 50, valueChangeDuration: 500)); // a transition above 0 becomes 0
        Ear.Settled().AssertTone(440, 0.1f);
        // Skill 50 gives level 0.1, 75 gives 0.3 and 100 gives 0.5. The object's 75 must hold
        // although the global value falls to 0 afterwards, and below the id's 100 although the
        // object's does.
        Audio.SetRTPC(Skill, 75, emitter);
        Audio.SetRTPC(Skill, 0);
        Ear.Settled().AssertTone(440, 0.3f);
        Audio.SetRTPCByPlayingID(Skill, 100, id);
        Audio.SetRTPC(Skill, 0, emitter);
        Ear.Settled().AssertTone(440, 0.5f);

        // A value that is no number is refused with one error, and the 100 set before stays in
        // force.
        Assert.False(Audio.SetRTPCByPlayingID(Skill, float.NaN, id));
        Assert.Contains("InvalidParameter", Assert.Single(TakeErrors()));
        // The volume of the object multiplies what the parameter gives: 0.5 * 0.5 = 0.25.
        Audio.SetGameObjectVolume(emitter, 0.5f);
        Ear.Settled().AssertTone(440, 0.25f);
    }

    [Fact]
    public void Volumes_multiply_along_the_buses_and_a_muted_bus_is_silent()
    {
        Audio.PlaySound("Hum");
        Audio.SetVolume(VolumeBusType.Master, 50, changeImmediately: true);
        Audio.SetVolume(VolumeBusType.SFX, 0); // glides for a second
        Ear.Listen(0.44);
        // The window lies around the middle of the glide, where SFX is near one half. With the
        // Master at one half that makes 0.5 * 0.5 * 0.5 = 0.125.
        Ear.Listen(0.1).AssertTone(440, 0.125f);
        Audio.SetVolume(VolumeBusType.SFX, 100, changeImmediately: true);
        Ear.Settled().AssertTone(440, 0.25f);

        Audio.SetMute(VolumeBusType.SFX, true);
        Assert.True(Ear.Settled().IsSilent);
        Audio.SetMute(VolumeBusType.SFX, false);
        // The Master cannot be muted this way: the call returns false and the tone stays as loud
        // as before.
        Assert.False(Audio.WwiseRuntimeSettingManager.SetMute(VolumeBusType.Master, true));
        Ear.Settled().AssertTone(440, 0.25f);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void Nothing_clicks_whatever_is_done_in_whichever_order(int framesPerSecond)
    {
        Ear.FramesPerSecond = framesPerSecond;
        // The seed is the frame rate, so each case repeats its own sequence of calls.
        var random = new Random(framesPerSecond);
        GameObject emitter = At(x: 2);
        uint id = 0;
        for (int frame = 0; frame < 300; frame++)
        {
            // A stop or a seek may have ended the play. A new one starts somewhere in the first
            // second, mostly not at a zero of the wave.
            if (!Audio.IsPlayingIDValid(id))
                id = Audio.PlaySound("Brook", emitter, seekTime: random.Next(1000));
            int fade = random.Next(3) * 20;
            for (int calls = random.Next(3); calls > 0; calls--)
            {
                switch (random.Next(12))
                {
                    case 0: Audio.StopPlayingID(id, fade); break;
                    case 1 or 2: Audio.PausePlayingID(id, fade); break;
                    case 3: Audio.SeekTimeOnPlayingID(id, random.NextSingle()); break;
                    case 4: Audio.SetMute(VolumeBusType.SFX, random.Next(3) == 0); break;
                    case 5: emitter.Transform.Position *= -1; break;
                    // Half of the twelve numbers lead here, so that the sound is not stopped or
                    // paused most of the time.
                    default: Audio.ResumePlayingID(id, fade); break;
                }
            }
            Ear.Listen(1.0 / framesPerSecond);
        }
        float own = Samples.Tone(440, 1).LargestStep();
        // A click is a step between samples that the tone itself never makes. The lower bound
        // shows that the tone was heard at full level, as silence has no steps either.
        Assert.InRange(Ear.All.Left.LargestStep(), own * 0.9f, own * 1.1f);
        Assert.InRange(Ear.All.Right.LargestStep(), own * 0.9f, own * 1.1f);
    }

    [Fact]
    public void A_sound_that_ends_at_its_peak_is_played_whole_and_does_not_click()
    {
        Audio.PlaySound("Beep");
        float[] heard = Ear.Listen(0.7).Left;
        // The recording lasts 0.5 s. The 5 ms on top are room to come down from the peak without a
        // jump.
        Assert.Equal(0.505, heard.SecondsHeard(), 0.002);
        // The largest step in the middle of the tone is the measure for the whole, its end
        // included.
        Assert.True(heard.LargestStep() <= 1.1f * heard[4800..9600].LargestStep());
    }

    [Fact]
    public void Many_loud_tones_are_turned_down_and_not_clipped()
    {
        uint[] ids = [.. Enumerable.Range(0, 40).Select(_ => Audio.PlaySound("Hum"))];
        float[] heard = Ear.Settled().Left;
        // Forty tones of 0.5 in step would go far beyond 1. The peak must stay within 1 from the
        // first sample on, yet near it, so they are not turned down too far.
        Assert.InRange(Ear.All.Frames.Max(MathF.Abs), 0.9f, 1);
        // Clipping would add other frequencies, and the level at 440 would then fall short of the
        // whole.
        Assert.Equal(heard.Level(), heard.LevelAt(440), 0.001f);

        Array.ForEach(ids[1..], id => Audio.StopPlayingID(id));
        // The gain comes back slowly after the crowd has gone. Only then is the remaining tone as
        // loud as if it were alone.
        Ear.Listen(1.5);
        Ear.Settled().AssertTone(440, 0.5f);
    }

    [Fact]
    public void Without_focus_it_is_silent_when_asked_for_and_while_put_aside_always()
    {
        Audio.PlaySound("Hum");
        try
        {
            App.IsFocused = false;
            Assert.False(Ear.Settled().IsSilent);
            Audio.SetKeepRenderingDuringFocusLoss(false);
            Assert.True(Ear.Settled().IsSilent);
            App.IsFocused = true;
            Assert.False(Ear.Settled().IsSilent);

            MainLoop.SetPaused(true); // no frames follow
            // Without frames Ear.Listen would not do, so the output is pumped directly. The last
            // 1000 samples are past any fade and must be exactly 0.
            SoundOutput.Pump(0.1);
            Assert.All(Ear.All.Frames[^1000..], static sample => Assert.Equal(0, sample));
        }
        finally
        {
            App.IsFocused = true;
            MainLoop.SetPaused(false);
            Audio.SetKeepRenderingDuringFocusLoss(true);
        }
    }

    [Fact]
    public void Moving_voices_allocate_nothing()
    {
        GameObject[] emitters = [.. Enumerable.Range(0, 8).Select(i => At(i))];
        Array.ForEach(emitters, emitter => Audio.PlaySound("Brook", emitter));
        Audio.PlayMusic("BGM_Calm");
        var mix = new float[2000];
        // Counts what this thread allocates during one frame's work: move, tick, commit, deliver,
        // mix. The buffer is made outside so that it does not count.
        long Frame()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            foreach (GameObject emitter in emitters)
                emitter.Transform.Position += new Vector3(0.01f);
            Audio.Tick();
            SoundSystem.Commit(0.02f);
            SoundCallbacks.Deliver();
            SoundOutput.Mixer.Read(mix);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        long[] bytes = [.. Enumerable.Range(0, 100).Select(_ => Frame())];
        // The first 50 rounds may fill pools and grow lists. After that a single byte fails the
        // test.
        Assert.Equal(0, bytes[50..].Sum());
    }

    [Theory]
    [InlineData("Hum")]
    [InlineData("Beep")]
    public void A_sound_keeps_nothing_of_the_one_that_ended_before_it(string name)
    {
        float[] Play()
        {
            uint id = Audio.PlaySound(name);
            // Leading silence is cut so that both runs begin at their first sounding sample,
            // wherever in a frame that falls.
            float[] heard = [.. Ear.Listen(0.6).Frames.SkipWhile(static sample => sample == 0).Take(50_000)];
            SoundSystem.ExecuteAction(PlayingIdAction.Stop, id, 0);
            Ear.Listen(0.1);
            return heard;
        }
        float[] first = Play();

        // Another sound, at another position, with a changed parameter and a fade at its end,
        // leaves as much behind as it can before the first is played again.
        uint other = Audio.PlaySound("Stairs", seekTime: 1500);
        SoundSystem.SetParameterOfPlayingId(SoundIds.Of("RTPC_Character_Skill_Volume"), 50, other);
        Ear.Listen(0.1);
        SoundSystem.ExecuteAction(PlayingIdAction.Stop, other, 20);
        Ear.Listen(0.1);
        // Makes sure that there is something to compare: two empty runs would be equal too.
        Assert.Equal(50_000, first.Length);
        Assert.Equal(first, Play());
    }

    [Fact]
    public void Sounds_that_come_and_go_allocate_nothing()
    {
        GameObject emitter = At(3);
        var mix = new float[4000];
        long Frame()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            // A new Few each frame soon exceeds the two that may be heard, so plays begin and give
            // way all the time. The post runs first, as its id is an argument of the call around
            // it.
            SoundSystem.SetParameterOfPlayingId(SoundIds.Of("RTPC_Character_Skill_Volume"), 50, Audio.PlaySound("Few", emitter));
            Audio.Tick();
            SoundSystem.Commit(0.02f);
            SoundOutput.Mixer.Read(mix);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        long[] bytes = [.. Enumerable.Range(0, 100).Select(_ => Frame())];
        Assert.Equal(0, bytes[50..].Sum());
    }
}
