/*
 * Checks what two listener components make of animation events: one passes them on as recorded
 * calls, the other writes them to the log. A clip without curves carries the events, and a state
 * around it plays on the puppet's Animator. Updating the animator by hand moves its time without a
 * frame, while Run goes through frames, in which components start.
 */
using Core;
using Engine;
using Game;
using Tests.Harness;
using Xunit;
using static Tests.Animations.Puppet;

namespace Tests.Animations;

public sealed class EventListenerTests : ScriptTest
{
    private readonly Puppet _puppet = new();

    [Theory]
    [InlineData("OnTriggerInvokeCameraShake")]
    [InlineData("OnTriggerInvokeParticleFXProjectile")]
    [InlineData("OnTriggerInvokeWeaponParticleFXProjectile")]
    public void An_event_reaches_the_script_once_the_listener_has_started(string method)
    {
        _puppet.Root.AddComponent<AnimationEventListener>();
        AnimationEvent At(float time) => new() { Time = time, FunctionName = method, StringParameter = "x", IntParameter = 3, FloatParameter = 0.5f };
        Animator animator = _puppet.Animate(Controller(State("A", new AnimationClip { Events = [At(0.1f), At(0.5f)] })));
        // The listener has not started yet, so the event at 0.1 is lost. Run then starts it and
        // passes the second event, hence a single FireAnimationEvent. The 0.5 in that call is
        // FloatParameter, not the time.
        animator.Update(0.2f);
        Run(1);
        Assert.Equal(["GOAlloc 1", "GODoEvent t1 0", $"FireAnimationEvent t1 \"{method}\" \"x\" 3 0.5"], TakeCalls());
    }

    [Fact]
    public void Events_and_states_can_be_logged_and_an_event_that_nobody_receives_is_told_once()
    {
        _puppet.Root.AddComponent<AnimLogEventListener>();
        AnimationEvent At(float time, string method) => new() { Time = time, FunctionName = method, StringParameter = $"at {time}" };
        // The events are not listed in order of time, but they are logged so: 0, 0.5, 1, after the
        // lines of the state.
        AnimatorState state = State("A", new AnimationClip { Events = [At(0.5f, "OnLogEvent"), At(1, "OnLogEventWithEventName"), At(0, "Nobody")], Loop = true });
        state.Behaviours = [new ASMLogBehaviour { s_name = "A", message = "hello" }];
        EngineLog.Clear();
        _puppet.Animate(Controller(state)).Update(1.25f);

        string[] expected =
        [
            "State Name = A. Message = hello. Event OnStateEnter. Layer Index = 0.",
            "State Name = A. Message = hello. Event OnStateUpdate. Layer Index = 0.",
            "No component of puppet receives the animation event 'Nobody'.", "at 0.5", "at 1",
        ];
        Assert.Equal(expected, EngineLog.Lines.Select(static line => line.Message));
    }
}
