/*
 * Lists the favourites flat, without folders, from the same ShaderDebugData that the main window
 * uses. A choice is passed on to runtimeTool, and row changes mark both lists dirty.
 */
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>The window of the favourites, each with its whole path.</summary>
public sealed class FavoriteRuntime : DebugListWindow
{
    public ShaderDebugRuntimeTool runtimeTool = null!;
    public Text? titleText;

    /// <summary>After the main window, whose data it shares.</summary>
    public void Initialize()
    {
        // Does nothing while the shared data is missing or once rows are shown, so it can be
        // called again.
        if (Rows is null && ShaderDebugRuntimeTool.shaderDebugData is { } shared)
            Show(shared);
    }

    protected internal override void Select(ShaderDebugData.FieldData entry) => runtimeTool.Select(entry);

    protected override int CountRows(ShaderDebugData rows) => rows.Favorites.Count;

    protected override void InitializeRow(ShaderDebugField row) => row.Initialize(null, runtimeTool.MarkBothListsDirty, favoriteMode: true);

    protected override void ShowRow(ShaderDebugField row, ShaderDebugData rows)
    {
        // Position was tested against the last count, so whoever shortens Favorites must mark this
        // list dirty before rows are filled again.
        ShaderDebugData.FieldData favorite = rows.Favorites[row.Position];
        row.SetContent(favorite);
        row.RefreshName(favorite.Path);
    }

    protected override void RefreshSkin(UISkin skin)
    {
        titleText.Paint(skin.TextColor);
        base.RefreshSkin(skin);
    }
}
