/*
 * Plays a clip whose one event, at 0.2 s, calls a method of SoundAnimationEventListener, and
 * measures through Ear what is heard. Animate builds the figure for each test; Ear.Listen then
 * moves time on, and Ear.Settled gives the pitch and level to compare.
 */
using Engine;
using Game;
using Tests.Sound;
using Tulk;
using Tulk.Audio;
using Xunit;
using static Tests.Animations.Puppet;

namespace Tests.Animations;

public sealed class SoundListenerTests : SoundTest
{
    [Theory]
    [InlineData("OnTriggerInvokeSound", "Beep", 660)]
    [InlineData("OnTriggerInvokeSoundWithEventName", "Beep", 660)]
    [InlineData("OnTriggerInvokeVoice", "Hello", 500)]
    [InlineData("OnTriggerInvokeVoiceWithEventName", "Hello", 500)]
    public void An_event_is_heard_from_its_time_on(string method, string name, float hertz)
    {
        Animate(method, name);
        // Stops just short of the event at 0.2 s, so a sound that began with the clip would be
        // caught here.
        Assert.True(Ear.Listen(0.18).IsSilent);
        Assert.Equal(hertz, Ear.Settled().Pitch, 10f);
    }

    [Theory]
    [InlineData("Major", 0.5f)]
    [InlineData("R Major", 0.5f)]
    [InlineData("Other", 0.1f)] // the bank's curve gives a fifth at 50
    public void A_major_character_is_louder(string parameter, float level)
    {
        // "Other" is not among the controller's parameters, so in that row both Major bools stay
        // false.
        Animate("OnTriggerInvokeSound", "Hum").SetBool(parameter, true);
        Ear.Listen(0.2);
        Assert.Equal(level, Ear.Settled().Level, 0.01f);
    }

    [Theory]
    [InlineData("OnTriggerInvokeSound", true, true)]
    [InlineData("OnTriggerInvokeVoice", false, false)]
    [InlineData("OnTriggerInvokeSoundOnce", false, true)]
    [InlineData("OnTriggerInvokeVoiceOnce", false, true)]
    public void Nothing_starts_on_a_server_outside_a_game_or_by_the_idle_methods(string method, bool isServer, bool isGameRunning)
    {
        Animator animator = Animate(method, "Hum");
        // Still before the event. The flags change only now, and the single step of one second
        // crosses 0.2 s while they hold. They are set back before listening, so silence means that
        // nothing was started.
        Ear.Listen(0.1);
        (EngineConfig.network_as_server, WwiseAudioManager.IsGameRunning) = (isServer, isGameRunning);
        animator.Update(1);
        (EngineConfig.network_as_server, WwiseAudioManager.IsGameRunning) = (false, true);
        Assert.True(Ear.Settled().IsSilent);
        Assert.DoesNotContain(LogLines, static line => line.Contains("receives", StringComparison.Ordinal));
    }

    private Animator Animate(string method, string name)
    {
        AnimatorController controller = Controller(
            State("A", new AnimationClip { Events = [new() { Time = 0.2f, FunctionName = method, StringParameter = name }] }));
        // Replaces the parameters that Controller gave, so "On" and the others do not exist here.
        controller.Parameters = [new() { Name = "Major", Type = AnimatorParameterType.Bool }, new() { Name = "R Major", Type = AnimatorParameterType.Bool }];
        GameObject figure = At();
        figure.AddComponent<SoundAnimationEventListener>();
        return Add<Animator>(figure, animator => animator.Controller = controller);
    }
}
