/*
 * Gives animation tests a small figure to play on and short builders for what it plays. A test
 * makes a Puppet, composes clips, states and a controller with the static methods, hands the
 * controller to Animate and steps time with Run. It then reads the bones, the Listener or a
 * behaviour's lines. EventNotes, Dial and StateNotes record what is called on them or pass it to a
 * callback, so that a test can check order and values. Run steps the static MainLoop, not the
 * puppet alone.
 */
using System.Numerics;
using Engine;
using Xunit;
using AnimationCurve = Engine.AnimationCurve;

namespace Tests.Animations;

/// <summary>A figure of three bones, Hips/Chest/Head, and short ways to write what it plays.</summary>
internal sealed class Puppet : IDisposable
{
    internal Puppet()
    {
        // Each bone hangs under the one before, so a curve reaches the chest from the root by the
        // path "Hips/Chest".
        Hips = Bone("Hips", Root.Transform);
        Chest = Bone("Chest", Hips);
        Head = Bone("Head", Chest);
        Listener = Root.AddComponent<EventNotes>()!;
    }

    internal GameObject Root { get; } = new("puppet");

    internal Transform Hips { get; }

    internal Transform Chest { get; }

    internal Transform Head { get; }

    internal EventNotes Listener { get; }

    /// <summary>
    /// Destroying the root takes the bones and the listener along, and does so at once, before the
    /// next test starts.
    /// </summary>
    public void Dispose() => EngineObject.DestroyImmediate(Root);

    /// <summary>
    /// The animator sits on Root, where curve paths begin and where Listener waits for events.
    /// </summary>
    internal Animator Animate(AnimatorController controller)
    {
        Animator animator = Root.AddComponent<Animator>()!;
        animator.Controller = controller;
        return animator;
    }

    internal static Transform Bone(string name, Transform parent)
    {
        Transform bone = new GameObject(name).Transform;
        // Keeps the new bone's local pose, so it starts exactly on its parent.
        bone.SetParent(parent, worldPositionStays: false);
        return bone;
    }

    internal static ClipCurve Line(string path, string property, float from, float to, float seconds = 1) =>
        new() { Path = path, Property = property, Keys = AnimationCurve.Linear(0, from, seconds, to).Keys };

    /// <summary>Moves the hips along x at an even speed.</summary>
    internal static AnimationClip Slide(float from, float to, float seconds = 1, bool loop = false, params (float Time, string Text)[] events) => new()
    {
        Curves = [Line("Hips", "LocalPosition.X", from, to, seconds)],
        Loop = loop,
        Events = [.. events.Select(static e => new AnimationEvent { Time = e.Time, FunctionName = nameof(EventNotes.Note), StringParameter = e.Text })],
    };

    internal static AnimatorState State(string name, AnimationClip? clip, params AnimatorTransition[] transitions) =>
        new() { Name = name, Clip = clip, Transitions = transitions };

    internal static AnimatorTransition When(string parameter, string to, float seconds = 0, ConditionMode mode = ConditionMode.If) =>
        new() { To = to, Duration = seconds, Conditions = [new(parameter, mode)] };

    /// <summary>With the trigger Go, the bool On, the float Amount at 0.5 and the int Count at 2.</summary>
    internal static AnimatorController Controller(params AnimatorLayer[] layers) => new()
    {
        Layers = layers,
        Parameters =
        [
            new() { Name = "Go", Type = AnimatorParameterType.Trigger },
            new() { Name = "On", Type = AnimatorParameterType.Bool },
            new() { Name = "Amount", DefaultFloat = 0.5f },
            new() { Name = "Count", Type = AnimatorParameterType.Int, DefaultInt = 2 },
        ],
    };

    internal static AnimatorController Controller(params AnimatorState[] states) => Controller(new AnimatorLayer { States = states });

    internal static void Run(float seconds, int framesPerSecond = 20)
    {
        // Rounds because a float product may fall just below a whole number, and a plain cast
        // would then lose a frame. Run(1.25f) gives 25 frames of 0.05 s.
        for (int i = 0; i < (int)MathF.Round(seconds * framesPerSecond); i++)
            MainLoop.RunFrame(1f / framesPerSecond);
    }

    /// <summary>
    /// A quaternion and its negative are the same rotation, so the smaller of the two distances
    /// counts.
    /// </summary>
    internal static void AssertTurned(Quaternion expected, Quaternion actual, float tolerance = 2e-5f) => Assert.True(
        MathF.Min((expected - actual).Length(), (expected + actual).Length()) < tolerance, $"expected {expected}, found {actual}");

    internal static Quaternion Turn(float x = 0, float y = 0, float z = 0) => Rotation.FromEuler(new Vector3(x, y, z));
}

internal sealed class EventNotes : SceneComponent
{
    internal List<string> Texts { get; } = [];

    internal Action<string>? Then { get; set; }

    public void Note(string text)
    {
        // Noted before the callback runs, so Then already finds the text in Texts.
        Texts.Add(text);
        Then?.Invoke(text);
    }
}

/// <summary>A property for curves to move.</summary>
internal sealed class Dial : SceneComponent
{
    public float Value
    {
        get;
        set
        {
            // Stored first, so OnTurn can read the new Value. It is called on each set, also when
            // the value stays the same.
            field = value;
            OnTurn?.Invoke(value);
        }
    }

    internal Action<float>? OnTurn { get; set; }
}

internal sealed class StateNotes : StateBehaviour
{
    public string Label = "";

    internal List<string> Lines { get; } = [];

    internal Action<Animator>? OnEnter { get; set; }

    /// <summary>
    /// Shows what Label holds at the moment Awake runs, and so whether it was filled in by then.
    /// </summary>
    protected override void Awake() => Lines.Add($"awake {Label}");

    protected override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        Lines.Add("enter");
        OnEnter?.Invoke(animator);
    }

    protected override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer) => Lines.Add($"update {state.NormalizedTime}");

    protected override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => Lines.Add($"exit {state.NormalizedTime}");
}
