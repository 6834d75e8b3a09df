namespace Engine.UI;

/// <summary>A control that is on or off: a check box or, in a group, one of several choices.</summary>
public class Toggle : ValueControl<bool>, IPointerClickHandler, ISubmitHandler, IStoredForm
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

    /// <summary>The toggle is a member also while it is hidden or disabled. One that is on switches the others off when it joins.</summary>
    public ToggleGroup? Group
    {
        get => _group != null ? _group : null;
        set
        {
            Leave();
            _group = value;
            Join();
        }
    }

    private bool IsRuledByGroup => this != null && !IsBeingLoaded && _group != null && _group.Enabled && _group.Contains(this);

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

    void IStoredForm.BeforeStoring()
    {
    }

    /// <summary>A copy on a hidden page does not wake, and its group must know of it all the same.</summary>
    void IStoredForm.AfterLoading() => Group.Alive()?.RegisterToggle(this);

    /// <summary>Changes the state without asking the group whether it may.</summary>
    internal void Switch(bool isOn, bool notifies)
    {
        bool changes = _isOn != isOn;
        _isOn = isOn;
        if (changes)
            ShowMark(instant: ToggleTransition != ToggleTransition.Fade || !IsActiveAndEnabled);
        if (isOn)
            BecomeChoice(notifies);

        // A listener of the others may have switched this one back, and that has been reported then.
        if (changes && notifies && _isOn == isOn)
            Report(isOn);
    }

    protected override void Awake()
    {
        base.Awake();
        ShowMark(instant: true);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowMark(instant: true);
        Join();
    }

    protected override void OnDestroy() => Leave();

    private void Set(bool isOn, bool notifies)
    {
        if (isOn || !IsRuledByGroup || _group!.MaySwitchOff(this))
            Switch(isOn, notifies);
    }

    private void Join()
    {
        if (_group == null)
            return;
        _group.RegisterToggle(this);
        if (_isOn)
            BecomeChoice(notifies: true);
    }

    private void BecomeChoice(bool notifies)
    {
        if (_group != null)
            _group.LastChosen = this;
        if (IsRuledByGroup)
            _group!.NotifyToggleOn(this, notifies);
    }

    private void Leave()
    {
        if (_group != null)
            _group.UnregisterToggle(this);
    }

    private void ShowMark(bool instant)
    {
        if (Graphic != null && this != null && !IsBeingLoaded)
            Graphic.CrossFadeColor(Color.White with { A = _isOn ? 1 : 0 }, instant ? 0 : FadeSeconds, ignoreTimeScale: true, useAlpha: true, useRgb: false);
    }
}
