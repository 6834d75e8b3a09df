/*
 * Feeds a recycled list view with rows made from a template. Show hands over the data and
 * registers this window as the list's adapter; the list then asks for rows and their content, and
 * subclasses supply the count, the content and what a choice does. Changes only raise a flag
 * through MarkListDirty, and the next Update or content request recounts the rows and updates the
 * list once.
 */
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>What the two windows of the panel share: a list of rows that is brought up to date at most once a frame.</summary>
public abstract class DebugListWindow : SkinnedWindow, IListViewAdapter
{
    /// <summary>Every row is a copy of it.</summary>
    public ShaderDebugField rowTemplate = null!;

    public ScrollRect? scrollView;
    public RectTransform drawArea = null!;
    public RecycledListView listView = null!;
    public Image? verticalScrollbar;

    /// <summary>
    /// Holds the rows that CreateItem has made, so that a new skin reaches them whatever they show
    /// at the moment.
    /// </summary>
    private readonly List<ShaderDebugField> drawers = new(32);
    private bool isListViewDirty = true;
    private int totalItemCount;

    int IListViewAdapter.Count => totalItemCount;

    float IListViewAdapter.ItemHeight => Skin != null ? Skin.LineHeight : 0;

    /// <summary>None until the window is initialised.</summary>
    protected ShaderDebugData? Rows { get; private set; }

    public void MarkListDirty() => isListViewDirty = true;

    RecycledListItem IListViewAdapter.CreateItem(Transform parent)
    {
        ShaderDebugField row = Instantiate(rowTemplate, parent, worldPositionStays: false);
        InitializeRow(row);
        row.Skin = Skin;
        drawers.Add(row);
        return row;
    }

    void IListViewAdapter.SetItemContent(RecycledListItem item)
    {
        // Content can be asked for before this frame's Update, so the count is renewed first;
        // otherwise the position would be tested against an old one.
        RefreshListIfDirty();
        if (item.Position >= totalItemCount)
            return; // the list has just shrunk, and drops the row when it is next arranged
        var row = (ShaderDebugField)item;
        ShowRow(row, Rows!);
        row.IsSelected = row.Data == Rows!.selectedData;
        row.Refresh();
    }

    void IListViewAdapter.OnItemClicked(RecycledListItem item)
    {
        var row = (ShaderDebugField)item;
        // An entry with an id is chosen, while a folder opens or closes.
        if (row.Data is { CanExpanded: false } entry)
            Select(entry);
        else
            row.ToggleExpandedState();
    }

    protected void Show(ShaderDebugData rows)
    {
        Rows = rows;
        listView.SetAdapter(this);
    }

    protected override void Start() => MarkListDirty();

    protected override void Update()
    {
        base.Update();
        RefreshListIfDirty();
    }

    protected override void RefreshSkin(UISkin skin)
    {
        verticalScrollbar.Paint(skin.ScrollbarColor);
        foreach (ShaderDebugField row in drawers)
            row.Skin = skin;
        // ItemHeight comes from the skin's line height, so the list has to be arranged again.
        MarkListDirty();
        LayoutRebuild.Force(drawArea);
    }

    protected abstract int CountRows(ShaderDebugData rows);

    protected abstract void InitializeRow(ShaderDebugField row);

    protected abstract void ShowRow(ShaderDebugField row, ShaderDebugData rows);

    protected internal abstract void Select(ShaderDebugData.FieldData entry);

    private void RefreshListIfDirty()
    {
        // Without data the flag stays up, so the first refresh after Show still counts the rows.
        if (!isListViewDirty || Rows is null)
            return;
        (isListViewDirty, totalItemCount) = (false, CountRows(Rows));
        // Flag and count are set before this call, so a content request made during it does not
        // start another refresh.
        listView.UpdateList();
    }
}
