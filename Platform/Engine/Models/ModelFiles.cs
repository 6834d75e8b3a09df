using System.Numerics;
using Engine.Rendering;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using ModelMesh = SharpGLTF.Schema2.Mesh;
using ModelNode = SharpGLTF.Schema2.Node;

namespace Engine;

/// <summary>
/// Reads glTF models as templates. Their meshes, materials and animations are parts of the file, named <c>mesh/NAME</c>,
/// <c>material/NAME</c> and <c>animation/NAME</c>.
/// </summary>
/// <remarks>
/// Seen along z, models have x to the left and the engine has it to the right: x changes its sign in places, normals and
/// rotations. Front faces are counter-clockwise there and clockwise here, so each triangle's corners change their order.
/// </remarks>
internal static class ModelFiles
{
    private static readonly Matrix4x4 Mirror = Matrix4x4.CreateScale(-1, 1, 1);

    internal static async Task<EngineObject> Read(AssetFile file)
    {
        ModelRoot model;
        try
        {
            ReadContext files = ReadContext.Create(name => File.ReadAllBytes(file.Beside(Uri.UnescapeDataString(name))));
            files.Validation = ValidationMode.TryFix;
            using FileStream content = File.OpenRead(file.FullPath);
            model = files.ReadSchema2(content);
        }
        catch (Exception error) when (error is SharpGLTF.Validation.ModelException or IOException or System.Text.Json.JsonException)
        {
            throw new AssetLoadException($"{file.Path}: {error.Message}", error);
        }

        var meshes = new Dictionary<ModelMesh, Mesh>();
        foreach (ModelMesh source in model.LogicalMeshes)
            meshes.Add(source, ReadMesh(file, source));
        file.OwnProgress = 0.5f;
        Dictionary<string, Material> materials = await ModelMaterials.Read(file, model);

        await LoadSlices.Next();
        GameObject root = file.Own(GameObject.CreateTemplate(file.Name));
        var objects = new Dictionary<ModelNode, GameObject>();
        foreach (ModelNode node in (model.DefaultScene ?? model.LogicalScenes[0]).VisualChildren)
            await MakeObject(node, root, objects);
        foreach ((ModelNode node, GameObject made) in objects)
        {
            await LoadSlices.Next();
            if (node.Mesh is { } mesh)
                AddRenderer(made, meshes[mesh], [.. mesh.Primitives.Select(p => materials.GetValueOrDefault(p.Material?.Name ?? ""))], node.Skin, objects);
        }
        ModelClips.Read(file, model, objects);
        return root;
    }

    private static async Task MakeObject(ModelNode node, GameObject parent, Dictionary<ModelNode, GameObject> objects)
    {
        await LoadSlices.Next();
        GameObject made = GameObject.CreateTemplate(NameOf(node, parent));
        made.Transform.JoinAsleep(parent.Transform);
        SharpGLTF.Transforms.AffineTransform pose = node.LocalTransform.GetDecomposed();
        made.Transform.LocalPosition = pose.Translation with { X = -pose.Translation.X };
        made.Transform.LocalRotation = new Quaternion(pose.Rotation.X, -pose.Rotation.Y, -pose.Rotation.Z, pose.Rotation.W);
        made.Transform.LocalScale = pose.Scale;
        objects.Add(node, made);
        foreach (ModelNode child in node.VisualChildren)
            await MakeObject(child, made, objects);
    }

    /// <summary>Clips find what they move by its path, so in a model that has some every path must lead to one node.</summary>
    private static string NameOf(ModelNode node, GameObject parent)
    {
        string name = node.Name ?? "Node";
        if (node.LogicalParent.LogicalAnimations.Count == 0)
            return name;
        name = name.Replace('/', '_');
        return parent.Transform.Find(name) == null && name != ".." ? name : $"{name} {node.LogicalIndex}";
    }

    private static void AddRenderer(GameObject target, Mesh mesh, Material?[] materials, Skin? skin, Dictionary<ModelNode, GameObject> objects)
    {
        if (skin is null)
        {
            target.AddComponent<MeshFilter>()!.SharedMesh = mesh;
            target.AddComponent<MeshRenderer>()!.SharedMaterials = materials;
            return;
        }

        if (mesh.BindPoses.IsEmpty)
        {
            // A skin that gives no matrices means the identity for each bone.
            IEnumerable<Matrix4x4> poses = skin.InverseBindMatrices.Concat(Enumerable.Repeat(Matrix4x4.Identity, skin.JointsCount));
            mesh.SetBindPoses([.. poses.Take(skin.JointsCount).Select(static pose => Mirror * pose * Mirror)]);
        }
        var renderer = target.AddComponent<SkinnedMeshRenderer>()!;
        renderer.SharedMesh = mesh;
        renderer.SharedMaterials = materials;
        renderer.Bones = [.. skin.Joints.Select(joint => objects[joint].Transform)];
        renderer.RootBone = skin.Skeleton is { } root ? objects[root].Transform : renderer.Bones[0];

        // The box moves with the root bone, so it is wanted in that bone's space. Limbs that swing need room on all sides.
        Bounds box = mesh.Bounds.Transform(mesh.BindPoses[0] * renderer.Bones[0]!.LocalToWorld * renderer.RootBone!.WorldToLocal);
        renderer.LocalBounds = skin.LogicalParent.LogicalAnimations.Count == 0 ? box : box with { Extents = new Vector3(box.Extents.Length()) };
    }

    /// <summary>All pieces of a mesh in one, each a part with its own material.</summary>
    private static Mesh ReadMesh(AssetFile file, ModelMesh source)
    {
        var mesh = new Mesh { Name = source.Name ?? $"{source.LogicalIndex}" };
        file.AddPart("mesh/" + mesh.Name, mesh);
        MeshPrimitive[] pieces = [.. source.Primitives];
        var positions = Join(pieces, "POSITION", static a => a.AsVector3Array(), static v => v with { X = -v.X });
        mesh.SetVertices(positions);
        mesh.SetNormals(Join(pieces, "NORMAL", static a => a.AsVector3Array(), static v => v with { X = -v.X }));
        mesh.SetTangents(Join(pieces, "TANGENT", static a => a.AsVector4Array(), static v => v with { X = -v.X }));
        mesh.SetColors(Join(pieces, "COLOR_0", static a => a.AsColorArray(), static c => (Color32)Color.FromVector4(c).ToSrgb()));
        for (int channel = 0; channel < 2; channel++)
            mesh.SetTexCoords(channel, Join(pieces, $"TEXCOORD_{channel}", static a => a.AsVector2Array(), static v => new Vector2(v.X, 1 - v.Y)));
        mesh.SetBoneWeights(ReadWeights(pieces));

        int first = 0;
        for (int i = 0; i < pieces.Length; i++)
        {
            int[] indices = [.. pieces[i].GetTriangleIndices().SelectMany(static t => new[] { t.A, t.C, t.B })];
            mesh.SetIndices(indices, i, MeshTopology.Triangles, first);
            first += pieces[i].GetVertexAccessor("POSITION").Count;
        }
        if (mesh.Normals.IsEmpty)
            mesh.RecalculateNormals();
        return mesh;
    }

    private static BoneWeight[] ReadWeights(MeshPrimitive[] pieces)
    {
        Vector4[] bones = Join(pieces, "JOINTS_0", static a => a.AsVector4Array(), static v => v);
        Vector4[] weights = Join(pieces, "WEIGHTS_0", static a => a.AsVector4Array(), static v => v);
        return bones.Length != weights.Length ? [] :
            [.. bones.Zip(weights, static (b, w) => new BoneWeight((int)b.X, (int)b.Y, (int)b.Z, (int)b.W, w))];
    }

    /// <summary>An attribute of all pieces, one after the other; nothing when one of them lacks it.</summary>
    private static TResult[] Join<T, TResult>(MeshPrimitive[] pieces, string attribute, Func<Accessor, IList<T>> read, Func<T, TResult> convert) =>
        Array.TrueForAll(pieces, p => p.GetVertexAccessor(attribute) is not null)
            ? [.. pieces.SelectMany(p => read(p.GetVertexAccessor(attribute))).Select(convert)]
            : [];
}
