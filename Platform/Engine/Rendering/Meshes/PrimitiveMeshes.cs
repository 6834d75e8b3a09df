/*
 * Builds simple shapes from faces, rings and discs and keeps one mesh for each kind. Get looks
 * into the cache and calls Build on a miss; Build has a Builder collect vertices and indices in
 * lists, which become a mesh at the end. Callers share the result, so a change to it shows
 * wherever that shape is used. Triangles run clockwise as seen from the front.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>
/// The meshes of simple shapes around the origin, made on first use and shared: a cube of edge 1, a sphere of diameter 1, a
/// capsule and a cylinder of height 2 and diameter 1, a plane of 10 by 10 that faces up, and a quad of 1 by 1 that faces
/// back along z.
/// </summary>
public static class PrimitiveMeshes
{
    /// <summary>
    /// Must be a multiple of 4: the sphere takes half of it from pole to pole, and the capsule a
    /// quarter for each of its ends.
    /// </summary>
    private const int Segments = 24;
    private static readonly Mesh?[] Meshes = new Mesh?[6];

    public static Mesh Get(PrimitiveKind kind)
    {
        // A reference to the slot, so that the assignment below fills the cache.
        ref Mesh? mesh = ref Meshes[RangeChecks.Index((int)kind, Meshes.Length, "kinds of primitives")];
        if (mesh == null)
            mesh = Build(kind);
        return mesh;
    }

    private static Mesh Build(PrimitiveKind kind)
    {
        var builder = new Builder();
        switch (kind)
        {
            case PrimitiveKind.Cube:
                foreach (Vector3 normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
                {
                    // The helper direction must not be parallel to the normal, or the cross
                    // product below would be zero.
                    Vector3 up = MathF.Abs(normal.Y) > 0.5f ? Vector3.UnitZ : Vector3.UnitY;
                    builder.AddFace(normal * 0.5f, Vector3.Cross(normal, up) * 0.5f, up * 0.5f, normal);
                }
                break;
            case PrimitiveKind.Sphere:
                builder.AddRings(Enumerable.Range(0, Segments / 2 + 1).Select(static i => Arc(i / (Segments / 2f), 0)));
                break;
            case PrimitiveKind.Capsule:
                const int half = Segments / 4;
                // The middle ring comes twice, at heights 0.5 and -0.5, and the band between the
                // two is the straight side. That makes 14 rings, from 1 down to -1.
                builder.AddRings(Enumerable.Range(0, half + 1).Select(static i => Arc(i / (half * 2f), 0.5f))
                    .Concat(Enumerable.Range(half, half + 1).Select(static i => Arc(i / (half * 2f), -0.5f))));
                break;
            case PrimitiveKind.Cylinder:
                // Side and ends share no vertices, because their normals differ at the edge.
                builder.AddRings([(0.5f, 1, 0), (0.5f, -1, 0)]);
                builder.AddDisc(1);
                builder.AddDisc(-1);
                break;
            case PrimitiveKind.Plane:
                builder.AddFace(Vector3.Zero, Vector3.UnitX * 5, Vector3.UnitZ * 5, Vector3.UnitY);
                break;
            default:
                builder.AddFace(Vector3.Zero, Vector3.UnitX * 0.5f, Vector3.UnitY * 0.5f, -Vector3.UnitZ);
                break;
        }
        return builder.Build(kind.ToString());
    }

    /// <summary>A ring of a ball of radius one half, from its top (0) to its bottom (1), shifted up.</summary>
    private static (float Radius, float Height, float NormalHeight) Arc(float part, float shift)
    {
        (float sin, float cos) = MathF.SinCos(part * MathF.PI);
        // The shift moves the ring but not its normal, which still points away from the ball's own
        // centre.
        return (sin * 0.5f, cos * 0.5f + shift, cos);
    }

    private sealed class Builder
    {
        private readonly List<Vector3> _positions = [];
        private readonly List<Vector3> _normals = [];
        private readonly List<Vector4> _tangents = [];
        private readonly List<Vector2> _texCoords = [];
        private readonly List<int> _indices = [];

        /// <summary>A rectangle by its middle and half its sides; seen from the front, right is right and up is up.</summary>
        internal void AddFace(Vector3 middle, Vector3 right, Vector3 up, Vector3 normal)
        {
            int first = _positions.Count;
            Vector3 tangent = Vector3.Normalize(right);
            // Tells whether normal × tangent points along the texture's upward direction. For the
            // quad, (0, 0, -1) × (1, 0, 0) is (0, -1, 0), against up, so the side is -1.
            float side = Vector3.Dot(Vector3.Cross(normal, tangent), up) > 0 ? 1 : -1;
            foreach ((int x, int y) in (ReadOnlySpan<(int, int)>)[(0, 0), (0, 1), (1, 1), (1, 0)])
                Add(middle + right * (x * 2 - 1) + up * (y * 2 - 1), normal, new Vector4(tangent, side), new Vector2(x, y));
            _indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }

        /// <summary>A surface of rings from the top down, round about the vertical.</summary>
        internal void AddRings(IEnumerable<(float Radius, float Height, float NormalHeight)> rings)
        {
            int first = _positions.Count;
            (float Radius, float Height, float NormalHeight)[] all = [.. rings];
            for (int ring = 0; ring < all.Length; ring++)
            {
                (float radius, float height, float normalHeight) = all[ring];
                // The horizontal part that brings the normal to length 1; Max keeps a rounding
                // error from asking for the root of a negative number.
                float flat = MathF.Sqrt(MathF.Max(0, 1 - normalHeight * normalHeight));
                // One vertex more than segments: the last stands where the first does, but with
                // the texture coordinate 1 instead of 0, so the texture closes without running
                // backwards.
                for (int i = 0; i <= Segments; i++)
                {
                    (float sin, float cos) = MathF.SinCos(i * MathF.Tau / Segments);
                    // Needs at least two rings, as the height in the texture divides by their
                    // number less 1.
                    Add(
                        new Vector3(cos * radius, height, sin * radius), new Vector3(cos * flat, normalHeight, sin * flat),
                        new Vector4(-sin, 0, cos, -1), new Vector2(i / (float)Segments, 1 - ring / (all.Length - 1f)));
                }
            }
            const int row = Segments + 1;
            for (int ring = 0; ring + 1 < all.Length; ring++)
            {
                for (int i = 0; i < Segments; i++)
                {
                    // The vertex below a is a + row. For first 0, ring 1 and i 2, a is 27 and the
                    // triangles are 27, 28, 53 and 27, 53, 52.
                    int a = first + ring * row + i;
                    _indices.AddRange([a, a + 1, a + row + 1, a, a + row + 1, a + row]);
                }
            }
        }

        /// <summary>The end of a cylinder, at a height of 1 or -1.</summary>
        internal void AddDisc(int height)
        {
            int middle = _positions.Count;
            var normal = new Vector3(0, height, 0);
            Add(normal, normal, new Vector4(1, 0, 0, 1), new Vector2(0.5f, 0.5f));
            for (int i = 0; i <= Segments; i++)
            {
                (float sin, float cos) = MathF.SinCos(i * MathF.Tau / Segments);
                Add(new Vector3(cos * 0.5f, height, sin * 0.5f), normal, new Vector4(1, 0, 0, 1), new Vector2(cos, sin) / 2 + new Vector2(0.5f));
                // The rim's vertex i is middle + i + 1, so each pass joins it with the one before.
                // The lower disc is seen from below, hence the reversed order.
                if (i > 0)
                    _indices.AddRange(height > 0 ? [middle, middle + i + 1, middle + i] : [middle, middle + i, middle + i + 1]);
            }
        }

        internal Mesh Build(string name)
        {
            var mesh = new Mesh { Name = name, HideFlags = HideFlags.HideAndDontSave };
            mesh.SetVertices([.. _positions]);
            mesh.SetNormals([.. _normals]);
            mesh.SetTangents([.. _tangents]);
            mesh.SetTexCoords(0, (ReadOnlySpan<Vector2>)[.. _texCoords]);
            mesh.SetIndices([.. _indices]);
            return mesh;
        }

        private void Add(Vector3 position, Vector3 normal, Vector4 tangent, Vector2 texCoord)
        {
            // All four lists grow together, so that one index fits each of them.
            _positions.Add(position);
            _normals.Add(normal);
            _tangents.Add(tangent);
            _texCoords.Add(texCoord);
        }
    }
}
