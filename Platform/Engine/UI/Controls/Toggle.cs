namespace Engine.UI;

/// <summary>A control that is on or off: a check box or, in a group, one of several choices.</summary>
public class Toggle : ValueControl<bool>, IPointerClickHandler, ISubmitHandler
{
    private const float FadeSeconds = 0.1f;

    /// <summary>The mark, which is seen while the toggle is on.</summary>
    public Graphic? Graphic;
    public ToggleTransition ToggleTransition = ToggleTransition.Fade;

    [Serialized] private bool _isOn;
    [Serialized] private ToggleGroup? _group;

    /// <summary>The only one of a group that is on stays on, unless the group allows otherwise.</summary>
    public bool IsOn
    {
        get => _isOn;
        set => Set(value, notifies: true);
    }

    /// <summary>The toggle is a member while it is enabled. One that is on switches the others off when it joins.</summary>
    public ToggleGroup? Group
    {
        get => _group != null ? _group : null;
        set
        {
            Leave();
            _group = value;
            if (IsActiveAndEnabled)
                Join();
        }
    }

    private bool IsInActiveGroup => IsActiveAndEnabled && _group != null && _group.IsActiveAndEnabled && _group.Contains(this);

    public void SetIsOnWithoutNotify(bool isOn) => Set(isOn, notifies: false);

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left && TakesInput)
            IsOn = !IsOn;
    }

    public virtual void OnSubmit(BaseEventData data)
    {
        if (TakesInput)
            IsOn = !IsOn;
    }

    /// <summary>Changes the state without asking the group whether it may.</summary>
    internal void Switch(bool isOn, bool notifies)
    {
        if (_isOn == isOn)
            return;
        _isOn = isOn;
        ShowMark(instant: ToggleTransition != ToggleTransition.Fade);
        if (isOn && IsInActiveGroup)
            _group!.NotifyToggleOn(this, notifies);

        // A listener of the others may have switched this one back, and that has been reported then.
        if (notifies && _isOn == isOn)
            Report(isOn);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowMark(instant: true);
        Join();
    }

    protected override void OnDisable()
    {
        Leave();
        base.OnDisable();
    }

    private void Set(bool isOn, bool notifies)
    {
        if (isOn || !IsInActiveGroup || _group!.MaySwitchOff(this))
            Switch(isOn, notifies);
    }

    private void Join()
    {
        if (_group == null)
            return;
        _group.RegisterToggle(this);
        if (_isOn && IsInActiveGroup)
            _group.NotifyToggleOn(this);
    }

    private void Leave()
    {
        if (_group != null)
            _group.UnregisterToggle(this);
    }

    private void ShowMark(bool instant)
    {
        if (Graphic != null && IsActiveAndEnabled)
            Graphic.CrossFadeColor(Color.White with { A = _isOn ? 1 : 0 }, instant ? 0 : FadeSeconds, ignoreTimeScale: true, useAlpha: true, useRgb: false);
    }
}
