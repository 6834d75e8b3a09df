namespace Drovan.ShaderDebugging;

/// <summary>The debug ids as a tree of folders, each in the order in which the list first needs it.</summary>
public sealed class DebugIdMenu
{
    internal const string RootName = "调试输出";

    public readonly Dictionary<int, Node> idNodes = [];
    public readonly HashSet<Node> isSelectedOrAncestors = [];

    /// <summary>Why the menu could not be built.</summary>
    public string? error;

    public Node? tree;

    public void BuildTree(IEnumerable<KeyValuePair<int, string>> id_path)
    {
        error = null;
        tree = new Node(RootName, "");
        idNodes.Clear();
        isSelectedOrAncestors.Clear();
        var folders = new Dictionary<string, Node> { [""] = tree };
        foreach ((int id, string path) in id_path)
            Attach(idNodes[id] = new Node(ShaderDebug.GetMenuName(path), path) { hasId = true, id = id }, folders);
    }

    public void MarkCurretSelect(int id)
    {
        if (!idNodes.TryGetValue(id, out Node? node))
            return;
        isSelectedOrAncestors.Clear();
        for (; node is not null; node = node.parent)
            isSelectedOrAncestors.Add(node);
    }

    private static void Attach(Node node, Dictionary<string, Node> folders)
    {
        string path = ShaderDebug.GetParentMenu(node.path);
        if (!folders.TryGetValue(path, out Node? folder))
            Attach(folders[path] = folder = new Node(ShaderDebug.GetMenuName(path), path), folders);
        node.parent = folder;
        (node.hasId ? folder.items ??= [] : folder.folders ??= []).Add(node);
    }

    /// <summary>An entry when it has an id, else a folder.</summary>
    public sealed class Node(string name, string path)
    {
        public readonly string name = name;
        public readonly string path = path;
        public bool hasId;
        public int id;
        public Node? parent;
        public List<Node>? folders;
        public List<Node>? items;
    }
}
