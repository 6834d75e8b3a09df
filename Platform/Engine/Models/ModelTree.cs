using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;

namespace Engine;

/// <summary>The nodes of the scene that a model shows, with the names and poses that their objects get.</summary>
internal sealed class ModelTree
{
    private const int BytesPerObject = 2048, BytesPerPiece = 256;

    /// <summary>What rounded numbers can cause.</summary>
    private const float MostSkew = 0.002f;

    private readonly ModelSource _source;
    private readonly OrderedDictionary<Node, (Node? Parent, string Name, AffineTransform Pose)> _places = [];
    private readonly bool _hasClips;

    internal ModelTree(ModelSource source)
    {
        _source = source;
        ModelRoot model = source.Model;
        _hasClips = model.LogicalAnimations.Count > 0;
        if (model.LogicalScenes.Count > 1)
            source.LeaveOut("all scenes but one");
        if (model.LogicalCameras.Count > 0)
            source.LeaveOut("cameras");

        // A file without scenes is a collection, and all of it is shown.
        SharpGLTF.Schema2.Scene? scene = model.DefaultScene ?? (model.LogicalScenes is [var first, ..] ? first : null);
        Add(null, scene?.VisualChildren ?? model.LogicalNodes.Except(model.LogicalNodes.SelectMany(static node => node.VisualChildren)));
        for (int i = 0; i < _places.Count; i++)
            Add(_places.GetAt(i).Key, _places.GetAt(i).Key.VisualChildren);
        foreach (Node node in Nodes)
        {
            if (node.Skin?.Joints.FirstOrDefault(joint => !Has(joint)) is { } outside)
                throw new InvalidDataException($"the skin of '{NameOf(node)}' has a joint that is not in the scene: node {outside.LogicalIndex}.");

            // By the format a skin pays no heed to its node, but here its vertices pass through that node's space.
            if (node.Skin is not null && Vector3.EqualsAny(PoseOf(node).Scale, Vector3.Zero))
                source.LeaveOut("the skins of nodes with a scale of 0");
            long bytes = BytesPerObject + (long)BytesPerPiece * (node.Mesh?.Primitives.Count ?? 0);
            source.Reserve(bytes * (1 + (node.GetGpuInstancing()?.Count ?? 0)), $"the node '{NameOf(node)}'");
        }
        if (model.LogicalMeshes.Count > 0 && !Nodes.Any(static node => node.Mesh is not null))
            source.LeaveOut("all meshes, since no node of the scene has one");
    }

    /// <summary>Parents come before their children.</summary>
    internal IEnumerable<Node> Nodes => _places.Keys;

    internal bool Has(Node node) => _places.ContainsKey(node);

    internal Node? ParentOf(Node node) => _places[node].Parent;

    internal string NameOf(Node node) => _places[node].Name;

    /// <summary>In the model's own space, as are the instances.</summary>
    internal AffineTransform PoseOf(Node node) => _places[node].Pose;

    /// <summary>Null for a node that shows its mesh once.</summary>
    internal AffineTransform[]? InstancesOf(Node node)
    {
        if (node.GetGpuInstancing() is not { } instances)
            return null;
        foreach (string attribute in instances.Accessors.Keys.Except(["TRANSLATION", "ROTATION", "SCALE"]))
            _source.LeaveOut("the attribute " + attribute);
        IReadOnlyList<Vector3>? places = instances.GetAccessor("TRANSLATION")?.AsVector3Array(), scales = instances.GetAccessor("SCALE")?.AsVector3Array();
        IReadOnlyList<Vector4>? turns = instances.GetAccessor("ROTATION")?.AsVector4Array();
        return [.. Enumerable.Range(0, instances.Count).Select(i => new AffineTransform(scales?[i], turns?[i].AsQuaternion(), places?[i]))];
    }

    internal string PathOf(Node node)
    {
        var names = new Stack<string>();
        for (Node? level = node; level is not null; level = ParentOf(level))
            names.Push(NameOf(level));
        return string.Join('/', names);
    }

    /// <summary>The usual way gives up on scales below a ten thousandth, which models in small units have.</summary>
    private AffineTransform Decompose(AffineTransform place)
    {
        if (place.IsSRT)
            return place;
        Matrix4x4 matrix = place.Matrix;
        (Vector3 x, Vector3 y, Vector3 z) = (matrix.X.AsVector3(), matrix.Y.AsVector3(), matrix.Z.AsVector3());
        var scale = new Vector3(x.Length(), y.Length(), z.Length());
        (x, y, z) = (x / scale.X, y / scale.Y, z / scale.Z);
        if (MathF.Abs(Vector3.Dot(x, y)) + MathF.Abs(Vector3.Dot(y, z)) + MathF.Abs(Vector3.Dot(z, x)) > MostSkew)
            _source.LeaveOut("the skew of nodes");
        if (Vector3.Dot(x, Vector3.Cross(y, z)) < 0)
            scale.X = -scale.X;
        return new AffineTransform(scale, Rotation.LookAlong(z, y), matrix.Translation);
    }

    /// <summary>Clips find what they move by its path, so in a model that has some every path must lead to one node.</summary>
    private void Add(Node? parent, IEnumerable<Node> children)
    {
        HashSet<string> taken = ["", ".."];
        foreach (Node node in children)
        {
            string name = node.Name ?? "Node";
            if (_hasClips && !taken.Add(name = name.Replace('/', '_')))
                name = ModelSource.TakeName($"{name} {node.LogicalIndex}", taken);
            if (!_places.TryAdd(node, (parent, name, Decompose(node.LocalTransform))))
                throw new InvalidDataException($"node {node.LogicalIndex} stands in the scene twice.");
        }
    }
}
