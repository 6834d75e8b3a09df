namespace Engine.UI;

/// <summary>Toggles of which at most one is on, seen or not. A group that is disabled leaves them to themselves.</summary>
[SingleComponent]
public class ToggleGroup : UIComponent
{
    /// <summary>All may be off.</summary>
    public bool AllowSwitchOff;

    private readonly List<Toggle> _toggles = [];

    /// <summary>At least one member has been seen.</summary>
    private bool _wasShown;

    /// <summary>No member was seen yet, or the chosen one has left.</summary>
    private bool _mayLackChoice = true;

    public bool AnyTogglesOn => FirstActiveToggle != null;

    public Toggle? FirstActiveToggle => _toggles.Find(IsOn);

    private Toggle? FirstSeen => _toggles.Find(IsSeen);

    /// <summary>Stays on when a group that was disabled finds several on.</summary>
    internal Toggle? LastChosen { private get; set; }

    /// <summary>A new list of the members that are on, in order of joining.</summary>
    public List<Toggle> GetActiveToggles() => _toggles.FindAll(IsOn);

    public void RegisterToggle(Toggle toggle)
    {
        if (!Contains(toggle))
            _toggles.Add(toggle);
    }

    public void UnregisterToggle(Toggle toggle)
    {
        if (_toggles.Remove(toggle))
            _mayLackChoice |= toggle.IsOn;
    }

    /// <summary>Switches all other members off.</summary>
    /// <exception cref="ArgumentException">The toggle is no member.</exception>
    public void NotifyToggleOn(Toggle toggle, bool notifies = true)
    {
        if (!Contains(toggle))
            throw new ArgumentException($"The toggle {toggle.Name} is no member of the group {Name}.", nameof(toggle));
        SwitchOff(toggle, notifies);
    }

    /// <summary>Also where the group does not allow it otherwise.</summary>
    public void SetAllTogglesOff(bool notifies = true) => SwitchOff(except: null, notifies);

    /// <summary>
    /// Leaves only the first one on that is on. Where none is and one must be, the first member is switched on,
    /// but none that is hidden or disabled while the group is seen.
    /// </summary>
    public void EnsureValidState()
    {
        _toggles.RemoveAll(static toggle => toggle == null);
        if (AnyTogglesOn)
            SwitchOff(FirstActiveToggle, notifies: true);
        else if (!AllowSwitchOff && (IsShown ? FirstSeen : _toggles.FirstOrDefault()) is { } first)
            first.IsOn = true;
    }

    internal bool Contains(Toggle toggle) => _toggles.Contains(toggle);

    internal bool MaySwitchOff(Toggle toggle) => AllowSwitchOff || _toggles.Exists(other => other != toggle && IsOn(other));

    protected override void OnEnable()
    {
        if (LastChosen != null && LastChosen.IsOn && Contains(LastChosen))
            SwitchOff(LastChosen, notifies: true);
    }

    /// <summary>One that is only hidden keeps its choice, whatever that is.</summary>
    protected override void OnDisable() => _mayLackChoice |= !Enabled;

    /// <summary>Not before: the members below the group are enabled after it.</summary>
    protected override void Start()
    {
        if (FirstSeen == null)
            EnsureValidState();
        Settle();
    }

    protected override void LateUpdate() => Settle();

    private static bool IsOn(Toggle toggle) => toggle != null && toggle.IsOn;

    private static bool IsSeen(Toggle toggle) => toggle != null && toggle.IsActiveAndEnabled;

    /// <summary>Sees to it that there is a choice among members that are seen; later hiding the chosen one changes nothing.</summary>
    private void Settle()
    {
        if (!_mayLackChoice || FirstSeen is not { } first)
            return;
        bool isFirstTime = !_wasShown;
        (_mayLackChoice, _wasShown) = (false, true);
        if (isFirstTime && !AllowSwitchOff && FirstActiveToggle is { } chosen && IsLeftOut(chosen))
            first.IsOn = true;
        else
            EnsureValidState();
    }

    /// <summary>Whether a toggle is hidden by itself, not with other members on a page that will be shown later.</summary>
    private bool IsLeftOut(Toggle toggle)
    {
        Transform? hidden = toggle.Transform;
        while (hidden != null && hidden.GameObject.ActiveSelf)
            hidden = hidden.Parent;
        return hidden != null && !_toggles.Exists(other => other != null && other != toggle && other.Transform.IsChildOf(hidden));
    }

    private void SwitchOff(Toggle? except, bool notifies)
    {
        using var toggles = Snapshot<Toggle>.Of(_toggles);
        bool wasOn = except != null && except.IsOn;
        foreach (Toggle toggle in toggles.Items)
        {
            if (wasOn && !except!.IsOn)
                return; // a listener has chosen another one, which has switched the rest off
            if (toggle != null && toggle != except)
                toggle.Switch(isOn: false, notifies);
        }
    }
}
