namespace Engine;

/// <summary>
/// Plays a controller on the objects below its own. Without a controller every question is answered with zero and every
/// order is ignored.
/// </summary>
[SingleComponent]
public sealed partial class Animator : ClipPlayer
{
    private readonly Queue<StateNotice> _notices = [];
    [Serialized] private AnimatorController? _controller;
    [Serialized] private float _speed = 1;
    private StateMachine? _machine;
    private double _physicsTime;
    private bool _tellsBehaviours;

    /// <summary>
    /// The last pose is about to be replaced. Whoever has turned bones on top of it takes that back now, before the jobs take
    /// back theirs, which lie below.
    /// </summary>
    public event Action? TakingBackTurns;

    /// <summary>Setting another one starts over with its first states and its defaults.</summary>
    public AnimatorController? Controller
    {
        get => _controller != null ? _controller : null;
        set
        {
            ThrowIfDestroyed();
            if (ReferenceEquals(_controller, value))
                return;
            _controller = value;
            Unbind();
        }
    }

    [field: Serialized]
    public BoneMap? BoneMap { get; set; }

    /// <summary>Of all layers; 0 stops them. Nothing plays backwards.</summary>
    public float Speed
    {
        get => _speed;
        set => _speed = RequireAmount(value, "speed of an animator");
    }

    [field: Serialized]
    public AnimatorUpdateMode UpdateMode { get; set; }

    [field: Serialized]
    public TimeUpdateMode TimeUpdateMode { get; set; } = TimeUpdateMode.GameTime;

    [field: Serialized]
    public AnimatorCullingMode CullingMode { get; set; }

    [field: Serialized]
    public bool FireEvents { get; set; } = true;

    /// <summary>
    /// Otherwise states, layer weights and parameters start over when the object is deactivated. Disabling the animator
    /// alone always is a pause.
    /// </summary>
    [field: Serialized]
    public bool KeepStateOnDisable { get; set; }

    [field: Serialized]
    public bool WriteDefaultValuesOnDisable { get; set; }

    public bool IsInitialized => Machine is not null;

    /// <summary>The top of the skeleton; none without a bone map.</summary>
    public Transform? AvatarRoot => BoneMap != null ? Transform.Find(BoneMap.Root) : null;

    /// <summary>The graphs that play on this animator, in the order in which they began.</summary>
    internal List<AnimationGraph> Graphs { get; } = [];

    /// <summary>Made on first use, when the objects below stand in their places.</summary>
    private StateMachine? Machine
    {
        get
        {
            ThrowIfDestroyed();
            if (_controller == null)
                Unbind(); // it may have been unloaded
            else if (_machine is null && !HasEnded)
                Bind(_controller);
            return _machine;
        }
    }

    public Transform? GetBoneTransform(HumanBone bone) => BoneMap != null && BoneMap.PathOf(bone) is { } path ? Transform.Find(path) : null;

    /// <summary>This animator's copy of the controller's first state behaviour of a class.</summary>
    public T? GetBehaviour<T>() where T : StateBehaviour
    {
        foreach (StateBehaviour behaviour in Machine is { } machine ? machine.Behaviours : [])
        {
            if (behaviour is T found)
                return found;
        }
        return null;
    }

    /// <summary>Moves on by a time, which the speed scales, and poses the bones at once: also while disabled or unseen.</summary>
    public void Update(float seconds) => Advance(RequireAmount(seconds, "time of an update"), movesBones: true);

    /// <summary>Starts over, and looks for the animated objects anew.</summary>
    public void Rebind()
    {
        Unbind();
        _ = Machine;
    }

    /// <summary>Gives all that the controller moves the values that it had before.</summary>
    public void WriteDefaultValues()
    {
        TakeBackTurns();
        _machine?.Rig.Write(_machine.Rig.Rest);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _physicsTime = Time.FixedNow;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (HasEnded)
            return;
        if (!KeepStateOnDisable && !GameObject.ActiveInHierarchy)
            _machine?.Restart();
        if (WriteDefaultValuesOnDisable)
            WriteDefaultValues();
    }

    protected override void OnDestroy()
    {
        _machine?.EndBehaviours();
        _machine = null;
    }

    private protected override void RunFrame()
    {
        float seconds = (TimeUpdateMode, UpdateMode) switch
        {
            (not TimeUpdateMode.GameTime, _) or (_, AnimatorUpdateMode.UnscaledTime) => Time.UnscaledDeltaTime,
            (_, AnimatorUpdateMode.AnimatePhysics) => (float)(Time.FixedNow - _physicsTime),
            _ => Time.DeltaTime,
        };
        _physicsTime = Time.FixedNow;
        if (TimeUpdateMode == TimeUpdateMode.Manual)
            return;
        _ = Machine; // finds the renderers
        bool isSeen = CullingMode == AnimatorCullingMode.AlwaysAnimate || IsSeen;
        if (isSeen || CullingMode != AnimatorCullingMode.CullCompletely)
            Advance(seconds, movesBones: isSeen);
    }

    /// <summary>Any of the steps may run callbacks that end the animator or give it another controller.</summary>
    private void Advance(double seconds, bool movesBones)
    {
        Machine?.Advance(seconds * _speed);
        TellBehaviours();
        if (movesBones && !IsDestroyed)
        {
            TakeBackTurns();
            Machine?.WritePose();
            for (int i = 0; i < Graphs.Count && !IsDestroyed; i++)
                Graphs[i].RunJobs();
        }
        if (FireEvents)
            DeliverEvents();
        else
            DueEvents.Clear();
    }

    private void TellBehaviours()
    {
        if (_tellsBehaviours)
            return;
        _tellsBehaviours = true;
        for (int due = _notices.Count; due > 0 && _notices.TryDequeue(out StateNotice notice); due--)
        {
            if (notice.Behaviour != null)
                notice.Behaviour.Tell(this, notice);
        }
        _tellsBehaviours = false;
    }

    private void TakeBackTurns()
    {
        TakingBackTurns?.Invoke();
        for (int i = Graphs.Count - 1; i >= 0; i--)
            Graphs[i].TakeBackJobs();
    }

    private void Bind(AnimatorController controller)
    {
        ControllerPlan plan;
        try
        {
            plan = controller.Plan;
        }
        catch (InvalidDataException error) // of one made in code: a file with a mistake does not load
        {
            Log.Error($"{Name} cannot play its controller. {error.Message}", this);
            plan = ControllerPlan.Empty;
        }
        TakeBackTurns();
        _machine = new StateMachine(plan, Transform, _notices, DueEvents);
        FindRenderers();
    }

    /// <summary>Leaves no pose behind: the next controller would take it for the values without animation.</summary>
    private void Unbind()
    {
        if (_machine is not { } old)
            return;
        _machine = null;
        _notices.Clear();
        old.EndBehaviours();
        TakeBackTurns();
        old.Rig.Write(old.Rig.Rest);
        old.Rig.LetGo(); // the caller may be a callback out of the middle of its pose
    }
}
