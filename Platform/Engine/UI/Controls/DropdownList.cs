namespace Engine.UI;

/// <summary>The open list of a dropdown: a copy of its template that lies over everything else, and ends when it has faded out.</summary>
internal sealed class DropdownList : UIComponent
{
    private const int LeastSortingOrder = 30000;

    private readonly List<Toggle> _items = [];
    private Selectable? _owner;
    private Action? _dismiss;

    /// <summary>Covers the canvas behind the list and takes the click that closes it.</summary>
    private GameObject? _cover;
    private float _fadeSeconds;

    internal bool IsOpen { get; private set; }

    /// <summary>Still inactive. Null, with an error in the log, when the template is not fit for it.</summary>
    internal static DropdownList? Create(Selectable owner, RectTransform? template, Graphic? itemText, Image? itemImage, List<DropdownOption> options)
    {
        Toggle? pattern = template != null ? template.GameObject.GetComponentInChildren<Toggle>(includeInactive: true) : null;
        if (template == null || pattern == null || pattern.Transform == template || pattern.Transform.Parent is not Engine.RectTransform
            || owner.Transform.IsChildOf(template) || Canvas.Above(owner.Transform) == null)
        {
            Log.Error($"The dropdown {owner.Name} needs a canvas above it, and a template with a toggle below it.", owner);
            return null;
        }

        template.GameObject.SetActive(false);
        RectTransform root = Instantiate(template, template.Parent);
        root.Name = "Dropdown list";
        DropdownList list = root.GameObject.AddComponent<DropdownList>()!;
        list._owner = owner;
        Toggle first = root.GameObject.GetComponentInChildren<Toggle>(includeInactive: true)!;
        foreach (DropdownOption option in options)
        {
            Toggle item = Instantiate(first, first.Transform.Parent);
            item.Name = $"Item {list._items.Count}";
            item.GameObject.SetActive(true);
            ShowOption(option, CopyOf(itemText, pattern.Transform, item.Transform), CopyOf(itemImage, pattern.Transform, item.Transform));
            list._items.Add(item);
        }
        list.StackItems(first.RectTransform!);
        DestroyImmediate(first.GameObject);
        return list;
    }

    internal static void ShowOption(DropdownOption? option, Graphic? label, Image? image)
    {
        if (label != null)
            ((ILabel)label).Content = option?.Text ?? "";
        if (image == null)
            return;
        image.Sprite = option?.Sprite;
        image.Enabled = image.Sprite != null;
    }

    internal void Open(int chosen, float seconds, Action<int> choose, Action dismiss)
    {
        (IsOpen, _fadeSeconds, _dismiss) = (true, seconds, dismiss);
        for (int i = 0; i < _items.Count; i++)
            Connect(i, choose);
        Mark(chosen);

        Canvas above = Canvas.Above(_owner!.Transform)!;
        KeepInside(above.RootCanvas.RectTransform);
        int order = (int)Math.Clamp(above.SortingCanvas.SortingOrder + 2L, LeastSortingOrder, int.MaxValue); // the cover lies between
        SortApart(GameObject, above, order);
        Ensure<CanvasGroup>(GameObject).Alpha = seconds > 0 ? 0 : 1;
        _cover = CreateCover(above, order - 1, dismiss);
        PointerInput.Pressing.Add(DismissFromOutside);
        GameObject.SetActive(true);
        Toggle selected = _items[Math.Max(0, chosen)];
        if (selected != null)
            selected.Select();
    }

    internal void Mark(int chosen)
    {
        for (int i = 0; i < _items.Count; i++)
        {
            if (_items[i] != null)
                _items[i].SetIsOnWithoutNotify(i == chosen);
        }
    }

    /// <summary>From now on pointers and keys pass it by.</summary>
    internal void Close(float seconds)
    {
        (IsOpen, _fadeSeconds) = (false, seconds);
        RemoveCover();
        foreach (Toggle item in _items)
        {
            if (item != null)
                item.Navigation = default;
        }
        if (GameObject.IsEnding)
            return;
        Ensure<CanvasGroup>(GameObject).BlocksRaycasts = false;
        if (!(seconds > 0))
            End();
    }

    protected override void Update()
    {
        // The key is not left to the selected item: after a press on the scrollbar there is none.
        if (IsOpen && (!_owner!.IsInteractable() || Input.GetButtonDown("Cancel")))
            _dismiss!();
        if (!IsActiveAndEnabled)
            return;
        CanvasGroup group = Ensure<CanvasGroup>(GameObject);
        float step = _fadeSeconds > 0 ? Time.UnscaledDeltaTime / _fadeSeconds : 1;
        group.Alpha += IsOpen ? step : -step;
        if (!IsOpen && group.Alpha <= 0)
            End();
    }

    /// <summary>Also when somebody else switches the list off or destroys it: the cover must not stay.</summary>
    protected override void OnDisable()
    {
        IsOpen = false;
        RemoveCover();
        Destroy(GameObject);
    }

    /// <summary>A list below a hidden parent was never enabled.</summary>
    protected override void OnDestroy() => RemoveCover();

    private void End()
    {
        Destroy(GameObject);
        GameObject.SetActive(false);
    }

    /// <summary>The cover ends with its canvas, which need not fill the screen, and other canvases may lie over it.</summary>
    private void DismissFromOutside(GameObject? pressed)
    {
        if (IsOpen && (pressed == null || pressed != _cover && !pressed.Transform.IsChildOf(Transform)))
            _dismiss!();
    }

    private void RemoveCover()
    {
        PointerInput.Pressing.Remove(DismissFromOutside);
        if (_cover == null)
            return;
        Destroy(_cover);
        _cover.SetActive(false);
    }

    private void Connect(int index, Action<int> choose)
    {
        Toggle item = _items[index];
        item.Group = null;
        item.Navigation = new Navigation
        {
            Mode = NavigationMode.Explicit,
            Up = _items.ElementAtOrDefault(index - 1),
            Down = _items.ElementAtOrDefault(index + 1),
        };
        item.GameObject.AddComponent<DropdownItem>();
        item.ValueChanged.Add(_ =>
        {
            if (!IsOpen)
                return;
            Mark(index); // a click on the chosen one has switched it off
            choose(index);
        });
    }

    /// <summary>Each item takes the height of the pattern, and the margins around that stay around all.</summary>
    private void StackItems(RectTransform pattern)
    {
        var content = (RectTransform)pattern.Parent!;
        Rect area = RectTools.BoundsIn(content, pattern);
        float top = content.Rect.YMax - area.YMax, height = content.Rect.Height + area.Height * (_items.Count - 1);
        content.SetSize(1, height);
        for (int i = 0; i < _items.Count; i++)
            _items[i].RectTransform!.SetInsetAndSize(RectEdge.Top, top + i * area.Height, area.Height);

        // A view that is higher than all items shrinks to them.
        float spare = content != RectTransform && content.Parent is RectTransform view ? view.Rect.Height - height : 0;
        if (spare > 0)
            RectTransform!.SetSize(1, RectTransform.Rect.Height - spare);
    }

    /// <summary>A list that would leave the canvas opens to the other side, when more of it is seen there.</summary>
    private void KeepInside(RectTransform canvas)
    {
        float Outside(int axis)
        {
            Rect area = RectTools.BoundsIn(canvas, RectTransform!), room = canvas.Rect;
            return Math.Max(0, room.Min[axis] - area.Min[axis]) + Math.Max(0, area.Max[axis] - room.Max[axis]);
        }

        for (int axis = 0; axis < 2; axis++)
        {
            float before = Outside(axis);
            if (before == 0)
                continue;
            RectTurns.Mirror(RectTransform!, axis);
            if (Outside(axis) >= before)
                RectTurns.Mirror(RectTransform!, axis);
        }
    }

    private static GameObject CreateCover(Canvas above, int order, Action dismiss)
    {
        var cover = new GameObject("Dropdown cover", typeof(RectTransform)) { Layer = above.GameObject.Layer };
        cover.Transform.SetParent(above.RootCanvas.Transform, worldPositionStays: false);
        ((RectTransform)cover.Transform).Stretch();
        cover.AddComponent<LayoutElement>()!.IgnoresLayout = true;
        SortApart(cover, above, order);
        cover.AddComponent<Image>()!.Color = Color.Clear;
        Button button = cover.AddComponent<Button>()!;
        (button.Navigation, button.Transition) = (default, SelectableTransition.None);
        button.Clicked.Add(dismiss);
        return cover;
    }

    private static void SortApart(GameObject target, Canvas above, int order)
    {
        Canvas canvas = Ensure<Canvas>(target);
        (canvas.OverrideSorting, canvas.SortingOrder, canvas.SortingLayerId) = (true, order, above.SortingCanvas.SortingLayerId);
        Ensure<GraphicRaycaster>(target);
    }

    private static T Ensure<T>(GameObject target) where T : Component => target.GetComponent<T>() ?? target.AddComponent<T>()!;

    /// <summary>The component of a copied tree that stands where one stands in the original; none for one outside it.</summary>
    private static T? CopyOf<T>(T? part, Transform original, Transform copy) where T : Component
    {
        Transform Find(Transform level) => level == original ? copy : Find(level.Parent!).GetChild(level.SiblingIndex);
        return part != null && part.Transform.IsChildOf(original) ? (T?)Find(part.Transform).GameObject.GetComponent(part.GetType()) : null;
    }
}

/// <summary>An item of a dropdown's list is selected by the pointer over it, and scrolls into view when keys select it.</summary>
internal sealed class DropdownItem : UIComponent, IPointerMoveHandler, ISelectHandler
{
    public void OnPointerMove(PointerEventData data) => data.SelectedObject = GameObject;

    public void OnSelect(BaseEventData data)
    {
        ScrollRect? view = GameObject.GetComponentInParent<ScrollRect>();
        DropdownList? list = GameObject.GetComponentInParent<DropdownList>();
        if (data is not PointerEventData && view != null && list != null && view.Transform.IsChildOf(list.Transform))
            view.Reveal(RectTransform!);
    }
}
