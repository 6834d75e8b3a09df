using System.Numerics;

namespace Engine.Particles;

/// <summary>Place and velocity are those of the simulation space.</summary>
internal struct Particle
{
    /// <summary>At birth.</summary>
    internal Vector4 Color;
    internal Vector3 Position;

    /// <summary>From 0 at birth to 1.</summary>
    internal float Age;
    internal Vector3 Velocity;
    internal float AgePerSecond;

    /// <summary>From the middle to the right edge at birth: along the camera's axes, or those of the space when it is aligned.</summary>
    internal Vector3 Right;

    /// <summary>Half the largest side at birth.</summary>
    internal float Radius;
    internal Vector3 Up;

    /// <summary>From 0 to 1: where it stands, all its life, between the minimum and the maximum of a value.</summary>
    internal float Chance;
    internal bool IsAligned;
}
