using System.Numerics;

namespace Engine.Rendering;

/// <summary>Where a cube map's faces look.</summary>
public static class CubeFaces
{
    /// <summary>
    /// The direction of a face's middle, and the one in which its rows follow one another: with the texture's origin at the
    /// bottom that is down for the faces at the sides.
    /// </summary>
    public static (Vector3 Forward, Vector3 Up) Directions(CubemapFace face) => face switch
    {
        CubemapFace.PositiveX => (Vector3.UnitX, -Vector3.UnitY),
        CubemapFace.NegativeX => (-Vector3.UnitX, -Vector3.UnitY),
        CubemapFace.PositiveY => (Vector3.UnitY, Vector3.UnitZ),
        CubemapFace.NegativeY => (-Vector3.UnitY, -Vector3.UnitZ),
        CubemapFace.PositiveZ => (Vector3.UnitZ, -Vector3.UnitY),
        _ => (-Vector3.UnitZ, -Vector3.UnitY),
    };
}
