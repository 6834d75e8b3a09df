using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;

namespace Engine;

/// <summary>
/// Reads glTF models as templates. Their meshes, materials and animations are parts of the file, named <c>mesh/NAME</c>,
/// <c>material/NAME</c> and <c>animation/NAME</c>. What is not read is told in one line of the log.
/// </summary>
/// <remarks>
/// Seen along z, models have x to the left and the engine has it to the right: x changes its sign in places, normals and
/// rotations. Front faces are counter-clockwise there and clockwise here, so each triangle's corners change their order.
/// </remarks>
internal static class ModelFiles
{
    internal static async Task<EngineObject> Read(AssetFile file)
    {
        var source = new ModelSource(file);
        var tree = new ModelTree(source);
        var materials = new ModelMaterials(source);
        await materials.Read();
        var meshes = new ModelMeshes(source, tree, materials);
        ModelClips.Read(source, tree);
        file.OwnProgress = 0.5f;

        await materials.Make();
        await LoadSlices.Next();
        GameObject root = file.Own(GameObject.CreateTemplate(file.Name));
        var objects = new Dictionary<Node, Transform>();
        foreach (Node node in tree.Nodes)
        {
            await LoadSlices.Next();
            objects.Add(node, MakeObject(tree.NameOf(node), tree.PoseOf(node), tree.ParentOf(node) is { } parent ? objects[parent] : root.Transform));
        }
        foreach (Node node in tree.Nodes.Where(static node => node.Mesh is not null))
            await AddRenderers(node, tree.InstancesOf(node), meshes.MeshOf(node), [.. node.Mesh.Primitives.Select(materials.MaterialOf)], objects);
        source.LogWhatWasLeftOut();
        return root;
    }

    private static Transform MakeObject(string name, AffineTransform pose, Transform parent)
    {
        Transform made = GameObject.CreateTemplate(name).Transform;
        made.JoinAsleep(parent);
        made.LocalPosition = pose.Translation with { X = -pose.Translation.X };
        made.LocalRotation = new Quaternion(pose.Rotation.X, -pose.Rotation.Y, -pose.Rotation.Z, pose.Rotation.W);
        made.LocalScale = pose.Scale;
        return made;
    }

    /// <summary>The instances of a node become its children.</summary>
    private static async Task AddRenderers(Node node, AffineTransform[]? instances, Mesh mesh, Material?[] materials, Dictionary<Node, Transform> objects)
    {
        for (int i = 0; i < (instances?.Length ?? 1); i++)
        {
            await LoadSlices.Next();
            GameObject target = (instances is null ? objects[node] : MakeObject($"Instance {i}", instances[i], objects[node])).GameObject;
            if (node.Skin is { } skin)
            {
                AddSkin(target, mesh, skin, objects).SharedMaterials = materials;
                continue;
            }
            target.AddComponent<MeshFilter>()!.SharedMesh = mesh;
            target.AddComponent<MeshRenderer>()!.SharedMaterials = materials;
        }
    }

    private static SkinnedMeshRenderer AddSkin(GameObject target, Mesh mesh, Skin skin, Dictionary<Node, Transform> objects)
    {
        var renderer = target.AddComponent<SkinnedMeshRenderer>()!;
        renderer.SharedMesh = mesh;
        renderer.Bones = [.. skin.Joints.Select(joint => objects[joint])];
        renderer.RootBone = skin.Skeleton is { } top && objects.TryGetValue(top, out Transform? root) ? root : renderer.Bones[0];

        // The box moves with the root bone, so it is wanted in that bone's space. Limbs that swing need room on all sides.
        Bounds box = mesh.Bounds.Transform(mesh.BindPoses[0] * renderer.Bones[0]!.LocalToWorld * renderer.RootBone!.WorldToLocal);
        renderer.LeastBounds = skin.LogicalParent.LogicalAnimations.Count == 0 ? box : box with { Extents = new Vector3(box.Extents.Length()) };
        return renderer;
    }
}
