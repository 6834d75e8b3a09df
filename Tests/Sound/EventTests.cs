/*
 * Posts named events through Audio, lets frames run, and then checks what was mixed and what
 * playing ids, callbacks and registered objects report. Calls and destructions take effect in
 * frames, so a test follows them with Ear.Listen, or with Ear.Settled, which lets a tenth of a
 * second pass before the tenth that it returns. Times come out in whole frames, of 20 ms at the
 * usual 50 a second. The ids, tags, switches and listeners belong to shared audio state, so the
 * order of calls within a test matters.
 */
using System.Numerics;
using Engine;
using SoundEngine;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

/// <summary>Posts, their playing ids and their emitters.</summary>
public sealed class EventTests : SoundTest
{
    private static AkGameObjectManager Registry => AkGameObjectManager.Instance;

    [Fact]
    public void A_post_paused_at_once_is_not_heard_but_tells_its_length_and_fades_in_from_silence()
    {
        // Beep lasts 500 ms. The callback writes down type and length, so the list shows both
        // which callbacks came and in what order.
        List<string> told = [];
        uint id = Audio.PlaySound("Beep", callbackFlag: SoundCallbackType.Duration | SoundCallbackType.EndOfEvent,
            callback: (_, type, info) => told.Add($"{type} {info.EstimatedDuration}"));
        Audio.PausePlayingID(id);
        // Callbacks are handed out while frames run, so none can have come yet, not even the one
        // for the length.
        Assert.Empty(told);
        Assert.True(Ear.Listen(1).IsSilent);
        // A whole second is twice the sound's length, yet no EndOfEvent has come: the pause holds
        // the end back but not the Duration callback.
        Assert.Equal(["Duration 500"], told);

        Audio.ResumePlayingID(id, 400);
        Ear.Listen(0.18);
        // The window runs from 180 to 220 ms of a 400 ms fade. Its middle is at 200 ms, half way,
        // so half of the full level 0.5 is heard.
        Assert.Equal(0.25f, Ear.Listen(0.04).Level, 0.02f);
        Assert.True(Audio.GetPlayingIDSourcePlayPosition(id, out int position));
        // The second spent paused does not count: only 0.18 + 0.04 s have been played, which makes
        // 220 ms.
        Assert.InRange(position, 215, 225);
        // Brings the played time to 620 ms, past the end at 500, so the id must have ended and
        // become invalid.
        Ear.Listen(0.4);
        Assert.Equal(["Duration 500", "EndOfEvent 0"], told);
        Assert.False(Audio.IsPlayingIDValid(id));
    }

    /// <summary>
    /// At 20 frames a second a pause lasts a single frame, at 200 it lasts ten. An error of one
    /// frame per pause would add up over the rounds to far more than the 10 ms allowed.
    /// </summary>
    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void However_often_it_is_paused_a_sound_keeps_step_with_the_time_in_which_it_was_not(int framesPerSecond)
    {
        Ear.FramesPerSecond = framesPerSecond;
        uint id = Audio.PlaySound("Stairs");
        for (int round = 0; round < 20; round++)
        {
            Ear.Listen(0.1);
            Audio.PausePlayingID(id);
            Ear.Listen(0.05);
            Audio.ResumePlayingID(id);
        }
        Ear.Listen(0.1);
        Assert.True(Audio.GetPlayingIDSourcePlayPosition(id, out int position));
        // Twenty rounds of 100 ms and the last 100 ms make 2100 ms. With the pauses counted it
        // would be 3100.
        Assert.InRange(position, 2090, 2110);
    }

    /// <summary>
    /// OnWood plays no sound that could keep its id alive, and a pause must not keep it either. The
    /// id lives through one frame and is gone after the second.
    /// </summary>
    [Fact]
    public void An_event_that_only_acts_ends_by_the_next_frame_also_when_paused()
    {
        uint id = Audio.PlaySound("OnWood");
        Assert.Equal(SoundIds.Of("OnWood"), SoundSystem.GetEventOf(id));
        Assert.True(Audio.PausePlayingID(id));
        Ear.Listen(0.02);
        // After one frame the sound engine no longer knows an object for the id, while Audio still
        // holds it as valid. The two records end one frame apart.
        Assert.Equal((SoundIds.NoObject, true), (SoundSystem.GetObjectOf(id), Audio.IsPlayingIDValid(id)));
        Ear.Listen(0.02);
        Assert.False(Audio.IsPlayingIDValid(id));
    }

    [Fact]
    public void A_callback_that_fails_or_was_cancelled_does_not_touch_the_others()
    {
        List<int> ended = [];
        // The division happens when the callback runs, not when the event is posted. Number 0
        // throws, number 1 is cancelled below, and number 2 adds 10 / 2 = 5.
        uint[] ids = [.. Enumerable.Range(0, 3).Select(number => Audio.PlaySound("OnWood", callbackFlag: SoundCallbackType.EndOfEvent,
            callback: (_, _, _) => ended.Add(10 / number)))];
        Audio.CancelEventCallback(ids[1]);
        Ear.Listen(0.04);
        Assert.Equal([5], ended);
        // The exception is logged once and does not reach the frame loop, so the callback of the
        // third post still comes.
        Assert.Contains("DivideByZero", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void Actions_reach_the_sounds_of_their_own_object_unless_they_are_global()
    {
        GameObject own = At(), other = At();
        Audio.PlaySound("Hum", own);
        // The steps build on each other: each level is what remains after all events so far. Those
        // posted on the other object leave 0.5 as it was, until StopAllHums, posted there too,
        // silences the Hum of the first.
        foreach ((string name, GameObject on, float level) in (ReadOnlySpan<(string, GameObject, float)>)
            [("StopHum", other, 0.5f), ("Softly", other, 0.5f), ("PauseHum", own, 0), ("ResumeHum", own, 0.5f), ("Softly", own, 0.1f),
                ("StopAllHums", other, 0)])
        {
            // An event that only acts, or finds nothing to act on, still gets a playing id. Zero
            // would mean that the post was refused.
            Assert.NotEqual(0u, Audio.PlaySound(name, on));
            Assert.Equal(level, Ear.Settled().Level, 0.01f);
        }
        Assert.False(Audio.IsSoundEventPlaying(own, "Hum"));
    }

    [Fact]
    public void A_switch_picks_the_sound_for_its_object_only()
    {
        GameObject bridge = At();
        Assert.True(Audio.SetSwitch("Ground", "Wood", bridge));
        Audio.PlaySound("Step", bridge);
        Ear.Settled().AssertTone(1000, 0.5f);
        // Stopped before the next post, so that the second window holds one tone alone.
        Audio.StopSound("Step", bridge);
        // This object never had the switch set, so it gets the 660 Hz sound although the bridge
        // stands on Wood.
        Audio.PlaySound("Step", At());
        Ear.Settled().AssertTone(660, 0.5f);

        // An unknown value is refused with exactly one error, whose text is compared whole.
        Assert.False(Audio.SetSwitch("Ground", "Ice", bridge));
        Assert.Equal(["[Wwise] [WwiseProvider] 切换组不合法! 组名: \"Ground\", 值名: \"Ice\"."], TakeErrors());
    }

    [Fact]
    public void Seeks_by_time_and_by_fraction_and_ends_beyond_the_end()
    {
        uint id = Audio.PlaySound("Stairs", seekTime: 2300);
        Ear.Settled().AssertTone(500, 0.5f);
        // A float argument is a fraction of the length, an int one a time in milliseconds; the
        // suffix decides which overload is called.
        Audio.SeekTimeOnPlayingID(id, 0.75f);
        Ear.Settled().AssertTone(700, 0.5f);
        Audio.GetPlayingIDSourcePlayPosition(id, out int position);
        // Settled has played 200 ms since the seek, so it landed at 4500 ms, which is 0.75 of
        // 6000.
        Assert.InRange(position, 4695, 4705);
        Audio.SeekTimeOnPlayingID(id, int.MaxValue);
        Assert.True(Ear.Settled().IsSilent);
        // The seek beyond the end has ended the play, so its id accepts no further seek, not even
        // one to the start.
        Assert.False(Audio.SeekTimeOnPlayingID(id, 0));
    }

    [Fact]
    public void A_seek_in_the_frame_of_a_stop_does_not_cut_its_fade()
    {
        uint id = PlayForAWhile("Hum", At());
        Audio.SeekTimeOnPlayingID(id, 100);
        // No frame runs between seek and stop, so both reach the engine together. The seek must
        // not replace the fade of a second by a quick cut.
        Audio.StopPlayingID(id, 1000);
        Ear.Listen(0.46);
        // The window from 460 to 540 ms lies around the middle of the fade, where half of 0.5 is
        // left.
        Assert.Equal(0.25f, Ear.Listen(0.08).Level, 0.02f);
    }

    [Fact]
    public void A_sound_fades_at_its_last_place_when_its_id_is_unregistered_and_taken_again()
    {
        GameObject emitter = At(x: -2);
        Audio.StopPlayingID(PlayForAWhile("Brook", emitter), 1000);
        // The object gives up its id while the sound is still fading, moves from the left to the
        // right and takes the same id again. The old sound must not follow it there.
        Registry.UnregisterGameObject(emitter);
        emitter.Transform.Position = new Vector3(2, 0, 0);
        Registry.RegisterGameObject(emitter, out _);
        Ear.Listen(0.46);
        Heard heard = Ear.Listen(0.08);
        // Half way through the fade the level is 0.25, all of it on the left. The right side must
        // be exactly 0.
        Assert.Equal((0.25, 0), (Math.Round(heard.Left.Level(), 2), heard.Right.Level()));
    }

    [Fact]
    public void A_destroyed_object_stays_registered_and_loses_its_blocked_tags_only_when_its_sound_has_ended()
    {
        GameObject emitter = At();
        // Beep is posted without a tag and so counts as SFX. The block on Voice leaves it alone
        // and only gives the object an entry that must be cleared later.
        Audio.BlockSoundByTag("Voice", emitter);
        PlayForAWhile("Beep", emitter);
        ulong id = SoundIds.Of(emitter);
        EngineObject.DestroyImmediate(emitter);
        Ear.Settled().AssertTone(660, 0.5f);
        Assert.True(Registry.IsAkGameObjectRegister(id));
        // By now 40 + 200 ms have been played. Another 400 pass the end at 500, after which the
        // registration and the blocked tags may go.
        Ear.Listen(0.4);
        Assert.False(Registry.IsAkGameObjectRegister(id));
        Assert.Empty(Audio.GameObjectBlockSoundTagSetDict);
    }

    /// <summary>The script has their twins, and may hang them below what ends with its scene.</summary>
    [Fact]
    public void A_destroyed_listener_is_made_anew_where_it_was_with_its_emitters_and_what_they_play()
    {
        GameObject camera = At(10);
        ulong listener = Registry.DefaultListenerID;
        // With worldPositionStays off the listener takes the camera's place at x = 10, and as its
        // child it is destroyed with it.
        Audio.DefaultListener!.Transform.SetParent(camera.Transform, worldPositionStays: false);
        Audio.PlaySound("Hum");
        Ear.Listen(0.1);
        EngineObject.DestroyImmediate(camera);
        Ear.Listen(0.1);

        Assert.True(HasLogged("'AudioListener' was destroyed"));
        // The new listener keeps the old id, so emitters that were tied to that id still have
        // their listener.
        Assert.Equal((listener, 10f), (Registry.DefaultListenerID, Audio.DefaultListener!.Transform.Position.X));
        Ear.Settled().AssertTone(440, 0.5f);
        Audio.DefaultListener.Transform.Position = new Vector3(500, 0, 0);
        Ear.Listen(0.1);
        Ear.Settled().AssertTone(440, 0.5f);
        Assert.True(Audio.IsSoundEventPlaying(Audio.DefaultSoundEmitter, "Hum"));
        Audio.StopSound("Hum");
        Ear.Listen(0.1);
        Audio.PlaySound("Hum");
        Ear.Settled().AssertTone(440, 0.5f);
    }

    [Fact]
    public void Free_emitters_are_used_again_but_never_a_listener()
    {
        Assert.True(Audio.EnableUIListener());
        Audio.PlaySound("Drip", new Vector3(5, 0, 0), out ulong first);
        Audio.PlaySound("Drip", new Vector3(5, 0, 0), out ulong second);
        // The two plays overlap, so each needs an emitter of its own. Their ids follow that of the
        // interface listener.
        Assert.Equal((Audio.UIListenerID + 1, Audio.UIListenerID + 2), (first, second));
        Assert.Equal(0, Ear.Listen(0.6).Left.Level());

        Audio.PlaySound("Drip", new Vector3(-5, 0, 0), out ulong third);
        // Both Drips have ended, so the first emitter is taken again, now on the left. Sound on
        // the right would mean that it had kept its old place.
        Assert.Equal((first, 0f), (third, Ear.Settled().Right.Level()));
        Registry.UnregisterAllFreeAutoRegisterAkGameObject();
        // The first emitter is playing again and the listener is never free, so only the second is
        // unregistered.
        Assert.Equal([true, true, false], new[] { Audio.UIListenerID, first, second }.Select(Registry.IsAkGameObjectRegister));

        Audio.UnInit();
        Assert.Equal(SoundIds.NoObject, Registry.AllocateFreeAutoRegisterAkGameObject());
        Assert.False(Audio.BlockSoundByTag("SFX", At()));
        Assert.Equal(2, TakeErrors().Length);
    }

    [Fact]
    public void Sounds_of_the_interface_go_to_its_own_listener_also_those_that_began_before_it()
    {
        Audio.UpdateListenerPosition(new Vector3(100, 0, 0));
        GameObject button = At();
        Audio.PlayUISound("Brook", button);
        Assert.True(Ear.Settled().IsSilent);
        Audio.EnableUIListener();
        Ear.Settled().AssertTone(440, 0.5f);

        // The refusal must leave the registry as it was: the button's list still names the
        // interface listener alone, as the engine has it.
        SoundSystem.UnregisterObject(Registry.DefaultListenerID); // so that the sound engine refuses it
        Assert.False(Registry.SetEmitterListener(SoundIds.Of(button), Registry.DefaultListenerID));
        Assert.Equal([Audio.UIListenerID], Registry.AkGameObjectInfoDict[SoundIds.Of(button)].ListenerList);
    }

    [Theory]
    [InlineData("SFX", false, null, false, false)] // a post without a tag has this one
    [InlineData("SFX", true, null, false, true)]
    [InlineData("SFX", false, "Mine", true, true)]
    [InlineData("Mine", true, "Mine", false, true)]
    public void A_blocked_tag_refuses_posts_until_it_is_free_again(string blocked, bool onObject, string? tag, bool playsThere, bool playsElsewhere)
    {
        GameObject there = At();
        Assert.True(Audio.BlockSoundByTag(blocked, onObject ? there : null));
        // Blocking what is blocked already returns false, so the result tells whether anything has
        // changed.
        Assert.False(Audio.BlockSoundByTag(blocked, onObject ? there : null));
        Assert.Equal((playsThere, playsElsewhere), (Audio.PlaySound("Beep", there, tag) != 0, Audio.PlaySound("Beep", At(), tag) != 0));
        Assert.True(Audio.UnblockSoundByTag(blocked, onObject ? there : null));

        List<uint> tagged = [];
        uint id = Audio.PlaySound("Beep", there, tag);
        // A post without a tag is also found under SFX, the same tag by which it is blocked.
        Audio.WwisePlayingIDManager.GetPlayingIDFromTag([tag ?? "SFX"], tagged);
        Assert.Contains(id, tagged);
    }

    [Fact]
    public void An_unknown_event_is_logged_once_and_before_the_start_not_at_all()
    {
        Assert.Equal((0u, 0u), (Audio.PlaySound("Nothing"), Audio.PlayVoice("Nothing")));
        // The length is -2 for an unknown event, -1 for Hum and otherwise in seconds. This is the
        // third lookup of Nothing, and still one error is logged.
        Assert.Equal([-2, -1, 0.5f], new[] { "Nothing", "Hum", "Beep" }.Select(Audio.GetEventLength));
        Assert.Equal(["[Wwise] [WwiseProvider] 事件不合法: \"Nothing\"."], TakeErrors());
        Audio.UnInit();
        Assert.Equal((0u, -2f, false), (Audio.PlaySound("Other"), Audio.GetEventLength("Hum"),
            Audio.WwiseProvider.IsEventValid("Hum", debugLog: false)));
    }

    [Fact]
    public void At_a_sounds_limit_the_faintest_play_gives_way()
    {
        uint[] ids = [.. new[] { 10, 3, 15, 5 }.Select(distance => Audio.PlaySound("Few", At(distance)))];
        Ear.Listen(0.1);
        // Two Few may be heard at once. Of the distances 10, 3, 15 and 5 the nearest are 3 and 5,
        // the second and fourth post, whatever the order in which they came.
        Assert.Equal([ids[1], ids[3]], PlayingIds("Few").Order());
    }

    /// <summary>Two of a kind may be heard. The first two are paused, so two others are, until the first go on.</summary>
    [Theory]
    [InlineData(2, 12, true)]
    [InlineData(12, 2, false)]
    public void Paused_plays_leave_their_place_to_others_and_win_it_back_only_when_they_are_louder(float first, float later, bool wins)
    {
        uint[] firstIds = Play(first), laterIds;
        float firstLevel = Ear.Settled().Level;
        Audio.PlaySound("PauseFew");
        Ear.Listen(1);
        laterIds = Play(later);
        float laterLevel = Ear.Settled().Level;
        // Guards the case itself: the nearer pair must really be the louder one, or the check
        // after the resume would prove nothing.
        Assert.Equal(wins, laterLevel < firstLevel);
        Assert.True(laterLevel > 0.1f);

        Audio.PlaySound("ResumeFew");
        // The level is that of one pair alone, so the four are not heard together after the
        // resume.
        Assert.Equal(wins ? firstLevel : laterLevel, Ear.Settled().Level, 0.01f);
        Assert.Equal(wins ? firstIds : laterIds, PlayingIds("Few").Order());

        // The second play is one unit farther, so the four distances differ, as 2, 3, 12 and 13
        // do, and no tie has to be broken.
        uint[] Play(float distance) => [Audio.PlaySound("Few", At(distance)), Audio.PlaySound("Few", At(distance + 1))];
    }

    [Fact]
    public void Paused_plays_that_go_on_together_do_not_displace_each_other()
    {
        // All four plays share the default emitter, so distance does not tell them apart. When the
        // first two go on, both must win their places back, and not one at the other's cost.
        uint[] first = [Audio.PlaySound("Few"), Audio.PlaySound("Few")];
        Audio.PlaySound("PauseFew");
        Audio.PlaySound("Few");
        Audio.PlaySound("Few");
        Ear.Listen(0.1);
        Audio.PlaySound("ResumeFew");
        Ear.Listen(0.1);
        Assert.Equal(first, PlayingIds("Few").Order());
    }

    [Fact]
    public void Plays_that_wait_paused_for_good_do_not_silence_the_game()
    {
        GameObject figure = At();
        // Leaves up to 300 plays waiting on one object, far more than the two that may be heard.
        // They must not use up what a new sound needs.
        for (int i = 0; i < 300; i++)
        {
            Audio.PlaySound("Few", figure);
            Ear.Listen(0.02);
            Audio.PlaySound("PauseFew");
        }
        Audio.PlaySound("Beep");
        Ear.Settled().AssertTone(660, 0.5f);
    }

    /// <summary>The steps are events, or "id" for the playing id.</summary>
    [Theory]
    [InlineData("PauseStairs", false)]
    [InlineData("id", true)]
    [InlineData("id PauseStairs", true)]
    [InlineData("PauseStairs id", true)]
    [InlineData("id ResumeStairs PauseStairs", false)]
    public void Of_the_paused_sounds_of_a_destroyed_object_only_those_wait_that_their_id_has_paused(string steps, bool waits)
    {
        GameObject tower = At();
        uint id = PlayForAWhile("Stairs", tower);
        foreach (string step in steps.Split(' '))
        {
            Assert.True(step == "id" ? Audio.PausePlayingID(id) : Audio.PlaySound(step, tower) != 0);
            Ear.Listen(0.04);
        }
        EngineObject.DestroyImmediate(tower);
        // Silent in each case, whether the play waits or has ended; only the id and the resume
        // below tell the two apart.
        Assert.True(Ear.Settled().IsSilent);
        Assert.Equal(waits, PlayingIds("Stairs").Contains(id));
        Audio.ResumePlayingID(id);
        Assert.Equal(waits, !Ear.Settled().IsSilent);
    }

    [Fact]
    public void What_plays_on_beside_a_paused_sound_is_heard_out_when_their_object_is_destroyed()
    {
        GameObject tower = At();
        PlayForAWhile("Climb", tower);
        Audio.PlaySound("PauseStairs", tower);
        // PauseStairs takes away one part of Climb and leaves the 440 Hz tone. The object then has
        // a paused and a sounding part when it is destroyed, and the sounding one must go on.
        Ear.Settled().AssertTone(440, 0.5f);
        EngineObject.DestroyImmediate(tower);
        Ear.Settled().AssertTone(440, 0.5f);
    }

    private uint PlayForAWhile(string name, GameObject emitter)
    {
        uint id = Audio.PlaySound(name, emitter);
        // Two frames at the usual rate, so the play has begun before the test acts on it. Without
        // them the next call would arrive in the same frame as the post.
        Ear.Listen(0.04);
        return id;
    }
}
