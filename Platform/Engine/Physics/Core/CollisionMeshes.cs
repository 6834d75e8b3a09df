/*
 * Turns render meshes into convex hulls or triangle surfaces for physics and wraps them in a
 * Shape. HullOf and SurfaceOf ask Find first, and build and Keep only on a miss. TriangleIndices
 * lays the triangles of all parts out in one row, and TryGetTriangle counts through the parts by
 * the same rules, so the two have to change together.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Rendering;

namespace Engine.PhysicsCore;

/// <summary>
/// Meshes in the form that physics needs. Colliders with the same mesh and scale share one, which lives as long as the
/// mesh. Main thread only.
/// </summary>
internal static class CollisionMeshes
{
    private static readonly ConditionalWeakTable<Mesh, List<Prepared>> Known = [];

    private readonly record struct Prepared(uint ContentVersion, Vector3 Scale, object Data);

    public static Shape HullOf(Mesh mesh, Vector3 scale)
    {
        ConvexHull hull = Find<ConvexHull>(mesh, scale) ?? Keep(mesh, scale, BuildHull(mesh, scale));
        if (hull.Faces.IsEmpty) // a needle so long that rounding has left it no sides
            return Shape.Box(hull.Center, hull.Half, Matrix3.Identity);
        // The scale is already in the hull's points, so the shape needs no axes of its own here.
        return new Shape { Kind = ShapeKind.Hull, Data = hull, Center = hull.Center, Half = hull.Half, Axes = Matrix3.Identity };
    }

    public static Shape SurfaceOf(Mesh mesh, Vector3 scale)
    {
        TriangleMesh surface = Find<TriangleMesh>(mesh, scale) ?? Keep(mesh, scale, new TriangleMesh(mesh.Vertices, TriangleIndices(mesh), scale));
        return new Shape { Kind = ShapeKind.Mesh, Data = surface, Center = surface.Center, Half = surface.Half, Axes = Matrix3.Identity };
    }

    /// <summary>The vertices of one of the triangles, counted through all parts of the mesh.</summary>
    public static bool TryGetTriangle(Mesh mesh, uint triangle, out int a, out int b, out int c)
    {
        (a, b, c) = (0, 0, 0);
        // From here on this is an offset into the indices still ahead. With parts of 6 and 9
        // indices, triangle 3 starts at 9; the first part takes off 6, which leaves corners 3 to 5
        // of the second.
        uint first = triangle * 3;
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            SubMeshDescriptor subMesh = mesh.GetSubMesh(part);
            if (subMesh.Topology != MeshTopology.Triangles)
                continue;
            // An incomplete triangle at the end does not count: 8 indices give 6, just as in
            // TriangleIndices.
            uint count = (uint)(subMesh.IndexCount / 3 * 3);
            if (first >= count)
            {
                first -= count;
                continue;
            }
            ReadOnlySpan<int> corners = mesh.GetIndices(part).Slice((int)first, 3);
            (a, b, c) = (corners[0] + subMesh.BaseVertex, corners[1] + subMesh.BaseVertex, corners[2] + subMesh.BaseVertex);
            return true;
        }
        return false;
    }

    internal static int[] TriangleIndices(Mesh mesh)
    {
        var indices = new List<int>();
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            SubMeshDescriptor subMesh = mesh.GetSubMesh(part);
            if (subMesh.Topology != MeshTopology.Triangles)
                continue;
            ReadOnlySpan<int> own = mesh.GetIndices(part);
            for (int i = 0; i < own.Length / 3 * 3; i++)
                indices.Add(own[i] + subMesh.BaseVertex);
        }
        return [.. indices];
    }

    private static ConvexHull BuildHull(Mesh mesh, Vector3 scale)
    {
        // The points are scaled in a copy, so the mesh keeps its own vertices.
        Vector3[] points = mesh.Vertices.ToArray();
        foreach (ref Vector3 point in points.AsSpan())
            point *= scale;
        return HullBuilder.Build(points);
    }

    private static T? Find<T>(Mesh mesh, Vector3 scale) where T : class
    {
        if (!Known.TryGetValue(mesh, out List<Prepared>? all))
            return null;
        // Data built from earlier contents goes first, whatever its type or scale, so a changed
        // mesh is built anew.
        all.RemoveAll(p => p.ContentVersion != mesh.ContentVersion);
        foreach (Prepared prepared in all)
        {
            // A mesh's list holds hulls and surfaces alike, so the type decides too. The tolerance
            // grows with the scale: for (1, 1, 1) it is about 0.000017.
            if (prepared.Data is T data && Vector3.Distance(prepared.Scale, scale) <= 1e-5f * scale.Length())
                return data;
        }
        return null;
    }

    private static T Keep<T>(Mesh mesh, Vector3 scale, T data) where T : class
    {
        // Does not look for duplicates; callers come here only after Find gave null.
        Known.GetValue(mesh, static _ => []).Add(new Prepared(mesh.ContentVersion, scale, data));
        return data;
    }
}
