/*
 * Pairs a position with a radius, copied by value through Clone.
 */
using System.Numerics;

namespace Game;

[Serializable]
public sealed class BasePoint
{
    public Vector3 position;
    public float radius;

    public BasePoint Clone() => new() { position = position, radius = radius };
}
