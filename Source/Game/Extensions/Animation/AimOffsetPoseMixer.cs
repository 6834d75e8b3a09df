/*
 * Adds aim poses to the animator's output through an animation graph. Enabling lists the active
 * bones below the mixer, checks the pose data against them, fills native arrays and starts a
 * PoseBlendSIMDJob behind the animator's controller. Each Update then turns the aim parameters
 * into one weight per pose, written into the array from which the job reads. Disabling ends the
 * graph and frees the arrays. A non-null graph is the sign that the arrays exist.
 */
using System.Numerics;
using Engine;
using Engine.Jobs;

namespace Game;

/// <summary>
/// Bends an upper body towards a direction, on top of what the animator beside it plays. Three float parameters of the
/// animator give the place in the plane of aiming and its weight.
/// </summary>
public sealed class AimOffsetPoseMixer : SceneComponent
{
    public AimPoseData? refPoseData;

    /// <summary>Written in every frame in which all three parameters are linked.</summary>
    public float BlendPosX;
    public float BlendPosY;
    public string? aimweight_parameter_name;
    public string? blendposx_parameter_name;
    public string? blendposy_parameter_name;

    private readonly List<Transform> bones = [];
    private int _aimweight_parameter_id;
    private int _blendposx_parameter_id;
    private int _blendposy_parameter_id;
    private Vector2 blendPos;
    private Animator? animator;

    /// <summary>Null while the mixer is off; the arrays live as long as it does.</summary>
    private AnimationGraph? graph;
    private NativeArray<BoneHandle> outputHandles;
    private NativeArray<Quaternion> bindRotations;
    private NativeArray<Quaternion> referenceRotations;
    private NativeArray<int> activeIndices;
    private NativeArray<Vector2> blendPositionsNative;
    private NativeArray<Quaternion> poseClipData;
    private NativeArray<float> blendWeights;

    /// <summary>
    /// Must run again after a parameter name changes, because Update reads by the stored ids only.
    /// </summary>
    public void LinkAnimatorParameter()
    {
        _aimweight_parameter_id = Animator.StringToHash(aimweight_parameter_name);
        _blendposx_parameter_id = Animator.StringToHash(blendposx_parameter_name);
        _blendposy_parameter_id = Animator.StringToHash(blendposy_parameter_name);
    }

    protected override void OnEnable()
    {
        LinkAnimatorParameter();
        animator = GetComponent<Animator>();
        // Enabling can happen repeatedly, and leftovers would shift the indices of the bones
        // collected now.
        bones.Clear();
        CollectBones(Transform);
        if (FindFault() is { } fault)
        {
            // Nothing has been allocated yet and graph stays null, so Update and OnDisable both
            // return at once.
            Log.Error($"The aim mixer of {Name} stays off: {fault}.", this);
            return;
        }

        graph = new AnimationGraph(nameof(AimOffsetPoseMixer), animator!);
        // The controller's node is the input, so the job receives the animated pose and turns it
        // further.
        var poseBlendPlayable = new AnimationJobNode(graph.ControllerNode);
        poseBlendPlayable.Job = CreateJob(refPoseData!, poseBlendPlayable);
        graph.Output = poseBlendPlayable;
        graph.Play();
    }

    protected override void Update()
    {
        // An id of 0 counts as not linked; the weights and BlendPos then keep their last values.
        if (graph is null || animator == null || _aimweight_parameter_id == 0 || _blendposx_parameter_id == 0 || _blendposy_parameter_id == 0)
            return;
        var aim = new Vector2(animator.GetFloat(_blendposx_parameter_id), animator.GetFloat(_blendposy_parameter_id));
        // The weight shortens the aim vector instead of fading the job: aim (0.8, -0.4) at weight
        // 0.5 samples (0.4, -0.2). At weight 0 the sample is the origin, so the poses placed
        // around it decide what is seen.
        blendPos = aim * animator.GetFloat(_aimweight_parameter_id);
        (BlendPosX, BlendPosY) = (blendPos.X, blendPos.Y);

        // Its result is needed at once, and it takes less time than waking a worker.
        new BlendWeightUtility.VoronoiWeightJob { sample = blendPos, points = blendPositionsNative, weights = blendWeights }.Execute();
    }

    protected override void OnDisable()
    {
        if (graph is null)
            return;
        // The graph goes first, since its job reads the arrays disposed below.
        graph.Destroy();
        graph = null;
        outputHandles.Dispose();
        bindRotations.Dispose();
        referenceRotations.Dispose();
        activeIndices.Dispose();
        blendPositionsNative.Dispose();
        poseClipData.Dispose();
        blendWeights.Dispose();
    }

    /// <summary>By their own switches: while a tree is being activated, those below do not count as active yet.</summary>
    private void CollectBones(Transform parent)
    {
        foreach (Transform child in parent)
        {
            // Skips the whole subtree, which moves all later indices. With children A (holding A1)
            // and B, B has index 2; with A switched off it has index 0. The pose data must be made
            // with the same objects active.
            if (!child.GameObject.ActiveSelf)
                continue;
            bones.Add(child);
            CollectBones(child);
        }
    }

    /// <summary>
    /// Returns the first fault as text for the log, or null. CreateJob relies on these checks for
    /// its copies and its indexing.
    /// </summary>
    private string? FindFault()
    {
        AimPoseData? data = refPoseData;
        if (animator == null)
            return "it has no animator";
        if (data == null || data.clipCount < 1)
            return "it has no poses";
        if (data.blendPositions.Count != data.clipCount)
            return $"{data.clipCount} poses have {data.blendPositions.Count} positions";
        // Multiplied as long so that large counts cannot overflow. 9 poses of 20 bones need at
        // least 180 rotations; extra ones are accepted and left out of the copy.
        if (data.poseLibrary.Count < (long)data.clipCount * data.bonePoses.Count)
            return $"{data.clipCount} poses of {data.bonePoses.Count} bones have {data.poseLibrary.Count} rotations";
        // The cast turns a negative index into a huge one, so one comparison covers both ends of
        // the range. The bone's name serves the message only; the index selects the bone.
        return data.bonePoses.Find(bone => (uint)bone.boneIndex >= (uint)bones.Count) is { } missing
            ? $"the bone '{missing.boneName}' has the index {missing.boneIndex} among {bones.Count} bones"
            : null;
    }

    private PoseBlendSIMDJob CreateJob(AimPoseData data, AnimationJobNode node)
    {
        int boneCount = data.bonePoses.Count, clipCount = data.clipCount;
        outputHandles = new(boneCount, Allocator.Persistent);
        bindRotations = new(boneCount, Allocator.Persistent);
        referenceRotations = new(boneCount, Allocator.Persistent);
        activeIndices = new(boneCount, Allocator.Persistent);
        blendWeights = new(clipCount, Allocator.Persistent);
        blendPositionsNative = new(clipCount, Allocator.Persistent);
        poseClipData = new(clipCount * boneCount, Allocator.Persistent);
        data.blendPositions.CopyTo(blendPositionsNative.AsSpan());
        data.poseLibrary[..poseClipData.Length].CopyTo(poseClipData.AsSpan());

        for (int i = 0; i < boneCount; i++)
        {
            BoneBase pose = data.bonePoses[i];
            Transform bone = bones[pose.boneIndex];
            activeIndices[i] = pose.boneIndex;
            outputHandles[i] = node.Bind(bone);
            // The root's rotation as seen from the bone, at the moment of enabling. The job
            // multiplies entry 0 by the first bone's current rotation to get a frame that moves
            // with that bone.
            bindRotations[i] = Quaternion.Inverse(bone.Rotation) * Transform.Root.Rotation;
            // Entry 0 is already set when the first pass reads it. In the job this cancels the
            // reference: where the blended pose equals pose.rotation, the product is the identity
            // and the bone keeps its animated rotation.
            referenceRotations[i] = Quaternion.Inverse(pose.rotation) * Quaternion.Inverse(bindRotations[0]);
        }
        return new PoseBlendSIMDJob
        {
            handles = outputHandles,
            bindPoseRotations = bindRotations,
            referenceRotations = referenceRotations,
            activeIndices = activeIndices,
            weights = blendWeights,
            poseData = poseClipData,
            clipCount = clipCount,
            boneCount = boneCount,
        };
    }
}
