namespace Engine;

public enum AnimatorParameterType
{
    Float = 1,
    Int = 3,
    Bool = 4,

    /// <summary>A bool that the transition which it starts sets back.</summary>
    Trigger = 9,
}

/// <summary>Which time an animator follows while its <see cref="TimeUpdateMode"/> is the game's time.</summary>
public enum AnimatorUpdateMode
{
    Normal = 0,

    /// <summary>Moves on by the physics steps that the frame has made.</summary>
    AnimatePhysics = 1,
    UnscaledTime = 2,
}

/// <summary>What an animator leaves out while no camera sees any renderer below it.</summary>
public enum AnimatorCullingMode
{
    AlwaysAnimate = 0,

    /// <summary>States and events go on; the bones are not moved.</summary>
    CullUpdateTransforms = 1,
    CullCompletely = 2,
}

/// <summary>The same for the older animation component.</summary>
public enum AnimationCullingType
{
    AlwaysAnimate = 0,

    /// <summary>Time and events go on; the bones are not moved.</summary>
    BasedOnRenderers = 1,
}

/// <summary>The clock of an animator's graph.</summary>
public enum TimeUpdateMode
{
    /// <summary>The clock of the sound, which is real time.</summary>
    SoundClock = 0,
    GameTime = 1,
    UnscaledGameTime = 2,

    /// <summary>The animator moves only when it is updated by a given time.</summary>
    Manual = 3,
}

/// <summary>The parts of a body that a bone map can name.</summary>
public enum HumanBone
{
    Hips = 0,
    Spine = 1,
    Chest = 2,
    Neck = 3,
    Head = 4,
    LeftShoulder = 5,
    LeftUpperArm = 6,
    LeftLowerArm = 7,
    LeftHand = 8,
    RightShoulder = 9,
    RightUpperArm = 10,
    RightLowerArm = 11,
    RightHand = 12,
    LeftUpperLeg = 13,
    LeftLowerLeg = 14,
    LeftFoot = 15,
    RightUpperLeg = 16,
    RightLowerLeg = 17,
    RightFoot = 18,
}
