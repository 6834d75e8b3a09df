/*
 * Registers the handlers through which scripts read and change meshes, keyed by MethodSigCS id.
 * Add is the entry point and leaves groups of ids to the private Add methods; a mesh is touched
 * only once a handler runs. Calls with at most one plain argument go through the ObjectCalls
 * helpers, while those with blocks, several arguments or several answers talk to EngineCalls
 * directly. A handler takes its arguments off the call one after another, the mesh first, so the
 * order of the reads is the format that the script has to send. The class keeps no state of its
 * own.
 */
using System.Numerics;
using Engine.Rendering;
using Tulk;
using static Engine.ObjectCalls<Engine.Mesh>;

namespace Engine;

/// <summary>
/// The content of meshes. Arrays come from the script's memory; those that do not fit the mesh are refused and leave it as
/// it was.
/// </summary>
internal static class MeshCalls
{
    /// <summary>
    /// Gives a span, which AddAttribute passes straight to the answer without making an array here.
    /// </summary>
    private delegate ReadOnlySpan<T> Getter<T>(Mesh mesh);

    /// <summary>
    /// Takes a span, so that one delegate serves both a whole block and a slice of it.
    /// </summary>
    private delegate void Setter<T>(Mesh mesh, ReadOnlySpan<T> values);

    /// <summary>A part of a mesh as it travels.</summary>
    private record struct Part(Bounds Bounds, MeshTopology Topology, int IndexStart, int IndexCount, int BaseVertex, int FirstVertex, int VertexCount)
    {
        /// <summary>
        /// Copies the descriptor's seven values by position, so a new or moved field of Part has to
        /// be moved here as well. The order of the fields is also the order in which they travel.
        /// </summary>
        public static Part From(SubMeshDescriptor part) =>
            new(part.Bounds, part.Topology, part.IndexStart, part.IndexCount, part.BaseVertex, part.FirstVertex, part.VertexCount);

        /// <summary>
        /// Carries over only the index range, the topology and the base vertex. Bounds, FirstVertex
        /// and VertexCount are read from the script as part of the struct but go no further: a part
        /// with IndexStart 6, IndexCount 3, BaseVertex 100 and VertexCount 50 becomes a descriptor
        /// of 6, 3 and 100.
        /// </summary>
        public readonly SubMeshDescriptor ToDescriptor() => new(IndexStart, IndexCount, Topology) { BaseVertex = BaseVertex };
    }

    /// <summary>
    /// Packs the number and the part into one value, since Set reads a single argument. The number
    /// comes first in memory.
    /// </summary>
    private record struct NumberedPart(int Index, Part Part);

    /// <summary>
    /// Two numbers read as one argument, as Ask takes just one. Frame counts within the shape, not
    /// across the mesh.
    /// </summary>
    private record struct ShapeFrame(int Shape, int Frame);

    internal static void Add()
    {
        Get(MethodSigCS.Asset_Mesh_getIndexFormat, static m => m.IndexFormat);
        Set<IndexFormat>(MethodSigCS.Asset_Mesh_setIndexFormat, static (m, format) => m.IndexFormat = format);
        Get(MethodSigCS.Asset_Mesh_getIsReadable, static m => m.IsReadable);
        Get(MethodSigCS.Asset_Mesh_getBounds, static m => m.Bounds);
        Set<Bounds>(MethodSigCS.Asset_Mesh_setBounds, static (m, bounds) => m.Bounds = bounds);
        AddVertices();
        AddLayout();
        AddTriangles();
        AddBones();
        AddBlendShapes();

        Act(MethodSigCS.Asset_Mesh_Clear, static m => m.Clear());
        // Only switches the flag on; no call registered here switches it off again.
        Act(MethodSigCS.Asset_Mesh_MarkDynamic, static m => m.IsDynamic = true);
        Act(MethodSigCS.Asset_Mesh_RecalculateBounds, static m => m.RecalculateBounds());
        Act(MethodSigCS.Asset_Mesh_RecalculateNormals, static m => m.RecalculateNormals());
        Act(MethodSigCS.Asset_Mesh_RecalculateTangents, static m => m.RecalculateTangents());
        // Goes through Set because the call has one plain argument, though it starts an action and
        // assigns nothing.
        Set<bool>(MethodSigCS.Asset_Mesh_UploadMeshData, static (m, dropCopy) => m.UploadMeshData(dropCopy));
    }

    private static void AddVertices()
    {
        Get(MethodSigCS.Asset_Mesh_getVertexCount, static m => m.VertexCount);
        // The setter's parameter types are written out so that the compiler can infer T from them;
        // the getter alone, with its untyped parameter, would not settle it.
        AddAttribute(MethodSigCS.Asset_Mesh_GetVertices, MethodSigCS.Asset_Mesh_SetVertices, MethodSigCS.Asset_Mesh_SetVertices_1,
            static m => m.Vertices, static (Mesh m, ReadOnlySpan<Vector3> values) => m.SetVertices(values));
        AddAttribute(MethodSigCS.Asset_Mesh_GetNormals, MethodSigCS.Asset_Mesh_SetNormals, MethodSigCS.Asset_Mesh_SetNormals_1,
            static m => m.Normals, static (Mesh m, ReadOnlySpan<Vector3> values) => m.SetNormals(values));
        AddAttribute(MethodSigCS.Asset_Mesh_GetTangents, MethodSigCS.Asset_Mesh_SetTangents, MethodSigCS.Asset_Mesh_SetTangents_1,
            static m => m.Tangents, static (Mesh m, ReadOnlySpan<Vector4> values) => m.SetTangents(values));
        AddAttribute(MethodSigCS.Asset_Mesh_GetColors, MethodSigCS.Asset_Mesh_SetColors, MethodSigCS.Asset_Mesh_SetColors_1,
            static m => m.Colors, static (Mesh m, ReadOnlySpan<Color32> values) => m.SetColors(values));

        // Texture coordinates do not go through AddAttribute, because they need a channel and have
        // a varying number of floats per vertex.
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetUVs, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            int channel = call.Read<int>();
            ReadOnlySpan<float> values = mesh.GetTexCoords<float>(channel);
            // The dimension is answered ahead of the floats, which come as one flat run: with
            // dimension 2, six floats are the coordinates of three vertices.
            call.Answer(mesh.GetTexCoordDimension(channel));
            call.Answer(values);
        });
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetUVs, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            // Declarators run from left to right, so the channel is read before the dimension, and
            // both before the block.
            int channel = call.Read<int>(), dimension = call.Read<int>();
            mesh.SetTexCoords(channel, call.ReadBlock<float>(), dimension);
        });
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetUVs_1, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            int channel = call.Read<int>(), dimension = call.Read<int>();
            Span<float> values = call.ReadBlock<float>();
            int start = call.Read<int>(), count = call.Read<int>();
            // Start and count are in vertices but the block is in floats, hence the factor:
            // dimension 2, start 3 and count 4 select floats 6 to 13. The casts to long come
            // before the multiplication, since a start of 1,500,000,000 times 2 would overflow an
            // int and could pass the range check as a wrong number.
            mesh.SetTexCoords(channel, RangeChecks.Run(values, (long)start * dimension, (long)count * dimension), dimension);
        });
    }

    /// <summary>The script sets all values of a block, or a run of them.</summary>
    private static void AddAttribute<T>(MethodSigCS getId, MethodSigCS setId, MethodSigCS setRunId, Getter<T> get, Setter<T> set) where T : unmanaged
    {
        EngineCalls.Add(getId, (ref call) => call.Answer(get(call.ReadObject<Mesh>())));
        EngineCalls.Add(setId, (ref call) =>
        {
            // Read into a local first, because the mesh precedes the block in the call.
            var mesh = call.ReadObject<Mesh>();
            set(mesh, call.ReadBlock<T>());
        });
        EngineCalls.Add(setRunId, (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            // The whole block travels even when only a run of it is wanted; start and count follow
            // it and are in elements of T, so no factor is needed here.
            Span<T> values = call.ReadBlock<T>();
            int start = call.Read<int>();
            set(mesh, RangeChecks.Run(values, start, call.Read<int>()));
        });
    }

    private static void AddLayout()
    {
        Get(MethodSigCS.Asset_Mesh_getVertexAttributeCount, static m => m.GetVertexAttributes().Length);
        // The index is a position in the mesh's attribute list, not a VertexAttribute value as in
        // the calls further down.
        Ask(MethodSigCS.Asset_Mesh_GetVertexAttribute, static (Mesh m, int index) =>
            RangeChecks.Item(m.GetVertexAttributes(), index, "vertex attributes"));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetVertexAttributes, static (ref call) =>
            call.Answer<VertexAttributeDescriptor>(call.ReadObject<Mesh>().GetVertexAttributes()));
        Ask(MethodSigCS.Asset_Mesh_HasVertexAttribute, static (Mesh m, VertexAttribute attribute) => m.HasVertexAttribute(attribute));
        // This call and the next two go through Find, which throws when the attribute is absent.
        // HasVertexAttribute is the question that a script can ask without that risk.
        Ask(MethodSigCS.Asset_Mesh_GetVertexAttributeDimension, static (Mesh m, VertexAttribute attribute) => Find(m, attribute).Dimension);
        Ask(MethodSigCS.Asset_Mesh_GetVertexAttributeFormat, static (Mesh m, VertexAttribute attribute) => Find(m, attribute).Format);
        Ask(MethodSigCS.Asset_Mesh_GetVertexAttributeStream, static (Mesh m, VertexAttribute attribute) => Find(m, attribute).Stream);
    }

    private static VertexAttributeDescriptor Find(Mesh mesh, VertexAttribute attribute)
    {
        // Looks for the index rather than the element, because a descriptor is a struct and a
        // missing one would come back as a default value that looks like a real entry. A missing
        // attribute gives -1 and ends in the exception.
        int index = Array.FindIndex(mesh.GetVertexAttributes(), a => a.Attribute == attribute);
        return index >= 0 ? mesh.GetVertexAttributes()[index] : throw new ArgumentException($"The mesh '{mesh.Name}' has no {attribute}.");
    }

    private static void AddTriangles()
    {
        Get(MethodSigCS.Asset_Mesh_getSubMeshCount, static m => m.SubMeshCount);
        Set<int>(MethodSigCS.Asset_Mesh_setSubMeshCount, static (m, count) => m.SubMeshCount = count);
        // Answers the indices as the mesh gives them, without the base vertex; the next call can
        // add it.
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetTriangles, static (ref call) => call.Answer(call.ReadObject<Mesh>().GetIndices(call.Read<int>())));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetTriangles_1, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            int part = call.Read<int>();
            // A copy, because the loop below writes into it and must not change the indices of the
            // mesh.
            int[] indices = mesh.GetIndices(part).ToArray();
            // The flag decides whether the base vertex is applied. With base vertex 100, indices
            // 0, 1, 2 are answered as 100, 101, 102 if it is true, and unchanged if it is false,
            // as 0 is added.
            int baseVertex = call.Read<bool>() ? mesh.GetSubMesh(part).BaseVertex : 0;
            foreach (ref int index in indices.AsSpan())
                index += baseVertex;
            call.Answer<int>(indices);
        });
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetTriangles, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            Span<int> indices = call.ReadBlock<int>();
            int part = call.Read<int>();
            // The topology is fixed to triangles. The last number is read within the argument
            // list, after the block and the part, which keeps the order of the call.
            mesh.SetIndices(indices, part, MeshTopology.Triangles, call.Read<int>());
        });

        Ask(MethodSigCS.Asset_Mesh_GetIndexStart, static (Mesh m, int part) => m.GetSubMesh(part).IndexStart);
        Ask(MethodSigCS.Asset_Mesh_GetIndexCount, static (Mesh m, int part) => m.GetSubMesh(part).IndexCount);
        Ask(MethodSigCS.Asset_Mesh_GetBaseVertex, static (Mesh m, int part) => m.GetSubMesh(part).BaseVertex);
        Ask(MethodSigCS.Asset_Mesh_GetTopology, static (Mesh m, int part) => m.GetSubMesh(part).Topology);
        Ask(MethodSigCS.Asset_Mesh_GetSubMesh, static (Mesh m, int part) => Part.From(m.GetSubMesh(part)));
        Set<NumberedPart>(MethodSigCS.Asset_Mesh_SetSubMesh, static (m, part) => m.SetSubMesh(part.Index, part.Part.ToDescriptor()));
        // C# evaluates arguments from left to right, so the mesh is read before the block.
        // Swapping the parameters of SetParts would swap the reads too.
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetSubMeshes, static (ref call) => SetParts(call.ReadObject<Mesh>(), call.ReadBlock<Part>()));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetSubMeshes_1, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            Span<Part> parts = call.ReadBlock<Part>();
            int start = call.Read<int>();
            // Start and count pick parts from the block, not places in the mesh: of five parts,
            // start 2 and count 3 hand over parts 2 to 4, which become descriptors 0 to 2.
            SetParts(mesh, RangeChecks.Run(parts, start, call.Read<int>()));
        });
    }

    /// <summary>
    /// Converts the whole list before the mesh sees any of it, then hands it over in a single call.
    /// An empty span passes on an empty list.
    /// </summary>
    private static void SetParts(Mesh mesh, ReadOnlySpan<Part> parts)
    {
        var descriptors = new SubMeshDescriptor[parts.Length];
        for (int i = 0; i < descriptors.Length; i++)
            descriptors[i] = parts[i].ToDescriptor();
        mesh.SetSubMeshes(descriptors);
    }

    private static void AddBones()
    {
        Get(MethodSigCS.Asset_Mesh_getBindposeCount, static m => m.BindPoses.Length);
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetBindposes, static (ref call) => call.Answer(call.ReadObject<Mesh>().BindPoses));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetBindposes, static (ref call) => call.ReadObject<Mesh>().SetBindPoses(call.ReadBlock<Matrix4x4>()));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetBoneWeights, static (ref call) => call.Answer(call.ReadObject<Mesh>().BoneWeights));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetBoneWeights, static (ref call) => call.ReadObject<Mesh>().SetBoneWeights(call.ReadBlock<BoneWeight>()));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_SetBoneWeights_1, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            Span<byte> bonesPerVertex = call.ReadBlock<byte>();
            // The two blocks belong together: the bytes say how many influences each vertex has,
            // and the influences lie one after another. Counts of 2 and 1 go with three
            // influences.
            mesh.SetBoneInfluences(bonesPerVertex, call.ReadBlock<BoneInfluence>());
        });
        // GetBoneInfluences yields both the influences and the counts. This call drops the counts
        // and the next one drops the influences, so a script needs both to tell which influence
        // belongs to which vertex.
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetAllBoneWeights, static (ref call) => call.Answer<BoneInfluence>(call.ReadObject<Mesh>().GetBoneInfluences(out _)));
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetBonesPerVertex, static (ref call) =>
        {
            call.ReadObject<Mesh>().GetBoneInfluences(out byte[] bonesPerVertex);
            call.Answer<byte>(bonesPerVertex);
        });
    }

    /// <summary>
    /// The lookup by number that the blend shape calls share, so that the index is checked in one
    /// place.
    /// </summary>
    private static BlendShape ShapeOf(Mesh mesh, int shape) => RangeChecks.Item(mesh.BlendShapes, shape, "blend shapes");

    /// <summary>
    /// Finds the shape first, since the frame number is checked against that shape's own list.
    /// </summary>
    private static BlendShapeFrame FrameOf(Mesh mesh, ShapeFrame place) =>
        RangeChecks.Item(ShapeOf(mesh, place.Shape).Frames, place.Frame, "frames");

    private static void AddBlendShapes()
    {
        Get(MethodSigCS.Asset_Mesh_getBlendShapeCount, static m => m.BlendShapes.Count);
        Act(MethodSigCS.Asset_Mesh_ClearBlendShapes, static m => m.BlendShapes.Clear());
        GetText(MethodSigCS.Asset_Mesh_GetBlendShapeName, static (m, shape) => ShapeOf(m, shape).Name);
        AskByName(MethodSigCS.Asset_Mesh_GetBlendShapeIndex, static (m, name) => m.BlendShapeIndex(name));
        Ask(MethodSigCS.Asset_Mesh_GetBlendShapeFrameCount, static (Mesh m, int shape) => ShapeOf(m, shape).Frames.Count);
        Ask(MethodSigCS.Asset_Mesh_GetBlendShapeFrameWeight, static (Mesh m, ShapeFrame frame) => FrameOf(m, frame).Weight);
        EngineCalls.Add(MethodSigCS.Asset_Mesh_GetBlendShapeFrameVertices, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            BlendShapeFrame frame = FrameOf(mesh, call.Read<ShapeFrame>());
            // Three separate blocks in a fixed order, the same in which AddBlendShapeFrame reads
            // them.
            call.Answer<Vector3>(frame.DeltaVertices);
            call.Answer<Vector3>(frame.DeltaNormals);
            call.Answer<Vector3>(frame.DeltaTangents);
        });
        EngineCalls.Add(MethodSigCS.Asset_Mesh_AddBlendShapeFrame, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            string name = call.ReadText();
            float weight = call.Read<float>();
            // The blocks lie in the script's memory while the frame stays with the mesh, so each
            // is copied into an array. The third is read as the constructor's last argument, still
            // after the other two, and the mesh is changed only when everything has been read.
            Vector3[] vertices = call.ReadBlock<Vector3>().ToArray();
            Vector3[] normals = call.ReadBlock<Vector3>().ToArray();
            mesh.AddBlendShapeFrame(name, new BlendShapeFrame(weight, vertices, normals, call.ReadBlock<Vector3>().ToArray()));
        });
    }
}
