using System.Numerics;

namespace Engine;

/// <summary>Makes its object, with the colliders on it and below it, move as one solid body.</summary>
[SingleComponent]
public sealed partial class Rigidbody : Component
{
}
