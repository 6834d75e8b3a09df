/*
 * Drives a GPUSkinAnimator with two states and checks when it goes from state 1 to state 2. The
 * constructor builds the figure with one parameter per AnimatorParameterType, named after the
 * type, and one transition, _way, which tests edit before they run frames. StateAfter runs the
 * main loop and gives the current state's ID, and Playing reads what the material was told.
 */
using System.Numerics;
using Drovan.RenderPipeline.NPC;
using Engine;
using Engine.Rendering;
using Xunit;
using CompareFunction = Drovan.RenderPipeline.NPC.CompareFunction;

namespace Tests.Crowds;

public sealed class SkinAnimatorTests : IDisposable
{
    private readonly LogCapture _log = new();
    private readonly GPUSkinAnimator _animator = new GameObject("figure", typeof(MeshRenderer)).AddComponent<GPUSkinAnimator>()!;
    private readonly GPUSkinTransition _way = new() { nextAnime = 2 };

    public SkinAnimatorTests()
    {
        // Transitions name states by ID and not by position. Both are marked as entry states, and
        // the later one, ID 1, is where the machine starts.
        _animator.states =
        [
            new(2) { duration = 1, uv = new Vector2(6, 7), isEntryState = true },
            new(1) { duration = 2, uv = new Vector2(3, 4), isEntryState = true, transitions = [_way] },
        ];
        _animator.parameters = [.. Enum.GetValues<AnimatorParameterType>().Select(type =>
        {
            var parameter = new GPUSkinParameter();
            parameter.Parse(new AnimatorParameter { Name = type.ToString(), Type = type });
            return parameter;
        })];
    }

    public void Dispose()
    {
        EngineObject.DestroyImmediate(_animator.GameObject);
        _log.Dispose();
    }

    private static int Hash(string name) => Animator.StringToHash(name);

    /// <summary>
    /// Steps of an eighth of a second are exact in binary, so their sums meet exit times without
    /// rounding. Zero seconds still run one frame, and 0.625 gives five.
    /// </summary>
    private int StateAfter(float seconds)
    {
        for (int i = 0; i < MathF.Max(1, seconds * 8); i++)
            MainLoop.RunFrame(MathF.Min(seconds, 0.125f));
        return _animator.animeStateMachine!.StateID;
    }

    private Vector4 Playing()
    {
        var block = new MaterialPropertyBlock();
        _animator.GetComponent<MeshRenderer>()!.GetPropertyBlock(block);
        return block.GetVector(Shader.PropertyToId("_GPUSkinUV"));
    }

    [Theory]
    [InlineData(CompareFunction.Greater, "100")]
    [InlineData(CompareFunction.Less, "001")]
    [InlineData(CompareFunction.Equals, "010")]
    [InlineData(CompareFunction.NotEqual, "101")]
    [InlineData((CompareFunction)7, "000")]
    public void A_conditions_own_value_stands_on_the_left(CompareFunction compare, string forFourFiveSix)
    {
        // One digit each for the parameter values 4, 5 and 6 against the condition's 5: Greater
        // gives 100, since only 5 > 4 holds.
        string Results(GPUSkinCondition condition) =>
            string.Concat(Enumerable.Range(4, 3).Select(n => condition.CompareTo(new GPUSkinParameter { defaultInt = n, defaultFloat = n }) ? 1 : 0));
        Assert.Equal(forFourFiveSix, Results(new GPUSkinConditionInt { value = 5, compare = compare }));
        Assert.Equal(forFourFiveSix, Results(new GPUSkinConditionFloat { value = 5, compare = compare }));
    }

    [Fact]
    public void A_transition_waits_for_its_exit_time_in_every_loop_and_only_a_change_tells_the_material()
    {
        (_way.hasExitTime, _way.exitTime, _way.boolConditions) = (true, 0.5f, [new() { conditionName = "Bool", value = true }]);
        // The exit point is half of a loop of 2 seconds, so it comes at 1 s, 3 s and so on. By
        // 2.25 s the first has passed unused, as Bool is false.
        Assert.Equal(1, StateAfter(2.25f));
        _animator.SetBool(Hash("Bool"), true);
        // This ends at 2.875 s, just before the second exit point, and nothing has been written
        // for the material so far.
        Assert.Equal((1, Vector4.Zero), (StateAfter(0.625f), Playing()));
        // The expected time is read before the frame runs, hence the added 0.125.
        Assert.Equal((2, new Vector4(6, 7, (float)Time.Now + 0.125f, 1)), (StateAfter(0.125f), Playing()));

        // Disabling returns the machine to its entry state and tells the material without another
        // frame.
        _animator.Enabled = false;
        Assert.Equal((1, new Vector4(3, 4, (float)Time.Now, 2)), (_animator.animeStateMachine!.StateID, Playing()));
    }

    [Fact]
    public void A_trigger_is_used_up_as_soon_as_it_is_tested()
    {
        _way.boolConditions = [new() { conditionName = "Bool", value = true }];
        _way.triggerConditions = [new() { conditionName = "Trigger" }];
        _way.intConditions = [new() { conditionName = "Int", value = 3, compare = CompareFunction.Equals }];
        GPUSkinParameter trigger = _animator.GetParameterData("Trigger")!;
        _animator.SetTrigger(Hash("Trigger"));
        // Bool fails first, so the trigger is not tested and stays set.
        Assert.Equal((1, true), (StateAfter(0), trigger.defaultBool));
        _animator.SetBool(Hash("Bool"), true);
        // A float does not satisfy the int condition, but the trigger is tested before that one
        // and is used up.
        _animator.SetFloat(Hash("Int"), 3);
        Assert.Equal((1, false), (StateAfter(0), trigger.defaultBool));
        _animator.SetInt(Hash("Int"), 3);
        Assert.Equal(1, StateAfter(0));
        _animator.SetTrigger(Hash("Trigger"));
        Assert.Equal(2, StateAfter(0));
    }

    [Fact]
    public void Faulty_states_are_told_and_change_nothing()
    {
        _way.nextAnime = 9;
        _animator.states[1].duration = 0;
        // Neither transition may lead away: one needs a parameter that does not exist, the other
        // has no conditions but names an unknown state.
        _animator.states[1].transitions = [new() { nextAnime = 2, floatConditions = [new() { conditionName = "Missing", compare = CompareFunction.Equals }] }, _way];
        _animator.states = [.. _animator.states, new(1) { isEntryState = true }];
        Assert.Equal((1, 0f, 0f), (StateAfter(0.125f), _animator.states[1].time, _animator.states[1].normalizedTime));
        var empty = new GPUSkinStateMachine();
        empty.Update();
        // The two updates leave one line in the log between them.
        empty.Update();
        Assert.Equal(
            ["This state machine already contains state:GPUSkinAnimationState", "Cannot find state:9", "current state is null!!!"],
            _log.Lines.Select(line => line.Message));
    }
}
