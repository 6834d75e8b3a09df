namespace Engine;

public enum ShadowCastingMode : byte
{
    Off = 0,
    On = 1,
    TwoSided = 2,
    ShadowsOnly = 3,
}

public enum MotionVectorGenerationMode : byte
{
    Camera = 0,
    Object = 1,
    ForceNoMotion = 2,
}

public enum LightProbeUsage : byte
{
    Off = 0,
    BlendProbes = 1,
    UseProxyVolume = 2,
    CustomProvided = 3,
}

public enum ReflectionProbeUsage : byte
{
    Off = 0,
    BlendProbes = 1,
    BlendProbesAndSkybox = 2,
    Simple = 3,
}

/// <summary>Only stored: no ray tracing takes place.</summary>
public enum RayTracingMode : byte
{
    Off = 0,
    Static = 1,
    DynamicTransform = 2,
    DynamicGeometry = 3,
}

/// <summary>How many bones move a vertex at most.</summary>
public enum SkinQuality
{
    Auto = 0,
    Bone1 = 1,
    Bone2 = 2,
    Bone4 = 4,
}
