using System.Numerics;

namespace SoundEngine;

/// <summary>What is said of a geometry's surfaces. Only stored: every surface muffles alike, and none reflects or bends sound.</summary>
public readonly record struct GeometryOptions(bool Diffracts, bool DiffractsAtBoundaryEdges, string Name);

/// <summary>What is said of a placed geometry. Only stored, as <see cref="GeometryOptions"/> is.</summary>
public readonly record struct GeometryInstanceOptions(bool ReflectsAndDiffracts, bool IsSolid);

/// <summary>The surfaces that stand in the way of sound: shapes by id, and instances that place them in the world.</summary>
internal sealed class AcousticGeometry
{
    private readonly Dictionary<ulong, Shape> _shapes = [];
    private readonly Dictionary<ulong, Instance> _instances = [];

    private readonly record struct Instance(ulong Shape, Matrix4x4 WorldToLocal, GeometryInstanceOptions Options);

    internal SoundResult SetShape(ulong id, ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> triangles, GeometryOptions options)
    {
        if (triangles.IsEmpty || triangles.Length % 3 != 0 || vertices.IsEmpty || triangles.ContainsAnyExceptInRange(0, vertices.Length - 1))
            return SoundResult.InvalidParameter;
        var corners = new Vector3[triangles.Length];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = vertices[triangles[i]];
        _shapes[id] = new Shape(corners, options);
        return SoundResult.Success;
    }

    /// <summary>The shape need not be there yet.</summary>
    internal SoundResult SetInstance(ulong id, ulong shape, in Matrix4x4 localToWorld, GeometryInstanceOptions options)
    {
        if (!Matrix4x4.Invert(localToWorld, out Matrix4x4 worldToLocal))
            return SoundResult.InvalidParameter;
        _instances[id] = new Instance(shape, worldToLocal, options);
        return SoundResult.Success;
    }

    internal bool RemoveShape(ulong id) => _shapes.Remove(id);

    internal bool RemoveInstance(ulong id) => _instances.Remove(id);

    /// <summary>Whether a surface lies between two points, from either of its sides.</summary>
    internal bool Blocks(Vector3 from, Vector3 to)
    {
        foreach (Instance instance in _instances.Values)
        {
            if (_shapes.TryGetValue(instance.Shape, out Shape? shape)
                && shape.Blocks(Vector3.Transform(from, instance.WorldToLocal), Vector3.Transform(to, instance.WorldToLocal)))
                return true;
        }
        return false;
    }

    /// <summary>Triangles in runs, each run with a box around it: neighbours in a mesh's list are mostly neighbours in space.</summary>
    private sealed class Shape(Vector3[] corners, GeometryOptions options)
    {
        private const int CornersInRun = 3 * 16;

        /// <summary>So that a line neither slips through between two triangles nor hits the wall that it starts on.</summary>
        private const float Margin = 1e-4f;

        private readonly (Vector3 Min, Vector3 Max)[] _boxes =
            [.. corners.Chunk(CornersInRun).Select(static run => (run.Aggregate(Vector3.Min), run.Aggregate(Vector3.Max)))];

        internal GeometryOptions Options => options;

        internal bool Blocks(Vector3 from, Vector3 to)
        {
            Vector3 low = Vector3.Min(from, to), high = Vector3.Max(from, to);
            for (int run = 0; run < _boxes.Length; run++)
            {
                if (Vector3.GreaterThanAny(low, _boxes[run].Max) || Vector3.LessThanAny(high, _boxes[run].Min))
                    continue;
                int end = Math.Min((run + 1) * CornersInRun, corners.Length);
                for (int i = run * CornersInRun; i < end; i += 3)
                {
                    if (Crosses(from - corners[i], to - from, corners[i + 1] - corners[i], corners[i + 2] - corners[i]))
                        return true;
                }
            }
            return false;
        }

        /// <summary>Solves start + t way = u first + v second. A line along the triangle gives no numbers, and so no hit.</summary>
        private static bool Crosses(Vector3 start, Vector3 way, Vector3 first, Vector3 second)
        {
            Vector3 p = Vector3.Cross(way, second), q = Vector3.Cross(start, first);
            float scale = 1 / Vector3.Dot(first, p);
            float u = Vector3.Dot(start, p) * scale, v = Vector3.Dot(way, q) * scale, t = Vector3.Dot(second, q) * scale;
            return u >= -Margin && v >= -Margin && u + v <= 1 + Margin && t is > Margin and < 1 - Margin;
        }
    }
}
