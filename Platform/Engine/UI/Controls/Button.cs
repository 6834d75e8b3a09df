namespace Engine.UI;

/// <summary>A control that is clicked, or pressed with the submit key while it is selected.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>What content has a click do, before the listeners hear of it.</summary>
    public List<MethodCall> OnClick = [];

    public UIEvent Clicked { get; } = new();

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Click();
    }

    public virtual void OnSubmit(BaseEventData data)
    {
        ShowShortPress();
        Click();
    }

    private void Click()
    {
        if (!TakesInput)
            return;
        MethodCall.InvokeAll<object?>(OnClick, this, null);
        Clicked.Invoke();
    }
}
