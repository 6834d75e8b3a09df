/*
 * Plays music events through the audio manager and judges them by the mix that the ear hears, the
 * notifications raised and the playing IDs returned. Each test posts its own music, lets some
 * sound pass, then measures: Calm is known by 220 Hz and Wild by 330 Hz. MusicVolume turns the
 * level of Calm's tone into a volume from 0 to 1 for the two ducking tests.
 */
using System.Numerics;
using Engine;
using SoundEngine;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

public sealed class MusicTests : SoundTest
{
    [Fact]
    public void Follows_its_events_and_can_be_played_again_after_a_restart()
    {
        Assert.NotEqual(0u, Audio.PlayMusic("BGM_Calm"));
        Ear.Settled().AssertTone(220, 0.5f);
        // Asking for the music that already plays answers 0 and leaves it playing.
        Assert.Equal(0u, Audio.PlayMusic("BGM_Calm"));
        Audio.PlayMusic("BGM_Wild");
        Ear.Settled().AssertTone(330, 0.5f);
        Audio.StopMusic();
        Assert.True(Ear.Settled().IsSilent);
        // Silence does not end the music's playing ID; it stays valid after the stop.
        Assert.True(Audio.IsPlayingIDValid(Audio.MusicPlayingID));

        Audio.PlayMusic("BGM_Wild");
        Audio.Restart();
        // The same event was posted just before the restart, so anything but 0 shows that the
        // restart forgot it.
        Assert.NotEqual(0u, Audio.PlayMusic("BGM_Wild"));
        Ear.Settled().AssertTone(330, 0.5f);
    }

    [Fact]
    public void The_entry_event_can_be_posted_once_more_and_no_more()
    {
        uint second = Audio.PlayMusic("BGM_GameEnter");
        Audio.PlayMusic("BGM_Calm");
        // The tuple is evaluated from left to right, so the ID is read before the third post. It
        // is still that of the entry event, although Calm was posted since and is what sounds.
        Assert.Equal((second, 0u), (Audio.MusicPlayingID, Audio.PlayMusic("BGM_GameEnter")));
        Ear.Settled().AssertTone(220, 0.5f);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void Tells_of_its_beats_and_bars_and_where_it_stands(int framesPerSecond)
    {
        Ear.FramesPerSecond = framesPerSecond;
        List<string> told = [];
        WwiseAudioManager.OnMusicSyncNotified += (type, _) => told.Add($"{type}"["Music".Length..]);
        Audio.PlayMusic("BGM_Calm"); // a second of four beats, two in a bar
        Ear.Listen(1.4);
        // Beats fall every 0.25 s and bars every 0.5 s. The segment ends at 1 s and enters again,
        // and 1.4 s stops short of the beat at 1.5 s.
        Assert.Equal("Entry Bar Beat Beat Bar Beat Beat Exit Entry Bar Beat Beat", string.Join(' ', told));
        Assert.True(Audio.GetMusicSegmentInfo(out SegmentInfo? info));
        Assert.Equal((1000, 0.25f, 0.5f), (info!.ActiveDuration, info.BeatDuration, info.BarDuration));
        Assert.InRange(info.CurrentPosition, 395, 405);

        told.Clear();
        Audio.SeekTimeOnMusic(700);
        Ear.Listen(0.2);
        // The seek jumps from about 400 ms over the bar at 500 ms, which is not told. Playing on
        // to about 900 ms passes just the beat at 750 ms.
        Assert.Equal(["Beat"], told);
    }

    [Fact]
    public void Ducks_near_a_marked_source_as_long_as_that_plays()
    {
        Audio.PlayMusic("BGM_Calm");
        WwiseEvent source = Add<WwiseEvent>(At(), static made =>
        {
            (made.m_eventName, made.m_duckSceneMusic, made.m_stopTransitionTime) = ("Hum", true, 0);
            (made.m_duckSceneMusicMinDistance, made.m_duckSceneMusicMaxDistance, made.m_duckSceneMusicMinVolume) = (5, 25, 0.2f);
        });
        // Volume runs in a straight line between the two distances: at 15 it is 0.2 + 0.8 * (15 -
        // 5) / (25 - 5) = 0.6. Outside them it stays at 1 or 0.2.
        foreach ((float distance, float volume) in (ReadOnlySpan<(float, float)>)[(30, 1), (15, 0.6f), (1, 0.2f)])
        {
            Audio.UpdateListenerPosition(new Vector3(distance, 0, 0));
            Assert.Equal(volume, MusicVolume(), 0.01f);
        }
        source.Stop();
        Assert.Equal(1, MusicVolume(), 0.01f);

        source.Play();
        Assert.Equal(0.2f, MusicVolume(), 0.01f);
        Audio.Restart();
        Assert.Equal(1, MusicVolume(), 0.01f);
    }

    [Fact]
    public void A_default_listener_that_has_gone_counts_as_none_until_there_is_another()
    {
        Add<WwiseEvent>(At(), static made => (made.m_eventName, made.m_duckSceneMusic, made.m_duckSceneMusicMaxDistance) = ("Hum", true, 9));
        Audio.PlayMusic("BGM_Calm");
        Assert.Equal(0, MusicVolume(), 0.01f);
        EngineObject.DestroyImmediate(Audio.DefaultListener);
        // The forced tick makes the music manager work out its volume anew without the listener.
        Audio.WwiseMusicManager.Tick(forceUpdate: true);
        Assert.Equal((true, false), (Audio.DefaultListener == null, Audio.UpdateListenerPosition(Vector3.One)));
        Assert.Equal(1, Ear.Settled().Left.LevelAt(220) / 0.5f / Mixer.Centre, 0.01f); // nothing is near
    }

    /// <summary>
    /// Lets 0.58 s pass so that a volume change can finish, then measures 0.1 s. That holds 22
    /// waves of the music's 220 Hz and 44 of Hum's 440 Hz, so Hum cancels out. Dividing by the
    /// tone's amplitude and the centre gain makes full volume 1.
    /// </summary>
    private float MusicVolume()
    {
        Ear.Listen(0.58);
        return Ear.Listen(0.1).Left.LevelAt(220) / 0.5f / Mixer.Centre;
    }
}
