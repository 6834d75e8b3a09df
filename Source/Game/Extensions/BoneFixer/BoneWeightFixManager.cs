using System.Numerics;
using Engine;

namespace Core;

/// <summary>
/// While marked states play, takes out of one bone what its parent has turned against the character's root since the start:
/// a chest keeps looking ahead over swinging hips.
/// </summary>
public sealed class BoneWeightFixManager : SceneComponent
{
    private const float LeastWeight = 1e-7f;

    public Transform? bone;

    /// <summary>Of the last frame's correction.</summary>
    public float weight;

    private readonly HashSet<BoneStateWeightFixBehaviour> _behaviours = [];
    private Animator? _animator;
    private Quaternion _rotation = Quaternion.Identity;
    private Transform? _parent;
    private Transform? _root;
    private int _culling_id;
    private BoneCorrection _correction;

    /// <summary>False when it was registered already.</summary>
    public bool Register(BoneStateWeightFixBehaviour behaviour)
    {
        _behaviours.RemoveWhere(static known => known == null); // those of earlier controllers
        return _behaviours.Add(behaviour);
    }

    public bool Deregister(BoneStateWeightFixBehaviour behaviour) => _behaviours.Remove(behaviour);

    protected override void Start()
    {
        if (bone != null)
            (_parent, _root) = (bone.Parent, bone.Root);
        if (_parent != null)
            _rotation = ParentAgainstRoot();
        _culling_id = Animator.StringToHash("LOD Culling");
        _animator = GetComponent<Animator>();
        if (_animator != null)
            _animator.TakingBackTurns += TakeBack;
    }

    protected override void OnDestroy()
    {
        TakeBack();
        if (_animator != null)
            _animator.TakingBackTurns -= TakeBack;
    }

    protected override void LateUpdate()
    {
        if (_animator == null || _root == null || _parent == null || bone == null || _animator.GetBool(_culling_id))
            return;
        TakeBack(); // the animator has not, if it has made no pose in this frame
        weight = 0;
        foreach (BoneStateWeightFixBehaviour behaviour in _behaviours)
        {
            if (behaviour != null)
                weight = Math.Max(weight, behaviour.weight);
        }
        if (weight < LeastWeight)
            return;

        Quaternion animated = bone.LocalRotation;
        bone.LocalRotation = Quaternion.Slerp(Quaternion.Identity, Quaternion.Inverse(ParentAgainstRoot()) * _rotation, weight) * animated;
        _correction.Note(bone, animated);
    }

    private void TakeBack() => _correction.TakeBack();

    private Quaternion ParentAgainstRoot() => Quaternion.Inverse(_root!.Rotation) * _parent!.Rotation;
}
