using System.Numerics;

namespace Engine;

/// <summary>Changes a pose after the controller and before late updates. Main thread.</summary>
public interface IAnimationJob
{
    void ProcessAnimation(AnimationStream stream);
}

/// <summary>Names a bone to the job of the node that has bound it.</summary>
public readonly record struct BoneHandle(int Index);

/// <summary>The pose that a job works on. A bone that has been destroyed reads as not turned and is not written.</summary>
public readonly ref struct AnimationStream
{
    private readonly AnimationJobNode _node;

    internal AnimationStream(AnimationJobNode node) => _node = node;

    /// <summary>In the world, as the node's input has it: what the job writes does not show here.</summary>
    public Quaternion GetInputRotation(BoneHandle bone) => _node.InputRotations[bone.Index];

    /// <summary>In the world. The output starts as a copy of the input; the bones below follow.</summary>
    public void SetRotation(BoneHandle bone, Quaternion rotation) => _node.SetRotation(bone.Index, rotation);
}

/// <summary>A job with one input.</summary>
public sealed class AnimationJobNode(AnimationNode input) : AnimationNode
{
    private Bone[] _bones = [];

    private record struct Bone(Transform Transform)
    {
        internal Quaternion InputLocalRotation;
        internal BoneCorrection Correction;
    }

    public IAnimationJob? Job { get; set; }

    internal Quaternion[] InputRotations { get; private set; } = [];

    public BoneHandle Bind(Transform bone)
    {
        _bones = [.. _bones, new Bone(bone)];
        InputRotations = new Quaternion[_bones.Length];
        return new BoneHandle(_bones.Length - 1);
    }

    internal override void Run()
    {
        input.Run();
        for (int i = 0; i < _bones.Length; i++)
        {
            Transform bone = _bones[i].Transform;
            (InputRotations[i], _bones[i].InputLocalRotation) = bone != null ? (bone.Rotation, bone.LocalRotation) : (Quaternion.Identity, default);
        }
        try
        {
            Job?.ProcessAnimation(new AnimationStream(this));
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    internal override void TakeBack()
    {
        foreach (ref Bone bone in _bones.AsSpan())
            bone.Correction.TakeBack();
        input.TakeBack();
    }

    internal void SetRotation(int index, Quaternion rotation)
    {
        ref Bone bone = ref _bones[index];
        if (bone.Transform == null || !float.IsFinite(rotation.LengthSquared()))
            return;
        bone.Transform.Rotation = rotation;
        bone.Correction.Note(bone.Transform, bone.InputLocalRotation);
    }
}
