/*
 * Keeps track of whether a control is hovered, pressed, selected and allowed input, and shows that
 * as a tint, a sprite or an animator trigger. Event handlers and setters change a field and then
 * call ShowState, which draws the one state that CurrentState picks. OnEnable adds the control to
 * a static list that all controls share, reads its selection and groups afresh and draws without a
 * fade; OnDisable takes it out and clears the flags. Setters for how or where the state is shown
 * go through ChangeDisplay, which must clear the old look before the field changes.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>
/// The base of all controls: it can be selected, shows its state, and passes the selection on to its neighbours.
/// </summary>
[SingleComponent]
public partial class Selectable : UIComponent,
    IMoveHandler, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, ISelectHandler, IDeselectHandler
{
    /// <summary>
    /// OnEnable adds and OnDisable removes. All hands out this very list, so a control that is
    /// enabled or disabled while somebody enumerates it makes the enumeration throw.
    /// </summary>
    private static readonly List<Selectable> EnabledOnes = [];

    [Serialized] private Navigation _navigation = Navigation.Default;
    [Serialized] private SelectableTransition _transition = SelectableTransition.ColorTint;
    [Serialized] private ColorBlock _colors = ColorBlock.Default;
    [Serialized] private SpriteState _spriteState;
    [Serialized] private AnimationTriggers? _animationTriggers = new();
    [Serialized] private bool _interactable = true;
    [Serialized] private Graphic? _targetGraphic;
    /// <summary>
    /// The last answer of CanvasGroup.AllowsInput, renewed on enabling and when groups or the
    /// parent change. IsInteractable relies on it only while the control is active or once it is
    /// destroyed.
    /// </summary>
    private bool _groupsAllow = true;
    private bool _isPointerInside;
    private bool _isPointerDown;
    private bool _isSelected;

    /// <summary>
    /// Trigger uses the number of a state as an index into its list of names, so the order here and
    /// there must stay the same.
    /// </summary>
    private enum State
    {
        Normal,
        Highlighted,
        Pressed,
        Selected,
        Disabled,
    }

    /// <summary>In order of enabling.</summary>
    public static IReadOnlyList<Selectable> All => EnabledOnes;

    public Navigation Navigation
    {
        get => _navigation;
        // Nothing is drawn again, as navigation has no part in the look; the next move reads the
        // new value.
        set => _navigation = value;
    }

    public SelectableTransition Transition
    {
        get => _transition;
        set => ChangeDisplay(ref _transition, value);
    }

    public ColorBlock Colors
    {
        get => _colors;
        set => Change(ref _colors, value);
    }

    public SpriteState SpriteState
    {
        get => _spriteState;
        set => Change(ref _spriteState, value);
    }

    public AnimationTriggers? AnimationTriggers
    {
        get => _animationTriggers;
        set => Change(ref _animationTriggers, value);
    }

    /// <summary>What is tinted, or shows the sprites: the graphic of the own object until another is set.</summary>
    public Graphic? TargetGraphic
    {
        // The search on the own object serves only until Awake has filled the field. After that a
        // target set to null stays null, and nothing is tinted or swapped.
        get => _targetGraphic != null ? _targetGraphic : HasWoken ? null : GetComponent<Graphic>();
        set => ChangeDisplay(ref _targetGraphic, value);
    }

    /// <summary>What the animation transition triggers: the one on the own object.</summary>
    public Animator? Animator => GameObject.GetComponent<Animator>();

    /// <summary>The control's own switch; groups above it have theirs.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            Change(ref _interactable, value);
            // The field is already false here, so a state shown while the selection is taken away
            // is Disabled. A selection that is already being moved is left alone.
            if (!value && EventSystem.Current is { IsSelecting: false } system && ReferenceEquals(system.SelectedObject, GameObject))
                system.Select(null);
        }
    }

    /// <summary>False also once a callback has destroyed the control.</summary>
    protected bool TakesInput => IsActiveAndEnabled && IsInteractable();

    /// <summary>
    /// The first match wins: a control that is hovered, selected and held shows Pressed, and after
    /// the release Selected, not Highlighted.
    /// </summary>
    private State CurrentState =>
        !IsInteractable() ? State.Disabled
        : _isPointerDown ? State.Pressed
        : _isSelected ? State.Selected
        : _isPointerInside ? State.Highlighted
        : State.Normal;

    /// <summary>Whether the control and the groups above it allow input. Hidden groups tell nobody of their changes, so they are asked.</summary>
    public virtual bool IsInteractable() => _interactable && (IsActiveAndEnabled || IsDestroyed ? _groupsAllow : CanvasGroup.AllowsInput(Transform));

    /// <summary>Makes the control the selected one, unless the selection is being moved already.</summary>
    public virtual void Select()
    {
        if (EventSystem.Current is { IsSelecting: false } system)
            system.Select(GameObject);
    }

    public virtual void OnPointerDown(PointerEventData data)
    {
        if (data.Button != PointerButton.Left)
            return;
        // Without navigation a click still presses the control but leaves the selection where it
        // is.
        if (IsInteractable() && _navigation.Mode != NavigationMode.None && data.EventSystem is { } system)
            system.Select(GameObject, data);
        // Set even when input is not allowed: CurrentState puts Disabled first, and the pressed
        // look appears if input is allowed again while the button is held.
        _isPointerDown = true;
        ShowState(instant: false);
    }

    public virtual void OnPointerUp(PointerEventData data)
    {
        if (data.Button != PointerButton.Left)
            return;
        _isPointerDown = false;
        ShowState(instant: false);
    }

    public virtual void OnPointerEnter(PointerEventData data)
    {
        _isPointerInside = true;
        ShowState(instant: false);
    }

    public virtual void OnPointerExit(PointerEventData data)
    {
        _isPointerInside = false;
        ShowState(instant: false);
    }

    public virtual void OnSelect(BaseEventData data)
    {
        _isSelected = true;
        ShowState(instant: false);
    }

    public virtual void OnDeselect(BaseEventData data)
    {
        _isSelected = false;
        ShowState(instant: false);
    }

    protected override void Awake()
    {
        if (_targetGraphic == null)
            _targetGraphic = GameObject.GetComponent<Graphic>();
    }

    protected override void OnEnable()
    {
        EnabledOnes.Add(this);
        _isPointerDown = false;
        // OnDisable cleared the flag, and the object may be the selected one by now, so the event
        // system is asked.
        _isSelected = EventSystem.Current is { } system && ReferenceEquals(system.SelectedObject, GameObject);
        _groupsAllow = CanvasGroup.AllowsInput(Transform);
        ShowState(instant: true);
    }

    protected override void OnDisable()
    {
        EnabledOnes.Remove(this);
        _isPointerInside = _isPointerDown = _isSelected = false;
        // ShowState draws nothing for a control that is not active and enabled, so the normal look
        // is set directly.
        Show(State.Normal, instant: true);
    }

    protected override void OnCanvasGroupChanged()
    {
        bool allow = CanvasGroup.AllowsInput(Transform);
        // Without a change in the answer nothing is drawn, so a running fade is not started anew
        // and no trigger is set again.
        if (allow == _groupsAllow)
            return;
        _groupsAllow = allow;
        ShowState(instant: false);
    }

    /// <summary>
    /// Another parent can bring other groups above the control.
    /// </summary>
    protected override void OnTransformParentChanged() => OnCanvasGroupChanged();

    /// <summary>For a press by key, which has no duration: the pressed look fades back at once.</summary>
    protected void ShowShortPress()
    {
        // Only a tint can fade back. A swapped sprite would be replaced within the same call and
        // never be seen.
        if (!TakesInput || _transition != SelectableTransition.ColorTint)
            return;
        Show(State.Pressed, instant: true);
        ShowState(instant: false);
    }

    private void ShowState(bool instant)
    {
        if (IsActiveAndEnabled)
            Show(CurrentState, instant);
    }

    private void Show(State state, bool instant)
    {
        // This comes before the check for a graphic because an animator needs none.
        if (_transition == SelectableTransition.Animation)
            Trigger(state);
        if (TargetGraphic is not { } graphic)
            return;
        switch (_transition)
        {
            case SelectableTransition.ColorTint:
                Color tint = state switch
                {
                    State.Highlighted => _colors.HighlightedColor,
                    State.Pressed => _colors.PressedColor,
                    State.Selected => _colors.SelectedColor,
                    State.Disabled => _colors.DisabledColor,
                    _ => _colors.NormalColor,
                };
                // The fade ignores the time scale, so controls also respond while the game is
                // paused.
                graphic.CrossFadeColor(tint * _colors.ColorMultiplier, instant ? 0 : _colors.FadeDuration, ignoreTimeScale: true, useAlpha: true, useRgb: true);
                break;
            case SelectableTransition.SpriteSwap when graphic is Image image:
                // Null in the normal state takes the override away, so that the image shows its
                // own sprite.
                image.OverrideSprite = state switch
                {
                    State.Highlighted => _spriteState.HighlightedSprite,
                    State.Pressed => _spriteState.PressedSprite,
                    State.Selected => _spriteState.SelectedSprite,
                    State.Disabled => _spriteState.DisabledSprite,
                    _ => null,
                };
                break;
        }
    }

    /// <summary>Takes back the triggers of states that were left before the animator came to them.</summary>
    private void Trigger(State state)
    {
        if (_animationTriggers is not { } triggers || Animator == null || !Animator.Enabled || !GameObject.ActiveInHierarchy)
            return;
        // In the order of State: Pressed is 2 and finds PressedTrigger.
        ReadOnlySpan<string> names =
            [triggers.NormalTrigger, triggers.HighlightedTrigger, triggers.PressedTrigger, triggers.SelectedTrigger, triggers.DisabledTrigger];
        // The trigger of the new state is reset too, so it has to be set after this loop.
        foreach (string name in names)
        {
            if (!string.IsNullOrEmpty(name))
                Animator.ResetTrigger(name);
        }
        if (!string.IsNullOrEmpty(names[(int)state]))
            Animator.SetTrigger(names[(int)state]);
    }

    /// <summary>For how or where the state is shown: what has shown it so far gets its own look back.</summary>
    private void ChangeDisplay<T>(ref T field, T value)
    {
        // Before waking there is no earlier look to take back. Afterwards this has to run before
        // the field is written, because TargetGraphic and the transition would then already be the
        // new ones.
        if (HasWoken && TargetGraphic != null && !EqualityComparer<T>.Default.Equals(field, value))
        {
            // White is the neutral tint, and it is set without a fade because a graphic that is
            // being replaced gets no further updates from here.
            if (_transition == SelectableTransition.ColorTint)
                TargetGraphic.CrossFadeColor(Color.White, seconds: 0, ignoreTimeScale: true, useAlpha: true, useRgb: true);
            else if (_transition == SelectableTransition.SpriteSwap && TargetGraphic is Image image)
                image.OverrideSprite = null;
        }
        Change(ref field, value);
    }

    private void Change<T>(ref T field, T value)
    {
        // An equal value ends here, so setting the same one each frame does not restart the fade.
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ShowState(instant: false);
    }
}
