namespace Engine.UI;

/// <summary>
/// Turns input into events of the user interface: it finds what is under each pointer, keeps the selected object and
/// sends the events. The system that was enabled first is the current one.
/// </summary>
public sealed class EventSystem : UIComponent
{
    private static readonly List<EventSystem> Systems = [];
    private static readonly Comparison<RaycastResult> NearestFirst = Compare;

    /// <summary>How far, in pixels, a pressed pointer moves before it drags.</summary>
    public int PixelDragThreshold = 10;

    /// <summary>Selected when the user begins to navigate and nothing else is, or only something hidden.</summary>
    public GameObject? FirstSelected;

    public bool SendsNavigationEvents = true;

    private PointerInput? _pointers;
    private NavigationInput? _navigation;
    private GameObject? _selected;
    private BaseEventData? _updateData;
    private bool _wasStoppedSelecting;

    public static EventSystem? Current
    {
        get => Systems.Count > 0 ? Systems[0] : null;
        set
        {
            if (value == null || !Systems.Remove(value!))
                return;
            Systems.Insert(0, value!);
        }
    }

    /// <summary>The selection is being moved: another move is refused until then.</summary>
    public bool IsSelecting { get; private set; }

    public GameObject? SelectedObject => _selected == null ? null : _selected;

    /// <summary>The state of every pointer that is on the screen.</summary>
    public PointerInput Pointers => _pointers ??= new PointerInput(this);

    /// <summary>
    /// Moves the selection: the old object hears that it lost it, then the new one that it has it. A change that one
    /// of the two asks for meanwhile is refused.
    /// </summary>
    public void Select(GameObject? target, BaseEventData? data = null)
    {
        if (IsSelecting)
        {
            Log.Error($"Attempting to select {(target == null ? "nothing" : target!.Name)} while already selecting an object.", this);
            return;
        }
        if (ReferenceEquals(target, _selected))
            return;

        IsSelecting = true;
        try
        {
            data ??= new BaseEventData(this);
            UIEvents.Execute(_selected, UIEventKind.Deselect, data);
            _selected = target == null ? null : target;
            UIEvents.Execute(_selected, UIEventKind.Select, data);
        }
        finally
        {
            IsSelecting = false;
        }
        if (!_wasStoppedSelecting)
            return;
        _wasStoppedSelecting = false;
        Select(null);
    }

    /// <summary>Everything under a pointer, the topmost first. Without pointer data there is nothing to find.</summary>
    public void RaycastAll(PointerEventData? data, List<RaycastResult> results)
    {
        results.Clear();
        if (data is null)
            return;
        using var raycasters = Snapshot<BaseRaycaster>.Of(BaseRaycaster.All);
        foreach (BaseRaycaster raycaster in raycasters.Items)
        {
            if (raycaster != null && raycaster.IsActiveAndEnabled)
                raycaster.Raycast(data, results);
        }
        results.Sort(NearestFirst);
    }

    protected override void OnEnable() => Systems.Add(this);

    protected override void OnDisable()
    {
        Systems.Remove(this);
        _pointers?.ReleaseAll();
        if (IsSelecting)
            _wasStoppedSelecting = true; // by a listener: what it selects now is let go right after
        else
            Select(null);
    }

    protected override void Update()
    {
        if (Current != this)
            return;
        _updateData ??= new BaseEventData(this);
        _updateData.Reset();
        UIEvents.Execute(_selected, UIEventKind.UpdateSelected, _updateData);
        if (SendsNavigationEvents)
            (_navigation ??= new NavigationInput(this)).Process(areKeysUsed: _updateData.IsUsed);
        Pointers.ProcessInput();
    }

    private static int Compare(RaycastResult a, RaycastResult b)
    {
        BaseRaycaster first = a.Raycaster!, second = b.Raycaster!;
        bool isOneSurface = ReferenceEquals(first.Surface, second.Surface);
        if (!isOneSurface)
        {
            Camera? cameraA = first.EventCamera, cameraB = second.EventCamera;
            if (cameraA != null && cameraB != null && cameraA!.Depth != cameraB!.Depth)
                return cameraB.Depth.CompareTo(cameraA.Depth);
            if (cameraA == null && cameraB == null && a.SortingLayer != b.SortingLayer)
                return b.SortingLayer.CompareTo(a.SortingLayer);
            if (first.SortOrderPriority != second.SortOrderPriority)
                return second.SortOrderPriority.CompareTo(first.SortOrderPriority);
            if (first.RenderOrderPriority != second.RenderOrderPriority)
                return second.RenderOrderPriority.CompareTo(first.RenderOrderPriority);
        }
        if (a.SortingLayer != b.SortingLayer)
            return b.SortingLayer.CompareTo(a.SortingLayer);
        if (a.SortingOrder != b.SortingOrder)
            return b.SortingOrder.CompareTo(a.SortingOrder);
        if (isOneSurface && a.Depth != b.Depth)
            return b.Depth.CompareTo(a.Depth);
        if (a.Distance != b.Distance)
            return a.Distance.CompareTo(b.Distance);
        return a.Index.CompareTo(b.Index);
    }
}
