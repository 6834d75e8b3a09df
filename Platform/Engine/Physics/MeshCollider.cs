using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>
/// The surface of a mesh, solid from the front, or the convex solid around it. Two surfaces pass through each other: what
/// moves and must meet surfaces is best convex.
/// </summary>
public sealed class MeshCollider : Collider
{
    [Serialized] private Mesh? _sharedMesh;
    [Serialized] private bool _convex;

    /// <summary>The mesh as it is when it is set: set it again after changing it.</summary>
    public Mesh? SharedMesh
    {
        get => _sharedMesh != null ? _sharedMesh : null;
        set
        {
            _sharedMesh = value;
            OnShapeChanged();
        }
    }

    public bool Convex
    {
        get => _convex;
        set
        {
            _convex = value;
            OnShapeChanged();
        }
    }

    /// <summary>Only stored.</summary>
    [field: Serialized]
    public MeshCookingOptions CookingOptions { get; set; } =
        MeshCookingOptions.FastSimulation | MeshCookingOptions.MeshCleaning | MeshCookingOptions.WeldVertices | MeshCookingOptions.FastMidphase;

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        shape = default;
        if (_sharedMesh == null || _sharedMesh.VertexCount == 0)
            return false;
        if (!_sharedMesh.IsReadable)
        {
            Log.Error($"The mesh '{_sharedMesh.Name}' cannot collide: its vertices are not in memory any more.", this);
            return false;
        }
        shape = _convex ? CollisionMeshes.HullOf(_sharedMesh, scale) : CollisionMeshes.SurfaceOf(_sharedMesh, scale);
        return true;
    }
}
