using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>
/// The surface of a mesh, solid from the front, or the convex solid around it. Two surfaces pass through each other: what
/// moves and must meet surfaces is best convex.
/// </summary>
public sealed class MeshCollider : Collider
{
    /// <summary>The mesh as it is when it is set: set it again after changing it.</summary>
    [field: Serialized]
    public Mesh? SharedMesh { get => field != null ? field : null; set => ChangeShape(ref field, value); }

    [field: Serialized]
    public bool Convex { get; set => ChangeShape(ref field, value); }

    /// <summary>Only stored.</summary>
    [field: Serialized]
    public MeshCookingOptions CookingOptions { get; set; } =
        MeshCookingOptions.FastSimulation | MeshCookingOptions.MeshCleaning | MeshCookingOptions.WeldVertices | MeshCookingOptions.FastMidphase;

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        shape = default;
        if (SharedMesh is not { VertexCount: > 0 } mesh)
            return false;
        if (!mesh.IsReadable)
        {
            Log.Error($"The mesh '{mesh.Name}' cannot collide: its vertices are not in memory any more.", this);
            return false;
        }
        foreach (Vector3 vertex in mesh.Vertices)
        {
            if (IsInReach(vertex * scale))
                continue;
            Log.Error($"The mesh '{mesh.Name}' cannot collide: it has a vertex at {vertex * scale}.", this);
            return false;
        }
        shape = Convex ? CollisionMeshes.HullOf(mesh, scale) : CollisionMeshes.SurfaceOf(mesh, scale);
        return true;
    }
}
