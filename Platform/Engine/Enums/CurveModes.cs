namespace Engine;

/// <summary>What a curve gives outside its keys.</summary>
public enum CurveWrapMode
{
    /// <summary>As <see cref="Clamp"/>.</summary>
    Default = 0,
    Clamp = 1,
    Loop = 2,

    /// <summary>There and back.</summary>
    PingPong = 4,
}

/// <summary>Which tangents of a key have a weight of their own.</summary>
[Flags]
public enum TangentWeights
{
    None = 0,
    In = 1,
    Out = 2,
    Both = 3,
}

public enum GradientMode
{
    Blend = 0,

    /// <summary>Each key's colour holds from the key before up to its own time.</summary>
    Fixed = 1,
}
