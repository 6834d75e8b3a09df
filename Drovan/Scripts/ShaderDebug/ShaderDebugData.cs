using Engine;

namespace Drovan.ShaderDebugging;

/// <summary>The menu as the rows of a list: which are open, which is chosen, and the favourites.</summary>
public sealed class ShaderDebugData
{
    public readonly List<FieldData> Favorites = [];

    /// <summary>The rows that are shown, from the top.</summary>
    private readonly List<FieldData> indexFieldData = [];

    private readonly Dictionary<string, FieldData> pathToFieldDatas = [];
    private readonly Dictionary<int, FieldData> idToFieldDatas = [];
    private FieldData? m_selectedData;

    public DebugIdMenu debugIdMenu { get; private set; } = new();

    public FieldData tree { get; private set; } = new(new DebugIdMenu.Node(DebugIdMenu.RootName, ""), null);

    /// <summary>The shaders show what is chosen.</summary>
    public FieldData? selectedData
    {
        get => m_selectedData;
        set
        {
            if (m_selectedData == value)
                return;
            m_selectedData = value;
            if (value is not null)
                ShaderDebug.ShowId(value.Id);
        }
    }

    /// <summary>Without a list of ids there is a root alone, whose name says so.</summary>
    public void BuildTree()
    {
        debugIdMenu = new DebugIdMenu();
        if (ShaderDebug.GetIdToPath() is { } ids)
        {
            debugIdMenu.BuildTree(ids);
        }
        else
        {
            debugIdMenu.error = "no list of debug ids is loaded";
            Log.Info("The shader debug menu cannot be built: " + debugIdMenu.error);
        }

        pathToFieldDatas.Clear();
        idToFieldDatas.Clear();
        tree = MakeRow(debugIdMenu.tree ?? new DebugIdMenu.Node($"{DebugIdMenu.RootName} ({debugIdMenu.error})", ""), null);
        tree.IsExpanded = true;
        UpdateTree();
        if (ShaderDebug.debugFavoriteAsset != null)
            LoadFavoriteInfoByAsset();
        else
            LoadFavoriteInfo();
    }

    /// <summary>Numbers the rows anew, after one was opened or closed.</summary>
    public void UpdateTree()
    {
        indexFieldData.Clear();
        Number(tree);
    }

    /// <summary>The root for a number that no row has.</summary>
    public FieldData GetDataAtIndex(int index) => (uint)index < (uint)indexFieldData.Count ? indexFieldData[index] : tree;

    public FieldData? GetDataFromID(int id) => idToFieldDatas.GetValueOrDefault(id);

    public void LoadFavoriteInfoByAsset()
    {
        if (ShaderDebug.debugFavoriteAsset != null)
            TakeFavorites(ShaderDebug.debugFavoriteAsset.Text.Split('\n'));
    }

    /// <summary>Also clears the file of paths that are gone, unless the whole menu is: that would cost all favourites.</summary>
    public void LoadFavoriteInfo()
    {
        if (!File.Exists(ShaderDebugEnv.FavoriteInfo))
            return;
        TakeFavorites(File.ReadAllLines(ShaderDebugEnv.FavoriteInfo));
        if (pathToFieldDatas.Count > 0)
            SaveFavoriteInfo();
    }

    /// <summary>The file is never seen half written.</summary>
    public void SaveFavoriteInfo()
    {
        string file = Path.GetFullPath(ShaderDebugEnv.FavoriteInfo);
        string draft = $"{file}.{Environment.ProcessId}.tmp";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        try
        {
            File.WriteAllText(draft, string.Concat(Favorites.Select(static row => row.Path + "\n")));
            File.Move(draft, file, overwrite: true);
        }
        finally
        {
            File.Delete(draft);
        }
    }

    private FieldData MakeRow(DebugIdMenu.Node node, FieldData? parent)
    {
        var row = new FieldData(node, parent);
        if (node.hasId)
            pathToFieldDatas[node.path] = idToFieldDatas[node.id] = row;
        else
            row.childern = [.. (node.folders ?? []).Concat(node.items ?? []).Select(child => MakeRow(child, row))];
        return row;
    }

    private void Number(FieldData row)
    {
        indexFieldData.Add(row);
        row.Height = 1;
        if (!row.IsExpanded || row.childern is null)
            return;
        foreach (FieldData child in row.childern)
        {
            Number(child);
            child.Index = row.Height - 1;
            row.Height += child.Height;
        }
    }

    private void TakeFavorites(string[] paths)
    {
        Favorites.ForEach(static row => row.IsFavorited = false);
        Favorites.Clear();
        foreach (string path in paths)
        {
            if (!pathToFieldDatas.TryGetValue(path, out FieldData? row))
                continue;
            Favorites.Add(row);
            row.IsFavorited = true;
        }
    }

    /// <summary>One row.</summary>
    public sealed class FieldData(DebugIdMenu.Node node, FieldData? parent)
    {
        public readonly DebugIdMenu.Node node = node;
        public readonly FieldData? parent = parent;

        /// <summary>Folders first; none for an entry.</summary>
        public List<FieldData>? childern;

        public bool IsExpanded { get; set; }

        public bool IsFavorited { get; set; }

        /// <summary>Itself and all rows that are shown below it.</summary>
        public int Height { get; internal set; }

        /// <summary>How many rows stand between it and its parent.</summary>
        public int Index { get; internal set; }

        public int Depth { get; } = parent is null ? 0 : parent.Depth + 1;

        public bool CanExpanded => !node.hasId;

        public int Id => node.id;

        public string Name => node.name;

        public string Path => node.path;
    }
}
