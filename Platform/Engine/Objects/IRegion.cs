using System.Numerics;

namespace Engine;

/// <summary>A component that takes up a part of the world, as a collider does.</summary>
internal interface IRegion
{
    /// <summary>The square of the way from a place to the region: 0 inside, endless while it is switched off or gone.</summary>
    float SquaredDistanceTo(Vector3 place);
}
