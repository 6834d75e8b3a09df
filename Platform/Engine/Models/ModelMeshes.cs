using System.Numerics;
using System.Text.RegularExpressions;
using Engine.Rendering;
using SharpGLTF.Schema2;
using ModelMesh = SharpGLTF.Schema2.Mesh;

namespace Engine;

/// <summary>The meshes of a glTF model, as parts named <c>mesh/NAME</c>. Each piece is a sub-mesh.</summary>
internal sealed partial class ModelMeshes
{
    private const int CoordinateSets = 4;
    private static readonly Matrix4x4 Mirror = Matrix4x4.CreateScale(-1, 1, 1);

    /// <summary>No bone has this number, so the vertex stays with its object.</summary>
    private static readonly BoneWeight Unmoved = new(-1, 0, 0, 0, Vector4.UnitX);

    private readonly ModelSource _source;
    private readonly List<Mesh> _meshes = [];
    private readonly Dictionary<(ModelMesh, Skin), Mesh> _skinned = [];

    internal ModelMeshes(ModelSource source, ModelTree tree, ModelMaterials materials)
    {
        _source = source;
        foreach ((ModelMesh from, string name) in source.Model.LogicalMeshes.Zip(ModelSource.PartNames(source.Model.LogicalMeshes)))
        {
            var mesh = new Mesh { Name = from.Name ?? name };
            source.File.AddPart("mesh/" + name, mesh);
            Fill(mesh, [.. from.Primitives.Select(piece => new ModelPiece(source, piece, materials.SurfaceOf(piece), name))]);
            NoteWhatIsNotRead(from);
            _meshes.Add(mesh);
        }
        foreach (Node node in tree.Nodes)
        {
            if (node is { Mesh: { } mesh, Skin: { } skin } && !_skinned.ContainsKey((mesh, skin)))
                _skinned.Add((mesh, skin), WithBindPoses(_meshes[mesh.LogicalIndex], skin));
        }
    }

    /// <summary>For a node of the tree that has a mesh.</summary>
    internal Mesh MeshOf(Node node) => node.Skin is { } skin ? _skinned[(node.Mesh, skin)] : _meshes[node.Mesh.LogicalIndex];

    [GeneratedRegex(@"^(POSITION|NORMAL|TANGENT|COLOR_0|TEXCOORD_[0-3]|(JOINTS|WEIGHTS)_\d+)$")]
    private static partial Regex ReadAttribute { get; }

    /// <summary>An attribute of all pieces, one after the other. Nothing when none of them has it.</summary>
    private static T[] Join<T>(ModelPiece[] pieces, Func<ModelPiece, T[]?> read, T whereMissing)
    {
        T[]?[] values = [.. pieces.Select(read)];
        return Array.TrueForAll(values, static v => v is null) ? []
            : [.. pieces.Zip(values).SelectMany(each => each.Second ?? Enumerable.Repeat(whereMissing, each.First.Positions.Length))];
    }

    /// <summary>Those that the file does not give follow the coordinates of the pictures.</summary>
    private static void SetTangents(Mesh mesh, ModelPiece[] pieces)
    {
        Vector4[] tangents = Join(pieces, static piece => piece.ReadTangents(), default);
        bool areWanted = tangents.Length > 0 ? tangents.Contains(default) : Array.Exists(pieces, static piece => piece.Surface is { NeedsTangents: true });
        if (areWanted && mesh.GetTexCoordDimension(0) > 0)
        {
            mesh.RecalculateTangents();
            tangents = [.. mesh.Tangents.ToArray().Select((found, i) => i < tangents.Length && tangents[i] != default ? tangents[i] : found)];
        }
        mesh.SetTangents(tangents);
    }

    private void Fill(Mesh mesh, ModelPiece[] pieces)
    {
        mesh.SetVertices(Join(pieces, static piece => piece.Positions, default));
        mesh.SetNormals(Join(pieces, static piece => piece.Normals, default));
        mesh.SetColors(Join(pieces, ReadColors, new Color32(255, 255, 255)));
        mesh.SetBoneWeights(Join(pieces, piece => piece.ReadWeights(_source), Unmoved));
        for (int channel = 0; channel < CoordinateSets; channel++)
            mesh.SetTexCoords(channel, Join(pieces, piece => ReadCoordinates(piece, channel), default));

        // All indices at once: each setting measures the whole mesh.
        var parts = new SubMeshDescriptor[pieces.Length];
        for (int i = 0, firstIndex = 0, firstVertex = 0; i < pieces.Length; i++)
        {
            parts[i] = new SubMeshDescriptor(firstIndex, pieces[i].Indices.Length, MeshTopology.Triangles) { BaseVertex = firstVertex };
            firstIndex += pieces[i].Indices.Length;
            firstVertex += pieces[i].Positions.Length;
        }
        mesh.SetIndices([.. pieces.SelectMany(static piece => piece.Indices)]);
        mesh.SetSubMeshes(parts);
        SetTangents(mesh, pieces);
    }

    private Color32[]? ReadColors(ModelPiece piece)
    {
        Color32[]? colors = piece.ReadColors();
        if (colors is not null && piece.Surface is { } surface)
        {
            surface.HasVertexColors = true;
            if (surface.CutsOut && Array.Exists(colors, static color => color.A < 255))
                _source.LeaveOut("the alpha of vertices in cut-out materials");
        }
        return colors;
    }

    /// <summary>Shaders lay pictures by channel 0, so that gets the coordinates which the piece's material asks for.</summary>
    private Vector2[]? ReadCoordinates(ModelPiece piece, int channel)
    {
        if (channel > 0 || piece.Surface?.Coordinates is not { } wanted)
            return piece.ReadCoordinates(new PictureCoordinates(channel, Matrix3x2.Identity));
        if (piece.ReadCoordinates(wanted) is { } found)
            return found;
        if (piece.Positions.Length > 0)
            _source.LeaveOut("the pictures of pieces without coordinates for them");
        return new Vector2[piece.Positions.Length];
    }

    private void NoteWhatIsNotRead(ModelMesh mesh)
    {
        foreach (MeshPrimitive piece in mesh.Primitives)
        {
            if (piece.MorphTargetsCount > 0)
                _source.LeaveOut("morph targets");
            foreach (string attribute in piece.VertexAccessors.Keys.Where(static name => !ReadAttribute.IsMatch(name)))
                _source.LeaveOut("the attribute " + attribute);
        }
    }

    /// <summary>Bind poses belong to a mesh here, so one that has those of another skin already is copied.</summary>
    private Mesh WithBindPoses(Mesh mesh, Skin skin)
    {
        // A skin that gives no matrices means the identity for each bone.
        IEnumerable<Matrix4x4> given = skin.InverseBindMatrices.Concat(Enumerable.Repeat(Matrix4x4.Identity, skin.JointsCount));
        Matrix4x4[] poses = [.. given.Take(skin.JointsCount).Select(static pose => Mirror * pose * Mirror)];
        if (!mesh.BindPoses.IsEmpty && !mesh.BindPoses.SequenceEqual(poses))
        {
            _source.Reserve(3 * mesh.RuntimeMemorySize, $"the skins of the mesh '{mesh.Name}'");
            Mesh copy = _source.File.Own(new Mesh { Name = mesh.Name });
            copy.CopyFrom(mesh);
            mesh = copy;
        }
        mesh.SetBindPoses(poses);
        return mesh;
    }
}
