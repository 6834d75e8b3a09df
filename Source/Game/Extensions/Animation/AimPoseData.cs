using System.Numerics;
using Engine;

namespace Game;

/// <summary>A bone that an aim mixer drives.</summary>
[Serializable]
public sealed class BoneBase
{
    public string boneName = "";

    /// <summary>The bone's place among the active objects below the mixer's, a parent before its children.</summary>
    public int boneIndex;

    /// <summary>From which the poses differ, in the character's space.</summary>
    public Quaternion rotation = Quaternion.Identity;
}

/// <summary>A few poses of an upper body, each at a place in the plane of aiming.</summary>
public sealed class AimPoseData : SettingsAsset
{
    /// <summary>Only stored: what the poses were made from.</summary>
    public AnimationClip? sourceClip;
    public int clipCount;
    public List<Vector2> blendPositions = [];

    /// <summary>Parents first. The first one is not turned: the others turn in its space.</summary>
    public List<BoneBase> bonePoses = [];

    /// <summary>The rotations of all bones in the first pose, then in the second, and so on.</summary>
    public List<Quaternion> poseLibrary = [];
}

/// <summary>What an author prepares pose data from. Only stored.</summary>
public sealed class AimConfigeData : SettingsAsset
{
    public GameObject? target;
    public AnimationClip? baseClip;
    public BoneMask? avatarMask;
    public List<Vector2> blendPositions = [];
    public AnimationClip?[] poseClips = [];
}
