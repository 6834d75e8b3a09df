/*
 * Runs timelines with a single sound clip and judges them by what is heard. Play writes a scene
 * with one track and one clip, loads it and puts a player on an emitter; the tests then let time
 * pass with Ear.Listen and check pitch, level or the list of playing IDs. With no seek time,
 * timeline time t belongs to second t - 1 of the sound, so 3.3 falls into second 2 and is heard at
 * 500 Hz.
 */
using Engine;
using SoundEngine;
using Tests.Assets;
using Xunit;

namespace Tests.Sound;

/// <summary>The clip begins after one second. The pitch of "Stairs" tells which second of it is heard.</summary>
public sealed class TimelineTests : SoundTest
{
    /// <summary>
    /// Begins with a comma because Play inserts it directly behind the event name in the JSON.
    /// </summary>
    private const string Stays = """, "m_stopEventAtClipEnd": false""";

    /// <summary>
    /// Set by Play and null until then. Call Play once per test: a second call would replace the
    /// folder, and Dispose ends only the one held here.
    /// </summary>
    private ContentFolder? _content;

    public override void Dispose()
    {
        // Ends the player and the audio first, so that the content is still there for as long as
        // something may use it.
        base.Dispose();
        _content?.Dispose();
    }

    [Theory]
    [InlineData(20, false)]
    [InlineData(200, false)]
    [InlineData(50, true)]
    public void A_paused_timeline_falls_silent_and_resumes_in_step(int framesPerSecond, bool byTimeScale)
    {
        Ear.FramesPerSecond = framesPerSecond;
        TimelinePlayer player = Play();
        // The timeline runs from 0 to 1 here, which is just before the clip.
        Assert.True(Ear.Listen(1).IsSilent);
        Ear.Listen(0.5);
        Ear.Settled().AssertTone(300, 0.5f);

        if (byTimeScale)
            Time.TimeScale = 0;
        else
            player.Pause();
        Ear.Listen(0.3);
        Assert.True(Ear.Settled().IsSilent);
        // Both ways of pausing are undone, whichever was used. The time scale is static and would
        // otherwise stay at 0 for later tests.
        Time.TimeScale = 1;
        player.Play();
        Ear.Listen(0.4);
        // 400 Hz shows that the sound went on from where it stopped. Had it begun anew on
        // resuming, it would still be in its first second at 300 Hz.
        Ear.Settled().AssertTone(400, 0.5f);
        Assert.InRange(Drift(player), -5, 5);
    }

    [Fact]
    public void A_sound_that_has_drifted_is_put_back_within_two_seconds()
    {
        TimelinePlayer player = Play();
        Ear.Listen(1.5);
        player.JumpTo(player.Time + 0.3);
        Ear.Listen(0.1);
        // The jump of 0.3 seconds moved the timeline but not yet the sound, which is now about 300
        // ms behind. The next check comes 1.7 seconds after the jump.
        Assert.InRange(Drift(player), -360, -260);
        Ear.Listen(1.6);
        Assert.InRange(Drift(player), -5, 5);
    }

    /// <summary>
    /// The sound starts at the time since the clip's start plus the seek time. For 1.1 and 4000 ms
    /// that is 0.1 + 4 = 4.1, so second 4 and 700 Hz. For 4 and 4000 ms it is 3 + 4 = 7, past the
    /// six seconds of "Stairs", and a pitch of 0 stands for silence. An "Infinited" event is not
    /// entered in the middle and plays from its beginning, 300 Hz.
    /// </summary>
    [Theory]
    [InlineData(3.3, "", 500)]
    [InlineData(1.1, """, "m_seekTime": 4000""", 700)]
    [InlineData(4, """, "m_seekTime": 4000""", 0)] // beyond the sound's end
    [InlineData(3.3, """, "m_eventDurationType": "Infinited" """, 300)]
    public void A_clip_that_is_entered_in_the_middle_plays_from_there(double time, string fields, int hertz)
    {
        Play(fields).JumpTo(time);
        Ear.Listen(0.1);
        Assert.Equal(hertz, Ear.Settled().Pitch, 2f);
    }

    /// <summary>
    /// The clip ends at 1 + 4 = 5. Listening from 4.7 for 0.48 seconds leads to 5.18, and the
    /// measured 0.04 seconds centre on 5.2. That is 200 ms into a fade of 400, where half of the
    /// level 0.5 is left. The timeline has ended by then, so the sound outlasts its player in both
    /// cases.
    /// </summary>
    [Theory]
    [InlineData(""", "m_fadeOutTime": 400""", 0.25f)]
    [InlineData(""", "m_stopEventAtClipEnd": false""", 0.5f)]
    public void At_the_clips_end_the_sound_fades_unless_it_is_to_go_on(string fields, float level)
    {
        TimelinePlayer player = Play(fields);
        player.JumpTo(4.7);
        Ear.Listen(0.48);
        Assert.Equal(level, Ear.Listen(0.04).Level, 0.04f);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void A_clip_whose_asset_is_destroyed_leaves_no_sound_behind()
    {
        TimelinePlayer player = Play();
        Ear.Listen(1.2);
        // Makes sure that there is a sound to leave behind; without this the last check could pass
        // for nothing.
        Assert.Single(PlayingIds("Stairs"));
        EngineObject.DestroyImmediate(player.Timeline!.Tracks[0].Clips[0].Asset);
        Ear.Listen(0.4);
        player.Stop();
        Ear.Listen(0.1);
        Assert.Empty(PlayingIds("Stairs"));
    }

    [Theory]
    [InlineData("Hum", 1, "")] // a loop as long as its clip
    [InlineData("Beep", 0.04, Stays)] // left before it began
    [InlineData("Beep", 2, Stays, true)] // paused with its timeline, which then goes
    public void A_clip_leaves_no_sound_behind_that_nobody_could_end(string name, double duration, string fields, bool pauses = false)
    {
        TimelinePlayer player = Play(fields, name, duration);
        Ear.Listen(1.2);
        // The beep has played about 0.2 of its 0.5 seconds. Paused, it cannot run out by itself,
        // and with Stays the clip's end does not stop it either, so only the loss of the player
        // can end it.
        if (pauses)
            player.Pause();
        Ear.Listen(1);
        EngineObject.DestroyImmediate(player.GameObject);
        Ear.Listen(1.5);
        Assert.Empty(PlayingIds(name));
    }

    [Fact]
    public void Music_that_plays_a_sound_of_its_own_is_heard()
    {
        Play(""", "m_audioAPIType": "PlayMusic" """);
        Ear.Listen(1.2);
        Assert.False(Ear.Settled().IsSilent);
    }

    /// <summary>
    /// An event is posted in the second frame in a row that the clip is active. Time 2 lies inside
    /// the clip, so the wait begins with the first frame, and the pause and the destroyed trigger
    /// then interrupt it. After Play the count has to start again: nothing after one frame, one
    /// sound after two.
    /// </summary>
    [Fact]
    public void One_frame_alone_plays_nothing_also_after_the_wait_for_frames_was_cut_off()
    {
        TimelinePlayer player = Play();
        player.JumpTo(2);
        Ear.Listen(1.0 / Ear.FramesPerSecond);
        player.Pause();
        EngineObject.DestroyImmediate(Audio.DefaultSoundEmitter!.GetComponent<SoundTrigger>());
        Ear.Listen(0.5);

        player.Play();
        Ear.Listen(1.0 / Ear.FramesPerSecond);
        Assert.Empty(PlayingIds("Stairs"));
        Ear.Listen(1.0 / Ear.FramesPerSecond);
        Assert.Single(PlayingIds("Stairs"));
    }

    /// <summary>Milliseconds by which the sound is ahead. A frame's end has mixed up to the next frame's time.</summary>
    private double Drift(TimelinePlayer player)
    {
        // Assert.Single also checks that exactly one instance is playing, and hands over its ID.
        Audio.GetPlayingIDSourcePlayPosition(Assert.Single(PlayingIds("Stairs")), out int position);
        // Holds only for a clip without seek time. At 20 frames per second and timeline time 1.5
        // the sound should stand at (0.5 + 0.05) * 1000 = 550 ms; at 250 the drift is -300.
        return position - (player.Time - 1 + 1.0 / Ear.FramesPerSecond) * 1000;
    }

    /// <summary>
    /// The extra fields must be empty or begin with a comma, as they follow the event name within
    /// the asset's JSON object.
    /// </summary>
    private TimelinePlayer Play(string fields = "", string name = "Stairs", double duration = 4)
    {
        _content = new ContentFolder(("scene.asset", $$"""
            { "class": "Timeline", "Tracks": [ { "class": "WwiseEventTrack", "Clips": [
                { "Start": 1, "Duration": {{duration}}, "Asset": { "class": "WwiseEventPlayable", "m_wwiseEventName": "{{name}}" {{fields}} } } ] } ] }
            """));
        // Add assigns the timeline while the owner is inactive, so the player has it when it is
        // first enabled.
        return Add<TimelinePlayer>(At(), made => made.Timeline = _content.Load<Timeline>("scene"));
    }
}
