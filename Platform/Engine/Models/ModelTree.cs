using SharpGLTF.Schema2;

namespace Engine;

/// <summary>The nodes of the scene that a model shows, with the names that their objects get.</summary>
internal sealed class ModelTree
{
    private const int BytesPerObject = 2048, BytesPerPiece = 256;

    private readonly OrderedDictionary<Node, (Node? Parent, string Name)> _places = [];
    private readonly bool _hasClips;

    internal ModelTree(ModelSource source)
    {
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

    internal string PathOf(Node node)
    {
        var names = new Stack<string>();
        for (Node? level = node; level is not null; level = ParentOf(level))
            names.Push(NameOf(level));
        return string.Join('/', names);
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
            if (!_places.TryAdd(node, (parent, name)))
                throw new InvalidDataException($"node {node.LogicalIndex} stands in the scene twice.");
        }
    }
}
