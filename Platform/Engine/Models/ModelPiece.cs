using System.Numerics;
using Engine.Rendering;
using SharpGLTF.Schema2;

namespace Engine;

/// <summary>The triangles of a glTF mesh that have one material, with their vertices, in the engine's space.</summary>
internal sealed class ModelPiece
{
    /// <summary>On the way, in the mesh and on the device.</summary>
    private const int BytesPerVertex = 128, BytesPerIndex = 16;

    /// <summary>Faces whose normals are this alike share their vertices.</summary>
    private const float SamePlane = 0.99999f;

    /// <summary>A model counts from the top of a picture.</summary>
    private static readonly Matrix3x2 FromTheBottom = new(1, 0, 0, -1, 0, 1);

    private readonly MeshPrimitive _piece;

    /// <summary>For each vertex its place in the file, where all pieces may share one list.</summary>
    private readonly List<int> _origins;

    internal ModelPiece(ModelSource source, MeshPrimitive piece, ModelSurface? surface, string meshName)
    {
        (_piece, Surface) = (piece, surface);
        string description = $"the mesh '{meshName}'";
        Indices = ReadTriangles(source, description);
        _origins = KeepUsedVertices(Indices);
        source.Reserve((long)_origins.Count * BytesPerVertex, description);
        Positions = ReadVectors("POSITION") ?? [];
        if (ReadVectors("NORMAL") is { } given)
        {
            Normals = given;
            return;
        }

        Normals = SplitAtEdges();
        source.Reserve((long)(_origins.Count - Positions.Length) * BytesPerVertex, description);
        Positions = ReadVectors("POSITION") ?? [];
    }

    /// <summary>Null where the catalogue has the material.</summary>
    internal ModelSurface? Surface { get; }

    internal int[] Indices { get; }

    internal Vector3[] Positions { get; }

    internal Vector3[] Normals { get; }

    /// <summary>They count only together with normals. In a mirror the third direction lies on the other side.</summary>
    internal Vector4[]? ReadTangents() =>
        _piece.GetVertexAccessor("NORMAL") is null ? null : Read("TANGENT", static a => a.AsVector4Array(), static v => v with { X = -v.X, W = -v.W });

    internal Color32[]? ReadColors() => Read("COLOR_0", static a => a.AsColorArray(), static c => (Color32)Color.FromVector4(c).ToSrgb());

    internal Vector2[]? ReadCoordinates(PictureCoordinates wanted)
    {
        Matrix3x2 transform = wanted.Transform * FromTheBottom;
        return Read($"TEXCOORD_{wanted.Set}", static a => a.AsVector2Array(), v => Vector2.Transform(v, transform));
    }

    /// <summary>The four heaviest bones of each vertex, the heaviest first.</summary>
    internal BoneWeight[]? ReadWeights(ModelSource source)
    {
        var sets = new List<(IReadOnlyList<Vector4> Bones, IReadOnlyList<Vector4> Weights)>();
        while (_piece.GetVertexAccessor($"JOINTS_{sets.Count}") is { } bones && _piece.GetVertexAccessor($"WEIGHTS_{sets.Count}") is { } weights)
            sets.Add((bones.AsVector4Array(), weights.AsVector4Array()));
        if (sets.Count == 0)
            return null;

        var all = new BoneInfluence[4 * sets.Count];
        return [.. _origins.Select(origin =>
        {
            for (int set = 0; set < sets.Count; set++)
            {
                (Vector4 bones, Vector4 weights) = (sets[set].Bones[origin], sets[set].Weights[origin]);
                for (int i = 0; i < 4; i++)
                    all[4 * set + i] = new BoneInfluence(weights[i] > 0 ? weights[i] : 0, (int)bones[i]);
            }
            Array.Sort(all, static (a, b) => b.Weight.CompareTo(a.Weight));
            if (all.Length > 4 && all[4].Weight > 0)
                source.LeaveOut("all but the four heaviest bones of a vertex");
            var kept = new Vector4(all[0].Weight, all[1].Weight, all[2].Weight, all[3].Weight);
            return new BoneWeight(all[0].Bone, all[1].Bone, all[2].Bone, all[3].Bone, kept.X > 0 ? kept / Vector4.Sum(kept) : Vector4.UnitX);
        })];
    }

    /// <summary>Numbers the vertices that the indices name from 0 on, in their order, and gives their old numbers.</summary>
    private static List<int> KeepUsedVertices(int[] indices)
    {
        List<int> used = [.. indices.Distinct()];
        used.Sort();
        if (used.Count > 0 && used[^1] >= used.Count)
        {
            foreach (ref int index in indices.AsSpan())
                index = used.BinarySearch(index);
        }
        return used;
    }

    private int[] ReadTriangles(ModelSource source, string description)
    {
        if (_piece.DrawPrimitiveType is not (PrimitiveType.TRIANGLES or PrimitiveType.TRIANGLE_STRIP or PrimitiveType.TRIANGLE_FAN))
        {
            source.LeaveOut("points and lines");
            return [];
        }
        if (_piece.GetVertexAccessor("POSITION") is not { } positions)
        {
            source.LeaveOut("pieces without positions");
            return [];
        }
        if (_piece.IndexAccessor is { IsSparse: true })
            throw new InvalidDataException($"the indices of {description} are sparse, which is not read.");
        long count = (_piece.IndexAccessor ?? positions).Count;
        source.Reserve(count * (_piece.DrawPrimitiveType == PrimitiveType.TRIANGLES ? 1 : 3) * BytesPerIndex, description);
        var indices = new List<int>();
        foreach ((int a, int b, int c) in _piece.GetTriangleIndices())
            indices.AddRange([a, c, b]);
        return [.. indices];
    }

    /// <summary>Gives each face its own normal. A vertex between faces that look different ways is repeated behind the others.</summary>
    private Vector3[] SplitAtEdges()
    {
        List<Vector3> normals = [.. new Vector3[Positions.Length]];
        var repeated = new Dictionary<(int Vertex, Vector3 Normal), int>();
        for (int first = 0; first < Indices.Length; first += 3)
        {
            Span<int> corners = Indices.AsSpan(first, 3);
            Vector3 across = Vector3.Cross(Positions[corners[1]] - Positions[corners[0]], Positions[corners[2]] - Positions[corners[0]]);
            Vector3 normal = Vector3.Normalize(across / Vector3.Sum(Vector3.Abs(across))); // tiny faces have normals too
            if (!float.IsFinite(normal.X))
                continue; // a face without area shows nothing
            foreach (ref int vertex in corners)
            {
                if (normals[vertex] == Vector3.Zero)
                    normals[vertex] = normal;
                if (Vector3.Dot(normals[vertex], normal) > SamePlane)
                    continue;
                if (repeated.TryAdd((vertex, normal), normals.Count))
                {
                    normals.Add(normal);
                    _origins.Add(_origins[vertex]);
                }
                vertex = repeated[(vertex, normal)];
            }
        }
        return [.. normals.Select(static normal => normal == Vector3.Zero ? Vector3.UnitY : normal)];
    }

    private Vector3[]? ReadVectors(string attribute) => Read(attribute, static a => a.AsVector3Array(), static v => v with { X = -v.X });

    /// <summary>Null when the piece lacks the attribute.</summary>
    private TResult[]? Read<T, TResult>(string attribute, Func<Accessor, IReadOnlyList<T>> open, Func<T, TResult> convert)
    {
        if (_piece.GetVertexAccessor(attribute) is not { } accessor)
            return null;
        IReadOnlyList<T> values = open(accessor);
        return [.. _origins.Select(origin => convert(values[origin]))];
    }
}
