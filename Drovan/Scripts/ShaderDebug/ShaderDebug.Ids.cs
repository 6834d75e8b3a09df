using System.Text.RegularExpressions;
using Engine;

namespace Drovan.ShaderDebugging;

/// <summary>The list that names each debug id by a menu path: a line has the id, blanks, and names between slashes.</summary>
public static partial class ShaderDebug
{
    /// <summary>Stands for a name that several ids have; so the id 0 can only be shown by its path.</summary>
    private const int Ambiguous = 0;

    private static OrderedDictionary<int, string>? ids;
    private static Dictionary<string, int>? pathToId;
    private static Dictionary<string, int>? nameToId;

    /// <summary>Takes the place of the list's file.</summary>
    public static TextAsset? autoGenAsset { get; set; }

    /// <summary>Is read in place of the favourites' file, which is still written.</summary>
    public static TextAsset? debugFavoriteAsset { get; set; }

    /// <summary>In the order of the list; none while there is no list.</summary>
    public static OrderedDictionary<int, string>? GetIdToPath() => ids;

    public static string GetMenuName(string menuPath) => menuPath[(menuPath.LastIndexOf('/') + 1)..];

    public static string GetParentMenu(string menuPath) => menuPath[..Math.Max(0, menuPath.LastIndexOf('/'))];

    /// <exception cref="FileNotFoundException">There is neither an asset nor the file.</exception>
    /// <exception cref="ArgumentException">An id stands twice; the former list stays.</exception>
    public static void LoadIdFile()
    {
        if (autoGenAsset != null)
            LoadIdFileByAsset(autoGenAsset);
        else
            LoadIdFile(ShaderDebugEnv.InfoPathDrawer);
    }

    public static void LoadIdFileByAsset(TextAsset textAsset) => Load(textAsset.Text.Split('\n'));

    public static void LoadIdFile(string file) => Load(File.Exists(file) ? File.ReadLines(file) : throw new FileNotFoundException($"文件'{file}'不存在", file));

    public static void UnloadIdFile() => (ids, pathToId, nameToId) = (null, null, null);

    /// <exception cref="InvalidOperationException">There is no list.</exception>
    /// <exception cref="ArgumentException">No entry, or more than one, is meant.</exception>
    public static void ShowId(string pathOrName)
    {
        string list = $"配置文件 {ShaderDebugEnv.InfoPathDrawer}";
        if (pathToId is null || nameToId is null)
            throw new InvalidOperationException($"{list} 不存在或者没有加载");
        if (pathToId.TryGetValue(pathOrName, out int id))
            ShowId(id);
        else if (nameToId.TryGetValue(pathOrName, out id))
            ShowId(id != Ambiguous ? id : throw new ArgumentException($"{list} 中存在多个名字为 {pathOrName} 的路径，请改用完整路径"));
        else
            throw new ArgumentException($"{list} 中找不到名字或者路径为 {pathOrName} 的id");
    }

    /// <summary>Blanks at the end of a line belong to the path.</summary>
    [GeneratedRegex(@"^\s*(\d+)\s+(.+)\s*$")]
    private static partial Regex IdLine();

    private static void Load(IEnumerable<string> lines)
    {
        var list = new OrderedDictionary<int, string>();
        foreach (string line in lines)
        {
            if (IdLine().Match(line.Replace('\\', '/')) is { Success: true } entry && int.TryParse(entry.Groups[1].Value, out int id))
                list.Add(id, entry.Groups[2].Value);
        }

        (ids, pathToId, nameToId) = (list, [], []);
        foreach ((int id, string path) in list)
        {
            pathToId[path] = id;
            if (!nameToId.TryAdd(GetMenuName(path), id))
                nameToId[GetMenuName(path)] = Ambiguous;
        }
    }
}
