/*
 * Tests the components that play sounds for objects: events, buttons, animated parts and the
 * initializer. The base class has already started the audio, so a test adds a component, lets Ear
 * move time on and compares what is heard or which ids still play. Much of it turns on who ends a
 * sound when its component is disabled or destroyed. Hum loops without end at 440 Hz, while Stairs
 * ends by itself, so the two give different answers to that question.
 */
using Engine;
using Game;
using SoundEngine;
using Tests.Animations;
using Tests.Assets;
using Tests.UI;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

/// <summary>The components that templates carry.</summary>
public sealed class ComponentTests : SoundTest
{
    [Fact]
    public void An_event_plays_two_frames_after_it_is_enabled_and_not_when_it_is_disabled_before()
    {
        WwiseEvent sound = Add<WwiseEvent>(At(), static made => made.m_eventName = "Hum");
        // One frame of the two: disabling now must cancel the post, and enabling again starts the
        // count from the beginning.
        Ear.Listen(0.02);
        sound.Enabled = false;
        Assert.True(Ear.Settled().IsSilent);

        sound.Enabled = true;
        Ear.Listen(0.02);
        Assert.Equal(0u, sound.PlayingID);
        Ear.Listen(0.02);
        Assert.Equal([sound.PlayingID], PlayingIds("Hum"));
    }

    [Fact]
    public void An_event_waits_its_delay_fades_in_and_keeps_its_skill_volume_for_later_posts()
    {
        WwiseEvent sound = Add<WwiseEvent>(At(), static made =>
            (made.m_eventName, made.m_playOnEnable, made.Delay, made.m_fadeInTime, made.m_stopTransitionTime) = ("Hum", false, 0.21f, 400, 0));
        sound.RTPC = 75;
        sound.Play();
        // The delay of 0.21 s has not run out at 0.2. The later window, from 0.38 to 0.42, lies
        // about halfway through the fade of 400 ms, so the level is near half of the full 0.3.
        Assert.True(Ear.Listen(0.2).IsSilent);
        Ear.Listen(0.18);
        Assert.Equal(0.15f, Ear.Listen(0.04).Level, 0.02f);
        Ear.Listen(0.2);
        Ear.Settled().AssertTone(440, 0.3f);

        // The new volume applies to the post that follows, once its own fade-in is over. The 0.1
        // is the level of the whole mix, so the first Hum must be gone by then.
        sound.RTPC = 50;
        sound.PlaySound();
        Ear.Listen(0.4);
        Ear.Settled().AssertTone(440, 0.1f);
    }

    /// <summary>
    /// StopOnDisable decides for a sound that ends by itself. Hum is stopped even when the flag is
    /// false.
    /// </summary>
    [Theory]
    [InlineData("Stairs", true, false)]
    [InlineData("Stairs", false, true)]
    [InlineData("Hum", false, false)] // nothing else would ever stop it
    public void What_an_event_does_when_its_object_is_destroyed(string name, bool stopsOnDisable, bool goesOn)
    {
        WwiseEvent sound = Add<WwiseEvent>(At(), made => (made.m_eventName, made.StopOnDisable) = (name, stopsOnDisable));
        Ear.Listen(0.1);
        EngineObject.DestroyImmediate(sound.GameObject);
        // The stop is a fade of about a second: from 0.8 to 0.9 s after the destruction the sound
        // is still heard, and from 1.0 s on it is gone unless it was left to play.
        Ear.Listen(0.8);
        Assert.False(Ear.Listen(0.1).IsSilent);
        Ear.Listen(0.1);
        Assert.Equal(goesOn, !Ear.Settled().IsSilent);
    }

    [Theory]
    [InlineData("Hum", false, false)]
    [InlineData("Hum", true, false)]
    [InlineData("Stairs", true, true)] // the last sound of a page that has been closed
    public void An_event_that_was_played_while_it_was_off_outlives_its_object_only_if_it_ends(string name, bool isHidden, bool goesOn)
    {
        WwiseEvent sound = Add<WwiseEvent>(At(), made => (made.m_eventName, made.m_playOnEnable) = (name, false));
        // Two ways of being off. With false the component is disabled on an active object; with
        // true the component is enabled but its object is inactive. PlaySound has to work in both.
        sound.Enabled = isHidden;
        sound.GameObject.SetActive(!isHidden);
        sound.PlaySound();
        Assert.False(Ear.Settled().IsSilent);
        EngineObject.DestroyImmediate(sound.GameObject);
        Ear.Listen(1);
        Assert.Equal(goesOn, !Ear.Settled().IsSilent);
    }

    [Theory]
    [InlineData("Stairs", true, false)]
    [InlineData("Stairs", false, true)]
    [InlineData("Hum", false, false)]
    public void Disabling_drops_the_posts_that_wait_where_it_would_have_stopped_their_sound(string name, bool stopsOnDisable, bool plays)
    {
        WwiseEvent sound = Add<WwiseEvent>(At(), made => (made.m_eventName, made.StopOnDisable, made.Delay) = (name, stopsOnDisable, 0.3f));
        Ear.Listen(0.1);
        // The first post was queued when the component was enabled and is due at about 0.3 s, this
        // one at about 0.4.
        sound.Play(); // a second one, which cancels nothing
        sound.Enabled = false;
        Ear.Listen(0.26);
        // At about 0.36 s the first post has come and the second has not. The tuple is evaluated
        // from left to right, so Settled() lets time pass before PlayingID is read again and shows
        // the second id. If the posts were dropped, both reads give 0.
        uint first = sound.PlayingID;
        Assert.Equal((plays, plays, plays), (first != 0, !Ear.Settled().IsSilent, sound.PlayingID != first));

        sound.Enabled = true;
        Ear.Listen(0.3);
        Assert.False(Ear.Settled().IsSilent);
    }

    /// <summary>
    /// The fields are spliced in behind the last one of the component, which is why they begin with
    /// a comma. Without them the click plays a default sound of 1000 Hz; a pitch of 0 stands for
    /// silence.
    /// </summary>
    [Theory]
    [InlineData("", 1000)]
    [InlineData(""", "m_onClickEvent": "Beep" """, 660)]
    [InlineData(""", "m_disableOnClickSound": true""", 0)]
    public void A_button_of_a_template_clicks(string fields, int hertz)
    {
        using var content = new ContentFolder(("button.template", $$"""
            { "components": [ { "class": "RectTransform" }, { "class": "Image" }, { "class": "UIWwiseEvent", "play_on_enable": false {{fields}} },
                              { "class": "Button", "OnClick": [ { "Method": "PlayOnClickSound" } ] } ] }
            """));
        using var stage = new WidgetStage();
        GameObject button = EngineObject.Instantiate(content.Load<GameObject>("button"), stage.Canvas.Transform);
        Assert.True(Ear.Settled().IsSilent);
        stage.Click(button.Transform);
        Assert.Equal(hertz, Ear.Settled().Pitch, 1f);
    }

    [Fact]
    public void An_initializer_of_the_content_neither_ends_the_sound_engine_nor_starts_it()
    {
        Audio.PlaySound("Hum");
        // A stray initializer that is destroyed must leave the running engine alone, and one that
        // is added after UnInit must not start it. That remains the part of Start().
        EngineObject.DestroyImmediate(new GameObject("stray", typeof(SoundInitializer)));
        Ear.Settled().AssertTone(440, 0.5f);

        Audio.UnInit();
        At().AddComponent<SoundInitializer>();
        Assert.False(SoundSystem.IsInitialized);
        Start();
        Audio.PlaySound("Hum");
        Ear.Settled().AssertTone(440, 0.5f);
    }

    [Fact]
    public void An_animated_part_plays_the_sound_of_its_state_in_place_of_the_last()
    {
        using var puppet = new Puppet();
        Animator animator = puppet.Animate(Puppet.Controller(Puppet.State("Open", Puppet.Slide(0, 1, loop: true))));
        // The animator has to run a frame before its current state, and so the hash, can be read.
        Ear.Listen(0.02);
        int open = animator.GetCurrentStateInfo(0).FullPathHash;
        // Open carries the hash of the running state and starts by itself. The other two are
        // reached by name below.
        var sounds = Add<UIWwiseAnimStateEvent>(puppet.Root, made => made.m_uiWwiseAnimStateSoundInfos =
        [
            new() { m_stateName = "Shut", m_stateSoundEvent = "Stairs" },
            new() { m_stateName = "Open", m_stateSoundEvent = "Hum", m_hash = open },
            new() { m_stateName = "Still" },
        ]);
        Ear.Settled().AssertTone(440, 0.5f);
        // A state without a sound and a name that is not in the list both leave the last sound
        // playing. Shut has one, so Stairs takes the place of Hum and goes on after the component
        // is disabled.
        sounds.PlayUIStateSound("Still");
        sounds.PlayUIStateSound("Unknown");
        Ear.Settled().AssertTone(440, 0.5f);
        sounds.PlayUIStateSound("Shut");
        sounds.Enabled = false;
        Ear.Listen(0.04);
        Ear.Settled().AssertTone(300, 0.5f);
    }

    [Theory]
    [InlineData("Stairs", false, true)]
    [InlineData("Stairs", true, false)]
    [InlineData("Hum", false, false)] // it would never end
    public void What_becomes_of_a_states_sound_when_its_part_is_destroyed(string name, bool stops, bool goesOn)
    {
        var sounds = Add<UIWwiseAnimStateEvent>(At(), made => made.m_uiWwiseAnimStateSoundInfos =
            [new() { m_stateName = "Open", m_stateSoundEvent = name, m_stopSoundOnStateSwitchOrDisable = stops }]);
        sounds.PlayUIStateSound("Open");
        Ear.Listen(0.2);
        sounds.GameObject.SetActive(false);
        // Hiding the part silences none of the three at once, not even the one that is told to
        // stop. The difference is measured after the destruction.
        Assert.False(Ear.Settled().IsSilent);
        EngineObject.DestroyImmediate(sounds.GameObject);
        Ear.Listen(0.2);
        Assert.Equal(goesOn, !Ear.Settled().IsSilent);
    }

    [Fact]
    public void An_endless_sound_that_nobody_can_stop_ends_with_its_object_and_others_as_they_are_told()
    {
        GameObject figure = At(), place = At(), held = At();
        uint playingID = Audio.PlaySound("Hum", held);
        // Nobody receives an id for this Hum, so it must end with its object. The one posted on
        // held has its id with the caller and plays on until StopPlayingID.
        figure.AddComponent<SoundAnimationEventListener>()!.OnTriggerInvokeSoundWithEventName("Hum");
        Add<WwiseEvent>(place, static made => (made.m_eventName, made.m_stopTransitionTime) = ("Brook", 3000));
        Ear.Listen(0.2);
        EngineObject.DestroyImmediate(figure);
        EngineObject.DestroyImmediate(place);
        EngineObject.DestroyImmediate(held);
        Ear.Listen(1.5);
        Assert.Equal([playingID], PlayingIds("Hum"));
        // Brook fades for 3000 ms: at 1.5 s it still counts as playing, at 3.5 s it no longer
        // does.
        Assert.Single(PlayingIds("Brook"));
        Audio.StopPlayingID(playingID);
        Ear.Listen(2);
        Assert.Empty(PlayingIds("Hum").Concat(PlayingIds("Brook")));
    }

    [Fact]
    public void A_part_with_the_older_component_plays_the_sound_of_the_clip_that_runs()
    {
        using var puppet = new Puppet();
        // This component has clips instead of states, so the name of the running clip is matched
        // with m_stateName, and no hash is given.
        AnimationClip open = Puppet.Slide(0, 1, loop: true), shut = Puppet.Slide(1, 0);
        (open.Name, shut.Name) = ("Open", "Shut");
        Add<Animation>(puppet.Root, made => (made.Clip, made.Clips) = (open, [open, shut]));
        Add<UIWwiseAnimStateEvent>(puppet.Root, static made => made.m_uiWwiseAnimStateSoundInfos =
            [new() { m_stateName = "Open", m_stateSoundEvent = "Hum" }, new() { m_stateName = "Shut", m_stateSoundEvent = "Stairs" }]);
        Ear.Settled().AssertTone(440, 0.5f);
    }
}
