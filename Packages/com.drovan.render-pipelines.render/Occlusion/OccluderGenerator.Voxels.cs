using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>From a mesh to voxels.</summary>
public sealed partial class OccluderGenerator
{
    /// <summary>Negative in the shell, which triangles touch. The others count how often they were reached from outside.</summary>
    private sbyte[,,] voxel = new sbyte[0, 0, 0];

    /// <summary>The grid's lowest corner in the world.</summary>
    private Vector3 voxelbasecoord;

    /// <summary>The edges of a voxel.</summary>
    private Vector3 steps;

    internal VoxelCounts GridSize => new(voxel.GetLength(0), voxel.GetLength(1), voxel.GetLength(2));

    /// <summary>Whether a triangle and a box overlap: false when some axis keeps them apart.</summary>
    public static bool TriangleAABBboxIntersection(ReadOnlySpan<Vector3> tris, Vector3 centre, Vector3 half)
    {
        (Vector3 a, Vector3 b, Vector3 c) = (tris[0] - centre, tris[1] - centre, tris[2] - centre);
        Vector3 normal = Vector3.Cross(b - a, c - b);
        if (normal.Length() >= 1e-5f && Separates(Vector3.Normalize(normal)))
            return false;
        foreach (Vector3 axis in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ])
        {
            if (Separates(axis) || Separates(Vector3.Cross(axis, b - a)) || Separates(Vector3.Cross(axis, c - b)) || Separates(Vector3.Cross(axis, a - c)))
                return false;
        }
        return true;

        bool Separates(Vector3 axis)
        {
            float reach = Vector3.Dot(half, Vector3.Abs(axis));
            (float first, float second, float third) = (Vector3.Dot(a, axis), Vector3.Dot(b, axis), Vector3.Dot(c, axis));
            return MathF.Min(first, MathF.Min(second, third)) > reach || MathF.Max(first, MathF.Max(second, third)) < -reach;
        }
    }

    /// <summary>Lays a grid around the mesh in the world, and marks the voxels that its triangles touch.</summary>
    public void FindShell(Mesh mesh, in Matrix4x4 modelmat, float fixstep, int maximum_voxel)
    {
        // Measured from the object's own origin, since far from the world's the margin would be lost in rounding.
        Vector3[] points = mesh.Vertices.ToArray();
        foreach (ref Vector3 point in points.AsSpan())
            point = Vector3.TransformNormal(point, modelmat);
        Bounds bounds = Bounds.Of(points);
        Vector3 margin = Vector3.Max(bounds.Size * 0.001f, new Vector3(0.0001f));
        Vector3 extent = bounds.Size + 2 * margin;
        foreach (ref Vector3 point in points.AsSpan())
            point = point - bounds.Min + margin;
        voxelbasecoord = modelmat.Translation + (bounds.Min - margin);
        if (!float.IsFinite(Vector3.Sum(extent + voxelbasecoord)))
        {
            voxel = new sbyte[0, 0, 0];
            return;
        }

        VoxelCounts size = ChooseGrid(extent, fixstep, maximum_voxel);
        voxel = new sbyte[size.X, size.Y, size.Z];
        steps = extent / size.ToVector3();
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            if (mesh.GetSubMesh(part) is not { Topology: MeshTopology.Triangles, BaseVertex: int first })
                continue;
            ReadOnlySpan<int> indices = mesh.GetIndices(part);
            for (int i = 0; i + 2 < indices.Length; i += 3)
                MarkTouched([points[first + indices[i]], points[first + indices[i + 1]], points[first + indices[i + 2]]]);
        }
    }

    /// <summary>Walks into the grid along every line, from both ends up to the shell. What stays 0 is inside.</summary>
    public void FindInner()
    {
        VoxelCounts size = GridSize;
        for (int axis = 0; axis < 3; axis++)
        {
            (int across, int up) = ((axis + 1) % 3, (axis + 2) % 3);
            var place = new VoxelCounts();
            for (place[across] = 0; place[across] < size[across]; place[across]++)
            {
                for (place[up] = 0; place[up] < size[up]; place[up]++)
                {
                    WalkIn(place, axis, 0, 1);
                    WalkIn(place, axis, size[axis] - 1, -1);
                }
            }
        }
    }

    private VoxelCounts ChooseGrid(Vector3 extent, float step, int maximum)
    {
        var fixedGrid = new VoxelCounts(Math.Max(voxelsize.X, 1), Math.Max(voxelsize.Y, 1), Math.Max(voxelsize.Z, 1));
        if (!(step > 0) || maximum < 1)
            return fixedGrid;
        Vector3 counts = Vector3.Max(Vector3.Truncate(extent / step), Vector3.One);
        double all = (double)counts.X * counts.Y * counts.Z;
        if (all > int.MaxValue)
            return fixedGrid;
        double share = all > maximum ? Math.Cbrt(maximum / all) : 1;
        return new VoxelCounts(Shrink(counts.X), Shrink(counts.Y), Shrink(counts.Z));

        // A root that should be a round number may come out a hair below it.
        int Shrink(float count) => Math.Max((int)(count * share + 1e-9), 1);
    }

    /// <summary>The corners are measured from the grid's lowest one.</summary>
    private void MarkTouched(ReadOnlySpan<Vector3> triangle)
    {
        VoxelCounts low = VoxelAt(Vector3.Min(triangle[0], Vector3.Min(triangle[1], triangle[2])));
        VoxelCounts high = VoxelAt(Vector3.Max(triangle[0], Vector3.Max(triangle[1], triangle[2])));
        for (int x = low.X; x <= high.X; x++)
        {
            for (int y = low.Y; y <= high.Y; y++)
            {
                for (int z = low.Z; z <= high.Z; z++)
                {
                    if (voxel[x, y, z] == 0 && TriangleAABBboxIntersection(triangle, steps * new Vector3(x, y, z) + steps / 2, steps / 2))
                        voxel[x, y, z] = -1;
                }
            }
        }
    }

    private VoxelCounts VoxelAt(Vector3 point)
    {
        Vector3 place = Vector3.Clamp(point / steps, Vector3.Zero, GridSize.ToVector3() - Vector3.One);
        return new VoxelCounts((int)place.X, (int)place.Y, (int)place.Z);
    }

    private void WalkIn(VoxelCounts place, int axis, int start, int direction)
    {
        for (place[axis] = start; (uint)place[axis] < (uint)voxel.GetLength(axis); place[axis] += direction)
        {
            ref sbyte value = ref voxel[place.X, place.Y, place.Z];
            if (value < 0)
            {
                value--;
                return;
            }
            value++;
        }
    }
}
