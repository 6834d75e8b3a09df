namespace Engine.UI;

/// <summary>A text field with a plain text as its label.</summary>
public class InputField : InputFieldBase
{
    /// <summary>Without it a selected field waits for a click or the submit key.</summary>
    public bool ShouldActivateOnSelect = true;

    [Serialized] private Text? _textComponent;

    /// <summary>On an object below the field's. The field sets its content, and how it wraps.</summary>
    public Text? TextComponent
    {
        get => _textComponent != null ? _textComponent : null;
        set => ChangeLook(ref _textComponent, value);
    }

    private protected override Graphic? Label => TextComponent;

    private protected override bool ActivatesOnSelect => ShouldActivateOnSelect;
}
