/*
 * Buffers the vertex data of a canvas layer that its mesh takes beside positions, colours and
 * texture coordinates 0. Clear sets the wanted channels for a bake, SetCount and Write then follow
 * for each element as the vertex total grows, and WriteTo hands the lists to the mesh. The
 * optional lists are either as long as the second coordinates or empty, and an empty list means
 * that its channel is neither written nor uploaded.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>
/// What the vertices of a layer carry beyond position, colour and first texture coordinates. The second coordinates are
/// always there, since distance-field texts need them; the rest only where the canvas asks.
/// </summary>
internal sealed class CanvasChannels
{
    private readonly List<Vector4> _texCoords1 = [];
    private readonly List<Vector4> _texCoords2 = [];
    private readonly List<Vector4> _texCoords3 = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector4> _tangents = [];
    private CanvasShaderChannels _wanted;

    internal void Clear(CanvasShaderChannels wanted)
    {
        _wanted = wanted;
        SetCount(0);
    }

    internal void SetCount(int vertices)
    {
        // Growing keeps what earlier elements wrote, so a layer can be extended one element at a
        // time.
        CollectionsMarshal.SetCount(_texCoords1, vertices);
        CollectionsMarshal.SetCount(_texCoords2, Wants(CanvasShaderChannels.TexCoord2) ? vertices : 0);
        CollectionsMarshal.SetCount(_texCoords3, Wants(CanvasShaderChannels.TexCoord3) ? vertices : 0);
        CollectionsMarshal.SetCount(_normals, Wants(CanvasShaderChannels.Normal) ? vertices : 0);
        CollectionsMarshal.SetCount(_tangents, Wants(CanvasShaderChannels.Tangent) ? vertices : 0);
    }

    /// <param name="pose">From the element to the canvas.</param>
    internal void Write(ReadOnlySpan<UIVertex> vertices, int first, in Matrix4x4 pose)
    {
        Span<Vector4> texCoords1 = CollectionsMarshal.AsSpan(_texCoords1)[first..];
        for (int i = 0; i < vertices.Length; i++)
            texCoords1[i] = vertices[i].TexCoord1;
        // The complement asks for any channel but TexCoord1. When there is none, the second loop
        // would test four empty lists for each vertex.
        if (!Wants(~CanvasShaderChannels.TexCoord1))
            return;
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly UIVertex vertex = ref vertices[i];
            if (_texCoords2.Count > 0)
                _texCoords2[first + i] = vertex.TexCoord2;
            if (_texCoords3.Count > 0)
                _texCoords3[first + i] = vertex.TexCoord3;
            // TransformNormal leaves out the translation of the pose, since a direction has no
            // place.
            if (_normals.Count > 0)
                _normals[first + i] = Vector3.TransformNormal(vertex.Normal, pose);
            // Only X, Y and Z are a direction; W is a sign for the bitangent's side and passes
            // through unturned.
            if (_tangents.Count > 0)
                _tangents[first + i] = new Vector4(Vector3.TransformNormal(vertex.Tangent.AsVector3(), pose), vertex.Tangent.W);
        }
    }

    internal void WriteTo(Mesh mesh)
    {
        mesh.SetTexCoords(1, CollectionsMarshal.AsSpan(_texCoords1));
        if (_texCoords2.Count > 0)
            mesh.SetTexCoords(2, CollectionsMarshal.AsSpan(_texCoords2));
        if (_texCoords3.Count > 0)
            mesh.SetTexCoords(3, CollectionsMarshal.AsSpan(_texCoords3));
        if (_normals.Count > 0)
            mesh.SetNormals(CollectionsMarshal.AsSpan(_normals));
        if (_tangents.Count > 0)
            mesh.SetTangents(CollectionsMarshal.AsSpan(_tangents));
    }

    private bool Wants(CanvasShaderChannels channels) => (_wanted & channels) != 0;
}
