using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>What a mesh's vertices consist of.</summary>
public sealed partial class Mesh
{
    /// <summary>Only stored: indices always take 32 bits here.</summary>
    public IndexFormat IndexFormat { get; set; }

    /// <summary>Tells the device that the content changes often.</summary>
    public bool IsDynamic { get; set; }

    /// <summary>The attributes that the mesh has, in the order of their numbers.</summary>
    public VertexAttributeDescriptor[] GetVertexAttributes()
    {
        var attributes = new List<VertexAttributeDescriptor>();
        foreach (VertexStream? stream in _streams)
        {
            if (stream is { ByteSize: > 0 })
                attributes.Add(new VertexAttributeDescriptor(stream.Attribute, stream.Format, stream.Dimension, attributes.Count));
        }
        return [.. attributes];
    }

    public bool HasVertexAttribute(VertexAttribute attribute) =>
        (uint)attribute < AttributeCount && _streams[(int)attribute] is { ByteSize: > 0 };

    /// <summary>Two to four numbers for each vertex, one vertex after the other.</summary>
    public void SetTexCoords(int channel, ReadOnlySpan<float> values, int dimension)
    {
        if (dimension is < 2 or > 4)
            throw new ArgumentOutOfRangeException(nameof(dimension), dimension, "A texture channel has two to four numbers for each vertex.");
        Write(TexCoord(channel), values, VertexAttributeFormat.Float32, dimension);
    }

    /// <summary>How many numbers a channel has for each vertex; 0 without it.</summary>
    public int GetTexCoordDimension(int channel) => _streams[(int)TexCoord(channel)] is { ByteSize: > 0 } stream ? stream.Dimension : 0;

    /// <summary>The directions in which the textures of channel 0 lie on the surface, smooth like the normals.</summary>
    public void RecalculateTangents()
    {
        ReadOnlySpan<Vector3> positions = Vertices;
        ReadOnlySpan<Vector3> normals = Normals;
        ReadOnlySpan<float> texCoords = GetTexCoords<float>(0);
        if (normals.IsEmpty || texCoords.IsEmpty)
            throw new InvalidOperationException($"The mesh '{Name}' needs normals and texture coordinates to get tangents.");

        int dimension = GetTexCoordDimension(0);
        var alongX = new Vector3[positions.Length];
        var alongY = new Vector3[positions.Length];
        foreach (SubMeshDescriptor part in _subMeshes)
        {
            if (part.Topology != MeshTopology.Triangles)
                continue;
            for (int i = part.IndexStart; i < part.IndexStart + part.IndexCount; i += 3)
            {
                int a = _indices[i] + part.BaseVertex;
                int b = _indices[i + 1] + part.BaseVertex;
                int c = _indices[i + 2] + part.BaseVertex;
                Vector2 origin = TexCoordAt(texCoords, a);
                Vector2 first = TexCoordAt(texCoords, b) - origin;
                Vector2 second = TexCoordAt(texCoords, c) - origin;
                float area = first.X * second.Y - second.X * first.Y;
                if (area == 0)
                    continue; // the triangle shows one line of the texture at most
                Vector3 x = ((positions[b] - positions[a]) * second.Y - (positions[c] - positions[a]) * first.Y) / area;
                Vector3 y = ((positions[c] - positions[a]) * first.X - (positions[b] - positions[a]) * second.X) / area;
                foreach (int vertex in (ReadOnlySpan<int>)[a, b, c])
                {
                    alongX[vertex] += x;
                    alongY[vertex] += y;
                }
            }
        }

        var tangents = new Vector4[positions.Length];
        for (int i = 0; i < tangents.Length; i++)
        {
            Vector3 tangent = alongX[i] - normals[i] * Vector3.Dot(normals[i], alongX[i]);
            tangent = tangent.LengthSquared() > 0 ? Vector3.Normalize(tangent) : Perpendicular(normals[i]);
            float side = Vector3.Dot(Vector3.Cross(normals[i], tangent), alongY[i]) < 0 ? -1 : 1;
            tangents[i] = new Vector4(tangent, side);
        }
        SetTangents(tangents);

        Vector2 TexCoordAt(ReadOnlySpan<float> values, int vertex) => new(values[vertex * dimension], values[vertex * dimension + 1]);
    }

    private static Vector3 Perpendicular(Vector3 normal) =>
        Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
}
