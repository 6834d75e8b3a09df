/*
 * Sends the script's mesh calls and checks how vertices, index runs and blend shapes are stored,
 * read back and refused. Every test starts with the square that the constructor builds from four
 * corners and two triangles. Set calls that fail leave the mesh as it was and are counted through
 * TakeErrors, so a group of bad calls is checked together at its end.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;
using Mesh = Game.Calls.Mesh;

namespace Tests.RenderBindings;

public sealed class MeshCallTests : ScriptTest
{
    /// <summary>
    /// A unit square in the XY plane. With the constructor's triangles it runs clockwise when seen
    /// from negative Z, which is why its normals point there.
    /// </summary>
    private static readonly Vector3[] Corners = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)];
    private readonly Mesh _mesh;

    public MeshCallTests()
    {
        this.NewMesh(out _mesh);
        _mesh.SetVertices(Corners);
        _mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
    }

    /// <summary>
    /// Starts a call on the test's mesh: its id comes first, and further arguments are added behind
    /// it.
    /// </summary>
    private Call To(MethodSigCS id) => Call.To(id).With(_mesh.Id);

    [Fact]
    public void Attributes_are_set_whole_or_from_a_part_of_the_memory()
    {
        _mesh.SetTexCoords(0, [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        _mesh.RecalculateNormals();
        // Tangents need the texture coordinates and normals set above. U grows along X, so the
        // tangent is X. Normal cross tangent gives negative Y while V grows along positive Y,
        // hence the -1 in w.
        To(MethodSigCS.Asset_Mesh_RecalculateTangents).Send();
        Assert.All(_mesh.GetNormals(), static n => Assert.Equal(-Vector3.UnitZ, n)); // clockwise from the front
        Assert.All(To(MethodSigCS.Asset_Mesh_GetTangents).Send().ReadArray<Vector4>()!, static t => Assert.Equal(new Vector4(1, 0, 0, -1), t));

        // An unused element at both ends makes a wrong start or count visible: start 1 and count 4
        // must pick exactly the four corners in the middle.
        Vector3[] moved = [default, .. Corners.Select(static c => c + Vector3.UnitX), default];
        To(MethodSigCS.Asset_Mesh_SetVertices_1).WithBlock<Vector3>(moved).With(1).With(4).Send();
        Assert.Equal(moved[1..5], _mesh.GetVertices());
        // Channel 1 with 3 numbers per vertex. Start and count are in vertices, so 1 and 4 skip 3
        // floats and take 12, the values 3 to 14 of the 18.
        To(MethodSigCS.Asset_Mesh_SetUVs_1).With(1).With(3).WithBlock<float>([.. Enumerable.Range(0, 18).Select(static i => (float)i)]).With(1).With(4).Send();
        MessageReader uvs = To(MethodSigCS.Asset_Mesh_GetUVs).With(1).Send();
        Assert.Equal(3, uvs.Read<int>());
        Assert.Equal(Enumerable.Range(3, 12).Select(static i => (float)i), uvs.ReadArray<float>()!);

        Assert.Equal(
            [VertexAttribute.Position, VertexAttribute.Normal, VertexAttribute.Tangent, VertexAttribute.TexCoord0, VertexAttribute.TexCoord1],
            To(MethodSigCS.Asset_Mesh_GetVertexAttributes).Send().ReadArray<VertexAttributeDescriptor>()!.Select(static a => a.Attribute));
        Assert.Equal(3, To(MethodSigCS.Asset_Mesh_GetVertexAttributeDimension).With(VertexAttribute.TexCoord1).Send().Read<int>());
        Assert.False(To(MethodSigCS.Asset_Mesh_HasVertexAttribute).With(VertexAttribute.Color).Send().Read<bool>());

        To(MethodSigCS.Asset_Mesh_SetVertices_1).WithBlock<Vector3>(moved).With(4).With(4).Send(); // beyond the memory
        // Five numbers per vertex, and below it channel 4, are refused as well, which makes three
        // errors with the call above.
        To(MethodSigCS.Asset_Mesh_SetUVs).With(0).With(5).WithBlock<float>([]).Send();
        To(MethodSigCS.Asset_Mesh_SetUVs).With(4).With(2).WithBlock<float>([]).Send();
        Assert.Equal(3, TakeErrors().Length);
    }

    [Fact]
    public void Parts_are_runs_of_the_indices()
    {
        // The new part goes behind the six indices of part 0, so it starts at 6. The base vertex
        // is stored apart and added on reading when asked for: 0, 1, 2 come back as 1, 2, 3.
        _mesh.SetTriangles([0, 1, 2], part: 1, baseVertex: 1);
        Assert.Equal(2, _mesh.PartCount);
        Assert.Equal([1, 2, 3], To(MethodSigCS.Asset_Mesh_GetTriangles_1).With(1).With(true).Send().ReadArray<int>()!);
        Assert.Equal((6, 3, 1), (
            To(MethodSigCS.Asset_Mesh_GetIndexStart).With(1).Send().Read<int>(),
            To(MethodSigCS.Asset_Mesh_GetIndexCount).With(1).Send().Read<int>(),
            To(MethodSigCS.Asset_Mesh_GetBaseVertex).With(1).Send().Read<int>()));

        // Box, topology, first index, indices, base vertex, first vertex, vertices. The system works out the box and the last two.
        void Set(int part, int start, int count, int baseVertex) => To(MethodSigCS.Asset_Mesh_SetSubMesh).With(part)
            .With(default(Bounds)).With(MeshTopology.Lines).With(start).With(count).With(baseVertex).With(0).With(0).Send();
        // The run covers the indices 1 and 2 of the buffer, which hold 1 and 2. With base vertex 1
        // they mean the corners (1, 1, 0) and (1, 0, 0), so the box has no width, the first vertex
        // is 2 and the vertex count 2.
        Set(0, 1, 2, 1);
        MessageReader answer = To(MethodSigCS.Asset_Mesh_GetSubMesh).With(0).Send();
        Assert.Equal(new Bounds(new(1, 0.5f, 0), new(0, 0.5f, 0)), answer.Read<Bounds>());
        Assert.Equal((MeshTopology.Lines, 1, 2, 1, 2, 2), (
            answer.Read<MeshTopology>(), answer.Read<int>(), answer.Read<int>(), answer.Read<int>(), answer.Read<int>(), answer.Read<int>()));

        // The buffer holds 6 + 3 = 9 indices, so a run from 8 to 10 does not fit. Further down,
        // part 2 does not exist, as the mesh has two parts. After all four errors part 0 still
        // starts at 1.
        Set(0, 8, 2, 0);
        Set(0, -1, 1, 0);
        Set(0, 4, 2, 1); // the last index would be vertex 4
        Set(2, 0, 3, 0);
        Assert.Equal(4, TakeErrors().Length);
        Assert.Equal(1, To(MethodSigCS.Asset_Mesh_GetIndexStart).With(0).Send().Read<int>());

        // What two parts share stays with the other one when the first gets its own.
        Set(0, 0, 6, 0);
        // Part 1 now lies inside part 0, on the indices 1 to 4. Giving part 0 a shorter list must
        // not overwrite or move what part 1 reads.
        Set(1, 1, 4, 0);
        int[] shared = To(MethodSigCS.Asset_Mesh_GetTriangles).With(1).Send().ReadArray<int>()!;
        _mesh.SetTriangles([3, 2, 1], part: 0);
        Assert.Equal(shared, To(MethodSigCS.Asset_Mesh_GetTriangles).With(1).Send().ReadArray<int>()!);
        Assert.Equal([3, 2, 1], To(MethodSigCS.Asset_Mesh_GetTriangles).With(0).Send().ReadArray<int>()!);
    }

    [Fact]
    public void Shapes_grow_by_frames()
    {
        void Add(string name, float weight, int count) => To(MethodSigCS.Asset_Mesh_AddBlendShapeFrame).With(name).With(weight)
            .WithBlock<Vector3>(new Vector3[count]).WithBlock<Vector3>([]).WithBlock<Vector3>([]).Send();
        // A second frame under the same name extends the shape. The later "smile" is refused, as
        // it still has two frames, and "blink" because it has 3 offsets for 4 vertices.
        Add("smile", 50, 4);
        Add("smile", 100, 4);
        Add("frown", 100, 4);
        Add("smile", 100, 4);
        Add("blink", 100, 3);
        Assert.Equal(2, TakeErrors().Length);
        Assert.Equal((2, 1, -1), (
            To(MethodSigCS.Asset_Mesh_getBlendShapeCount).Send().Read<int>(),
            To(MethodSigCS.Asset_Mesh_GetBlendShapeIndex).With("frown").Send().Read<int>(),
            To(MethodSigCS.Asset_Mesh_GetBlendShapeIndex).With("blink").Send().Read<int>()));
        Assert.Equal(2, To(MethodSigCS.Asset_Mesh_GetBlendShapeFrameCount).With(0).Send().Read<int>());
        Assert.Equal(50, To(MethodSigCS.Asset_Mesh_GetBlendShapeFrameWeight).With(0).With(0).Send().Read<float>());
    }

    [Fact]
    public void A_mesh_that_was_handed_over_is_not_changed_any_more()
    {
        // The argument true gives up the readable copy. Later changes then fail with an error, but
        // the vertex count can still be asked for.
        To(MethodSigCS.Asset_Mesh_UploadMeshData).With(true).Send();
        Assert.False(To(MethodSigCS.Asset_Mesh_getIsReadable).Send().Read<bool>());
        _mesh.SetVertices(Corners);
        Assert.Contains("not in memory any more", Assert.Single(TakeErrors()));
        Assert.Equal(4, _mesh.VertexCount);
    }
}
