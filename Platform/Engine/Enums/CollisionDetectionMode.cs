namespace Engine;

/// <summary>How a fast body is kept from passing through things within one physics step.</summary>
public enum CollisionDetectionMode
{
    /// <summary>Not at all: only where it stands at the end of a step counts.</summary>
    Discrete = 0,

    /// <summary>It stops at colliders that do not move by themselves.</summary>
    Continuous = 1,

    /// <summary>It also stops at other bodies.</summary>
    ContinuousDynamic = 2,
}
