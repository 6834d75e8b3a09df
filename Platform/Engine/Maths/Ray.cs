using System.Numerics;

namespace Engine;

/// <summary>A half line. Two vectors in memory, in this order; the direction need not be of unit length.</summary>
public record struct Ray(Vector3 Origin, Vector3 Direction);
