using System.Numerics;
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>What a <see cref="RecycledListView"/> shows.</summary>
public interface IListViewAdapter
{
    int Count { get; }

    float ItemHeight { get; }

    RecycledListItem CreateItem(Transform parent);

    /// <summary>Shows in a row what belongs at its position.</summary>
    void SetItemContent(RecycledListItem item);

    void OnItemClicked(RecycledListItem item);
}

/// <summary>A row, which stands for another position whenever the list scrolls.</summary>
public class RecycledListItem : UIComponent
{
    public int Position { get; internal set; }

    internal IListViewAdapter? Adapter { get; set; }

    public void OnClick() => Adapter?.OnItemClicked(this);
}

/// <summary>Fills the content of the scroll view beside it with rows of one height. Only those in view exist.</summary>
[RequireComponent(typeof(ScrollRect))]
public sealed class RecycledListView : UIComponent
{
    private readonly List<RecycledListItem> _rows = [];
    private IListViewAdapter? _adapter;
    private ScrollRect? _scroll;
    private (int First, int Count) _shown;
    private bool _isStale;

    public void SetAdapter(IListViewAdapter adapter) => (_adapter, _isStale) = (adapter, true);

    /// <summary>The adapter is asked anew before the frame is drawn.</summary>
    public void UpdateList() => _isStale = true;

    protected override void Awake()
    {
        _scroll = GetComponent<ScrollRect>()!;
        _scroll.ValueChanged.Add(_ => Arrange()); // it may move after this one's late update
    }

    protected override void LateUpdate() => Arrange();

    private void Arrange()
    {
        if (_adapter is not { ItemHeight: > 0 and float height, Count: int total } || _scroll == null || _scroll.Content == null)
            return;
        RectTransform content = _scroll.Content;
        if (_isStale)
            content.SizeDelta = content.SizeDelta with { Y = total * height };
        float top = content.AnchoredPosition.Y;
        float bottom = top + (_scroll.Viewport.Alive() ?? RectTransform!).Rect.Height;
        int first = Math.Clamp((int)(top / height), 0, total);
        int count = Math.Clamp((int)MathF.Ceiling(bottom / height), first, total) - first;
        if (!_isStale && _shown == (first, count))
            return;
        (_shown, _isStale) = ((first, count), false);

        while (_rows.Count < count)
            _rows.Add(_adapter.CreateItem(content));
        for (int i = 0; i < _rows.Count; i++)
        {
            RecycledListItem row = _rows[i];
            row.GameObject.SetActive(i < count);
            if (i >= count)
                continue;
            (row.Position, row.Adapter) = (first + i, _adapter);
            row.RectTransform!.AnchoredPosition = new Vector2(0, -row.Position * height);
            _adapter.SetItemContent(row);
        }
    }
}
