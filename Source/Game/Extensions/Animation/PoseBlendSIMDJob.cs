using System.Numerics;
using Engine;
using Engine.Jobs;

namespace Game;

/// <summary>
/// Blends the aim poses bone by bone, and puts each bone's difference from its reference rotation on top of its animation,
/// in the space that the first bone has now. The arrays belong to the mixer.
/// </summary>
public struct PoseBlendSIMDJob : IAnimationJob
{
    public NativeArray<BoneHandle> handles;
    public NativeArray<Quaternion> bindPoseRotations;
    public NativeArray<Quaternion> referenceRotations;
    public NativeArray<int> activeIndices;
    public NativeArray<float> weights;
    public NativeArray<Quaternion> poseData;
    public int clipCount;
    public int boneCount;

    public readonly void ProcessAnimation(AnimationStream stream)
    {
        if (activeIndices.Length < 2)
            return;
        Quaternion first = stream.GetInputRotation(handles[0]);
        Quaternion frame = first * bindPoseRotations[0], back = Quaternion.Inverse(first);
        for (int i = 1; i < boneCount; i++)
            stream.SetRotation(handles[i], frame * BlendPoses(i) * referenceRotations[i] * back * stream.GetInputRotation(handles[i]));
    }

    private readonly Quaternion BlendPoses(int bone)
    {
        Quaternion firstPose = poseData[bone], sum = default;
        float total = 0;
        for (int pose = 0; pose < clipCount; pose++)
        {
            // A quaternion and its negative are one rotation, but would cancel each other in the sum.
            Quaternion rotation = poseData[pose * boneCount + bone];
            sum += rotation * (Quaternion.Dot(firstPose, rotation) >= 0 ? weights[pose] : -weights[pose]);
            total += weights[pose];
        }
        return total > BlendWeightUtility.Tiny ? Quaternion.Normalize(sum) : firstPose;
    }
}
