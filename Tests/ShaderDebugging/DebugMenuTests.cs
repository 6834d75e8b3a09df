/*
 * Checks how the list of debug ids becomes lookups, menu rows and favourites. Load writes the list
 * to a file and feeds it to the static ShaderDebug, and Build then makes a tree from what is
 * loaded, so Load has to come first when rows are expected. DebugState points the file paths to a
 * temporary folder and resets the static state afterwards.
 */
using Drovan.ShaderDebugging;
using Engine;
using Xunit;

namespace Tests.ShaderDebugging;

public sealed class DebugMenuTests : IDisposable
{
    private readonly DebugState _state = new();
    private readonly LogCapture _log = new();

    public void Dispose()
    {
        _state.Dispose();
        _log.Dispose();
    }

    private static void Load(string list)
    {
        File.WriteAllText(ShaderDebugEnv.InfoPathDrawer, list);
        ShaderDebug.LoadIdFile();
    }

    private static ShaderDebugData Build()
    {
        var data = new ShaderDebugData();
        data.BuildTree();
        return data;
    }

    [Theory]
    [InlineData("Surface/Diffuse", 30, null)]
    [InlineData("Gloss", 4, null)]
    [InlineData("Misc/Nothing", 0, null)]
    [InlineData("Diffuse", 99, "存在多个名字为 Diffuse")]
    [InlineData("Nothing", 99, "存在多个名字为 Nothing")]
    [InlineData("Misc/Depth", 99, "找不到")]
    [InlineData("Skipped", 99, "找不到")]
    public void An_id_is_found_by_its_path_or_by_a_name_of_its_own(string wanted, int id, string? error)
    {
        // Tabs and backslashes are accepted like spaces and slashes, while the lines with a
        // negative, unspaced or too large id are passed over without failing the list. Diffuse
        // occurs twice and needs its path; Gloss occurs once and does not.
        Load("12 Lighting/Diffuse\r\n 30\tSurface\\Diffuse\n4 Surface/Gloss\n0 Misc/Nothing\n7 Misc/Depth  \n-1 Skipped\n5Skipped\n99999999999 Skipped");
        // A known id beforehand shows that a failed lookup leaves the choice alone.
        ShaderDebug.ShowId(99);
        Exception? failure = Record.Exception(() => ShaderDebug.ShowId(wanted));
        Assert.Equal((id, error is null), (ShaderDebug.GetId(), failure is null));
        Assert.Contains(error ?? "", failure?.Message ?? "");
    }

    [Fact]
    public void A_list_that_cannot_be_loaded_leaves_the_former()
    {
        Assert.Equal($"文件'{ShaderDebugEnv.InfoPathDrawer}'不存在", Assert.Throws<FileNotFoundException>(ShaderDebug.InitIfNeed).Message);
        Assert.Throws<InvalidOperationException>(static () => ShaderDebug.ShowId("a"));
        Load("1 a");
        Assert.Throws<ArgumentException>(static () => Load("2 b\n2 c"));
        Assert.Equal(["a"], ShaderDebug.GetIdToPath()!.Values);
    }

    [Fact]
    public void Rows_are_numbered_as_they_are_shown_with_folders_first()
    {
        Load("2 a/y\n1 a/b/x\n3 a/b");
        ShaderDebugData data = Build();
        string Shown() => string.Join(' ', Enumerable.Range(0, data.tree.Height).Select(data.GetDataAtIndex).Select(static row => $"{row.Name}{row.Depth}{row.Index}"));
        Assert.Equal("调试输出00 a10", Shown());
        ShaderDebugData.FieldData folder = data.GetDataFromID(1)!.parent!;
        folder.IsExpanded = folder.parent!.IsExpanded = true;
        data.UpdateTree();
        // The two digits are depth and index, and the index counts shown rows below the same
        // parent: y has 2 because folder b and its open child x take 0 and 1.
        Assert.Equal("调试输出00 a10 b20 x30 y22 b23", Shown());
        Assert.Same(data.tree, data.GetDataAtIndex(6));
    }

    /// <summary>
    /// A favourite is dropped when the loaded list has no such entry, which includes the folder a.
    /// With an empty or absent list the file stays as it was, line endings included.
    /// </summary>
    [Theory]
    [InlineData("1 a/x\n2 a/y", "a/y\na/x\n")]
    [InlineData("", "a/y\r\na\r\ngone\r\na/x")]
    [InlineData(null, "a/y\r\na\r\ngone\r\na/x")]
    public void Favourites_that_are_gone_leave_the_file_unless_the_whole_menu_is(string? list, string kept)
    {
        if (list is not null)
            Load(list);
        // DebugState names a subfolder that does not exist yet.
        Directory.CreateDirectory(Path.GetDirectoryName(ShaderDebugEnv.FavoriteInfo)!);
        File.WriteAllText(ShaderDebugEnv.FavoriteInfo, "a/y\r\na\r\ngone\r\na/x");
        Build();
        Assert.Equal(kept, File.ReadAllText(ShaderDebugEnv.FavoriteInfo));

        ShaderDebug.debugFavoriteAsset = new TextAsset("a/y\r\na/x\n");
        Assert.Equal(list is { Length: > 0 } ? [1] : [], Build().Favorites.Select(static row => row.Id));
    }
}
