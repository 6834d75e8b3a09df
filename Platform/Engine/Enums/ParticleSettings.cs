namespace Engine;

/// <summary>What of a min-max curve counts. Where it is one value, it is the maximum; between two, chance decides.</summary>
public enum ParticleCurveMode : byte
{
    Constant = 0,
    Curve = 1,
    TwoCurves = 2,
    TwoConstants = 3,
}

/// <summary>The same for a min-max gradient.</summary>
public enum ParticleColorMode : byte
{
    Color = 0,
    Gradient = 1,
    TwoColors = 2,
    TwoGradients = 3,

    /// <summary>Any colour of the maximum gradient.</summary>
    RandomColor = 4,
}

/// <summary>What living particles move with.</summary>
public enum ParticleSimulationSpace : byte
{
    Local = 0,
    World = 1,
    Custom = 2,
}

public enum ParticleScalingMode : byte
{
    /// <summary>The scale of the object and its ancestors acts on places, speeds and sizes.</summary>
    Hierarchy = 0,

    /// <summary>Only the object's own scale does.</summary>
    Local = 1,

    /// <summary>The whole scale acts, but only on the places of birth.</summary>
    Shape = 2,
}

public enum ParticleStopBehaviour : byte
{
    StopAndClear = 0,

    /// <summary>The particles live their lives to the end.</summary>
    StopEmitting = 1,
}

/// <summary>What becomes of the scene object when its system and those below it have ended.</summary>
public enum ParticleStopAction : byte
{
    None = 0,
    Disable = 1,
    Destroy = 2,
}

/// <summary>With a ring buffer particles do not die of age: at the limit, each new one replaces the oldest.</summary>
public enum ParticleRingBufferMode : byte
{
    Disabled = 0,

    /// <summary>A particle keeps the look of the end of its life.</summary>
    PauseUntilReplaced = 1,

    /// <summary>It repeats a part of its life.</summary>
    LoopUntilReplaced = 2,
}

/// <summary>What a system does while no camera sees it.</summary>
public enum ParticleCullingMode : byte
{
    AlwaysSimulate = 0,
    Pause = 1,
    PauseAndCatchUp = 2,
}

/// <summary>Only stored.</summary>
public enum ParticleGravitySource : byte
{
    Space = 0,
    Plane = 1,
}

/// <summary>Only stored.</summary>
public enum ParticleEmitterVelocityMode : byte
{
    Transform = 0,
    Rigidbody = 1,
    Custom = 2,
}

/// <summary>Where particles are born and where they head. Round shapes lie around the z axis.</summary>
public enum ParticleShapeType : byte
{
    Sphere = 0,

    /// <summary>On the base of a cone that opens along z.</summary>
    Cone = 1,

    /// <summary>Within that cone, up to its length.</summary>
    ConeVolume = 2,

    /// <summary>As large as the shape's scale; heading along z.</summary>
    Box = 3,
    Circle = 4,
    Donut = 5,

    /// <summary>Along x, a radius to either side; heading along y.</summary>
    Edge = 6,
    Mesh = 7,
    MeshRenderer = 8,
    SkinnedMeshRenderer = 9,
    Sprite = 10,
    SpriteRenderer = 11,
}

/// <summary>How births go along an arc, an edge or a mesh.</summary>
public enum ParticleSweepMode : byte
{
    Random = 0,
    Loop = 1,
    PingPong = 2,

    /// <summary>The particles of a burst stand evenly apart.</summary>
    BurstSpread = 3,
}

public enum ParticleMeshShapeType : byte
{
    Vertex = 0,
    Edge = 1,
    Triangle = 2,
}

/// <summary>Only stored.</summary>
public enum ParticleTextureChannel : byte
{
    Red = 0,
    Green = 1,
    Blue = 2,
    Alpha = 3,
}

public enum ParticleCollisionType : byte
{
    Planes = 0,

    /// <summary>The colliders of the scene.</summary>
    World = 1,
}

/// <summary>Only stored.</summary>
public enum ParticleCollisionMode : byte
{
    Space = 0,
    Plane = 1,
}

/// <summary>Only stored.</summary>
public enum ParticleCollisionQuality : byte
{
    High = 0,
    Medium = 1,
    Low = 2,
}
