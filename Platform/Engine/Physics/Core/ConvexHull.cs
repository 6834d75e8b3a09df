using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>A convex solid of flat faces around its centre. It never changes once it is built.</summary>
internal sealed class ConvexHull
{
    /// <summary>No face has more corners: a rounder one keeps evenly spread ones.</summary>
    public const int MaximumFaceCorners = 16;

    private readonly Vector3[] _vertices;
    private readonly FacePlane[] _faces;
    private readonly int[] _corners;

    internal ConvexHull(Vector3 center, Vector3 half, Vector3[] vertices, FacePlane[] faces, int[] corners)
    {
        Center = center;
        Half = half;
        _vertices = vertices;
        _faces = faces;
        _corners = corners;
    }

    /// <summary>A face's plane, and where its corners stand in the list of all corners.</summary>
    internal readonly record struct FacePlane(Vector3 Normal, float Distance, int FirstCorner, int CornerCount);

    /// <summary>The middle of the box around the points that the hull was built from, in their space.</summary>
    public Vector3 Center { get; }

    /// <summary>Half the size of that box.</summary>
    public Vector3 Half { get; }

    public ReadOnlySpan<FacePlane> Faces => _faces;

    public ReadOnlySpan<Vector3> Vertices => _vertices;

    public ReadOnlySpan<int> CornersOf(in FacePlane face) => _corners.AsSpan(face.FirstCorner, face.CornerCount);

    public Vector3 Support(Vector3 direction)
    {
        Vector3 best = _vertices[0];
        float farthest = Vector3.Dot(best, direction);
        for (int i = 1; i < _vertices.Length; i++)
        {
            float distance = Vector3.Dot(_vertices[i], direction);
            if (distance > farthest)
            {
                farthest = distance;
                best = _vertices[i];
            }
        }
        return best;
    }

    public int Face(Vector3 direction, Span<Vector3> corners)
    {
        int best = 0;
        float alignment = float.MinValue;
        for (int i = 0; i < _faces.Length; i++)
        {
            float dot = Vector3.Dot(_faces[i].Normal, direction);
            if (dot > alignment)
            {
                alignment = dot;
                best = i;
            }
        }
        ReadOnlySpan<int> indices = CornersOf(_faces[best]);
        for (int i = 0; i < indices.Length; i++)
            corners[i] = _vertices[indices[i]];
        return indices.Length;
    }

    /// <summary>Where a ray of unit direction enters the hull, grown by a margin. One that starts inside does not.</summary>
    public bool Raycast(Vector3 origin, Vector3 direction, float maximum, float margin, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        float leave = maximum;
        bool outside = false;
        foreach (ref readonly FacePlane face in Faces)
        {
            float height = Vector3.Dot(face.Normal, origin) - face.Distance - margin;
            float slope = Vector3.Dot(face.Normal, direction);
            if (slope >= 0)
            {
                if (height > 0)
                    return false;
                if (slope > 0)
                    leave = MathF.Min(leave, -height / slope);
            }
            else if (height > 0)
            {
                float enter = height / -slope;
                if (!outside || enter > distance)
                {
                    distance = enter;
                    normal = face.Normal;
                }
                outside = true;
            }
        }
        return outside && distance <= leave;
    }
}
