/*
 * Drives layer weights from one timer between 0 (target layer idle) and 1 (any other state).
 * Outside transitions Update sets the timer outright; during one, FollowTransition moves it by the
 * progress made since the last frame. WriteWeights then gives the timer to one group of layers and
 * its complement to the other. State hash and layer indices are looked up once and kept, so
 * Initialise must have succeeded before the weights reach any layer.
 */
using Core;
using Engine;

namespace Game;

/// <summary>The rule of <see cref="LayerWeightIdleTimerSMB"/> as a component, which sees the animator as the last frame left it.</summary>
public sealed class BaseLayerIdleWeightController : SceneComponent
{
    private const float NoTransition = -1;

    public Animator? animator;
    public int targetLayerIndex;
    public string idleStateName = "Idle Stand";
    public string[] layer_names = [];
    public string[] layer_invert_names = [];

    /// <summary>What a transition has done when it is first seen counts too.</summary>
    public bool countFirstFrameDelta;
    public bool verboseLog;

    private int _idleShortHash;
    private int[] _layerIndices = [];
    private int[] _layerInvertIndices = [];
    private bool _inited;
    private float _timer01;
    /// <summary>
    /// Progress at the last look; negative means that no transition is being followed.
    /// </summary>
    private float _lastTransNorm = NoTransition;

    /// <summary>
    /// Holds only until the next Update outside a transition, which sets 0 or 1 again; within a
    /// transition, progress continues from this value.
    /// </summary>
    public void ForceWeights(float target)
    {
        _timer01 = Math.Clamp(target, 0, 1);
        WriteWeights();
    }

    protected override void Awake()
    {
        FindAnimator();
        Initialise();
    }

    protected override void OnValuesEdited()
    {
        FindAnimator();
        // In play only a missing animator is looked for; edited state or layer names do not
        // replace the stored lookups.
        if (!App.IsPlaying)
            Initialise();
    }

    protected override void Update()
    {
        if (animator == null)
            return;
        if (!_inited)
            Initialise();
        if (animator.IsInTransition(targetLayerIndex))
        {
            FollowTransition(animator);
            return;
        }

        bool isIdle = animator.GetCurrentStateInfo(targetLayerIndex).NameHash == _idleShortHash;
        ForceWeights(isIdle ? 0 : 1);
        if (verboseLog)
            Log.Info(isIdle ? "[Idle] ForceWeights(0), timer=0" : "[Non-Idle] ForceWeights(1), timer=1", this);
        // Makes the next transition start afresh instead of being measured against the end of this
        // one.
        _lastTransNorm = NoTransition;
    }

    private void FollowTransition(Animator source)
    {
        float part = source.GetTransitionPart(targetLayerIndex);
        // With progress 0.2 and then 0.5, the first look adds 0 (or 0.2 with countFirstFrameDelta)
        // and the second 0.3. If another transition takes over and progress falls, the delta is
        // negative: the timer stays, and counting resumes from the new progress.
        float delta = _lastTransNorm >= 0 ? part - _lastTransNorm : countFirstFrameDelta ? part : 0;
        _lastTransNorm = part;
        if (delta > 0)
        {
            bool toIdle = source.GetNextStateInfo(targetLayerIndex).NameHash == _idleShortHash;
            _timer01 = Math.Clamp(_timer01 + (toIdle ? -delta : delta), 0, 1);
            if (verboseLog)
            {
                string step = $"{delta:F3} -> {_timer01:F3}";
                Log.Info(toIdle ? $"[Trans] to Idle, timer -= {step}" : $"[Trans] to Non-Idle, timer += {step}", this);
            }
        }
        WriteWeights();
    }

    private void FindAnimator()
    {
        if (animator == null)
            animator = GetComponent<Animator>();
    }

    /// <summary>An animator that gets its controller later has no layers yet: their names are then looked up again.</summary>
    private void Initialise()
    {
        if (animator == null)
            return;
        _idleShortHash = Animator.StringToHash(idleStateName);
        _layerIndices = animator.GetLayerIndices(layer_names);
        _layerInvertIndices = animator.GetLayerIndices(layer_invert_names);
        _inited = animator.LayerCount > 0;
    }

    private void WriteWeights()
    {
        if (animator == null)
            return;
        animator.SetLayerWeights(_layerIndices, _timer01);
        animator.SetLayerWeights(_layerInvertIndices, 1 - _timer01);
    }
}
