using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

public partial record struct RaycastHit
{
    /// <summary>The collider that was hit while it lives.</summary>
    public readonly Collider? Collider => Physics.FindCollider(ColliderId);

    /// <summary>The mesh's first texture coordinate at the point; 0 on anything but the surface of a mesh.</summary>
    public readonly Vector2 TextureCoordinate => CoordinateOf(0);

    public readonly Vector2 SecondTextureCoordinate => CoordinateOf(1);

    /// <summary>
    /// Where the point lies on the lightmap of the object's renderer. Meshes without a second coordinate use the first.
    /// </summary>
    public readonly Vector2 LightmapCoordinate
    {
        get
        {
            Vector2 own = CoordinateOf(HitSurface is { } mesh && mesh.GetTexCoords<Vector2>(1).IsEmpty ? 0 : 1);
            Vector4 place = Collider.Alive()?.GetComponent<Renderer>()?.LightmapScaleOffset ?? new Vector4(1, 1, 0, 0);
            return own * new Vector2(place.X, place.Y) + new Vector2(place.Z, place.W);
        }
    }

    private readonly Mesh? HitSurface => Collider is MeshCollider { Convex: false, SharedMesh: { IsReadable: true } mesh } ? mesh : null;

    private readonly Vector2 CoordinateOf(int channel)
    {
        if (HitSurface is not { } mesh || !CollisionMeshes.TryGetTriangle(mesh, FaceIndex, out int a, out int b, out int c))
            return default;
        ReadOnlySpan<Vector2> values = mesh.GetTexCoords<Vector2>(channel);
        if (values.IsEmpty)
            return default;
        int step = values.Length / mesh.VertexCount; // 2 where a channel holds four numbers
        return values[a * step] * (1 - SurfaceCoordinate.X - SurfaceCoordinate.Y)
            + values[b * step] * SurfaceCoordinate.X + values[c * step] * SurfaceCoordinate.Y;
    }
}
