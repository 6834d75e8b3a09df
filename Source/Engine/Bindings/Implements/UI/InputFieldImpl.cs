using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.InputField>;

namespace Tulk.Impl;

/// <summary>Text fields with plain texts.</summary>
public static partial class InputFieldImpl
{
    public static partial void Bind();

    /// handle field, three int tokens that are called with the text: at each change, when editing ends, when it is submitted
    private static void InputField_RegisterInputFieldCallBack(MemoryStore store) => UICalls.ListenToField<InputField>(store);

    /// handle field -> bool
    private static void InputField_GetShouldHideMobileInput(MemoryStore store) => Get(store, static field => field.ShouldHideMobileInput);

    /// handle field -> bool
    private static void InputField_GetShouldActivateOnSelect(MemoryStore store) => Get(store, static field => field.ShouldActivateOnSelect, true);

    /// handle field -> text
    private static void InputField_GetText(MemoryStore store) => UICalls.GetText(store, static (InputField field) => field.Text);

    /// handle field -> bool
    private static void InputField_GetIsFocused(MemoryStore store) => Get(store, static field => field.IsFocused);

    /// handle field -> float
    private static void InputField_GetCaretBlinkRate(MemoryStore store) => Get(store, static field => field.CaretBlinkRate, InputFieldBase.DefaultBlinkRate);

    /// handle field -> int
    private static void InputField_GetCaretWidth(MemoryStore store) => Get(store, static field => field.CaretWidth, 1);

    /// handle field -> twin, or 0
    private static void InputField_GetTextComponent(MemoryStore store) => Get(store, static field => field.TextComponent.ToNativePointer());

    /// handle field -> twin, or 0
    private static void InputField_GetPlaceholder(MemoryStore store) => Get(store, static field => field.Placeholder.ToNativePointer());

    /// handle field -> colour
    private static void InputField_GetCaretColor(MemoryStore store) => Get(store, static field => field.CaretColor, Color.White);

    /// handle field -> bool
    private static void InputField_GetCustomCaretColor(MemoryStore store) => Get(store, static field => field.CustomCaretColor);

    /// handle field -> colour
    private static void InputField_GetSelectionColor(MemoryStore store) => Get(store, static field => field.SelectionColor, InputFieldBase.DefaultSelectionColor);

    /// handle field -> int
    private static void InputField_GetCharacterLimit(MemoryStore store) => Get(store, static field => field.CharacterLimit);

    /// handle field -> int `FieldContentType`
    private static void InputField_GetContentType(MemoryStore store) => Get(store, static field => field.ContentType);

    /// handle field -> int `FieldLineType`
    private static void InputField_GetLineType(MemoryStore store) => Get(store, static field => field.LineType);

    /// handle field -> int `FieldInputType`
    private static void InputField_GetInputType(MemoryStore store) => Get(store, static field => field.InputType);

    /// handle field -> a new twin of its open keyboard, or 0
    private static void InputField_GetTouchScreenKeyboard(MemoryStore store) =>
        Get<LongPtr>(store, static field => field.TouchScreenKeyboard is { } open ? new TouchScreenKeyboardWrapper(open).native_token : 0);

    /// handle field -> int `TouchKeyboardType`
    private static void InputField_GetKeyboardType(MemoryStore store) => Get(store, static field => field.KeyboardType);

    /// handle field -> int `CharacterValidation`
    private static void InputField_GetCharacterValidation(MemoryStore store) => Get(store, static field => field.CharacterValidation);

    /// handle field -> bool
    private static void InputField_GetReadOnly(MemoryStore store) => Get(store, static field => field.ReadOnly);

    /// handle field -> bool
    private static void InputField_GetMultiLine(MemoryStore store) => Get(store, static field => field.MultiLine);

    /// handle field -> two bytes UTF-16
    private static void InputField_GetAsteriskChar(MemoryStore store) => Get(store, static field => field.AsteriskChar, '*');

    /// handle field -> bool
    private static void InputField_GetWasCanceled(MemoryStore store) => Get(store, static field => field.WasCanceled);

    /// handle field -> int
    private static void InputField_GetCaretPosition(MemoryStore store) => Get(store, static field => field.CaretPosition);

    /// handle field -> int
    private static void InputField_GetSelectionAnchorPosition(MemoryStore store) => Get(store, static field => field.SelectionAnchorPosition);

    /// handle field -> int
    private static void InputField_GetSelectionFocusPosition(MemoryStore store) => Get(store, static field => field.SelectionFocusPosition);

    /// handle field -> float
    private static void InputField_GetPreferredWidth(MemoryStore store) => Get(store, static field => field.PreferredWidth, -1);

    /// handle field -> float
    private static void InputField_GetPreferredHeight(MemoryStore store) => Get(store, static field => field.PreferredHeight, -1);

    /// handle field, bool
    private static void InputField_SetShouldHideMobileInput(MemoryStore store) => Set<bool>(store, static (field, value) => field.ShouldHideMobileInput = value);

    /// handle field, bool
    private static void InputField_SetShouldActivateOnSelect(MemoryStore store) => Set<bool>(store, static (field, value) => field.ShouldActivateOnSelect = value);

    /// handle field, inline text; a change is reported at once
    private static void InputField_SetText(MemoryStore store) => UICalls.SetText(store, static (InputField field, string text) => field.Text = text);

    /// handle field, float
    private static void InputField_SetCaretBlinkRate(MemoryStore store) => Set<float>(store, static (field, value) => field.CaretBlinkRate = value);

    /// handle field, int
    private static void InputField_SetCaretWidth(MemoryStore store) => Set<int>(store, static (field, value) => field.CaretWidth = value);

    /// handle field, handle text, or 0 for none
    private static void InputField_SetTextComponent(MemoryStore store) =>
        UICalls.SetOrClear(store, static (InputField field, Text? text) => field.TextComponent = text);

    /// handle field, handle graphic, or 0 for none
    private static void InputField_SetPlaceholder(MemoryStore store) =>
        UICalls.SetOrClear(store, static (InputField field, Graphic? graphic) => field.Placeholder = graphic);

    /// handle field, colour
    private static void InputField_SetCaretColor(MemoryStore store) => Set<Color>(store, static (field, value) => field.CaretColor = value);

    /// handle field, bool
    private static void InputField_SetCustomCaretColor(MemoryStore store) => Set<bool>(store, static (field, value) => field.CustomCaretColor = value);

    /// handle field, colour
    private static void InputField_SetSelectionColor(MemoryStore store) => Set<Color>(store, static (field, value) => field.SelectionColor = value);

    /// handle field, int
    private static void InputField_SetCharacterLimit(MemoryStore store) => Set<int>(store, static (field, value) => field.CharacterLimit = value);

    /// handle field, int `FieldContentType`
    private static void InputField_SetContentType(MemoryStore store) => Set<FieldContentType>(store, static (field, value) => field.ContentType = value);

    /// handle field, int `FieldLineType`
    private static void InputField_SetLineType(MemoryStore store) => Set<FieldLineType>(store, static (field, value) => field.LineType = value);

    /// handle field, int `FieldInputType`
    private static void InputField_SetInputType(MemoryStore store) => Set<FieldInputType>(store, static (field, value) => field.InputType = value);

    /// handle field, int `TouchKeyboardType`
    private static void InputField_SetKeyboardType(MemoryStore store) => Set<TouchKeyboardType>(store, static (field, value) => field.KeyboardType = value);

    /// handle field, int `CharacterValidation`
    private static void InputField_SetCharacterValidation(MemoryStore store) =>
        Set<CharacterValidation>(store, static (field, value) => field.CharacterValidation = value);

    /// handle field, bool
    private static void InputField_SetReadOnly(MemoryStore store) => Set<bool>(store, static (field, value) => field.ReadOnly = value);

    /// handle field, two bytes UTF-16
    private static void InputField_SetAsteriskChar(MemoryStore store) => Set<char>(store, static (field, value) => field.AsteriskChar = value);

    /// handle field, int
    private static void InputField_SetCaretPosition(MemoryStore store) => Set<int>(store, static (field, value) => field.CaretPosition = value);

    /// handle field, int
    private static void InputField_SetSelectionAnchorPosition(MemoryStore store) => Set<int>(store, static (field, value) => field.SelectionAnchorPosition = value);

    /// handle field, int
    private static void InputField_SetSelectionFocusPosition(MemoryStore store) => Set<int>(store, static (field, value) => field.SelectionFocusPosition = value);

    /// handle field, inline text
    private static void InputField_SetTextWithoutNotify(MemoryStore store) =>
        UICalls.SetText(store, static (InputField field, string text) => field.SetTextWithoutNotify(text));

    /// handle field, bool whether the selection is extended
    private static void InputField_MoveTextEnd(MemoryStore store) => Set<bool>(store, static (field, value) => field.MoveTextEnd(value));

    /// handle field, bool whether the selection is extended
    private static void InputField_MoveTextStart(MemoryStore store) => Set<bool>(store, static (field, value) => field.MoveTextStart(value));

    /// handle field
    private static void InputField_ForceLabelUpdate(MemoryStore store) => Act(store, static field => field.ForceLabelUpdate());

    /// handle field
    private static void InputField_ActivateInputField(MemoryStore store) => Act(store, static field => field.Activate());

    /// handle field
    private static void InputField_DeactivateInputField(MemoryStore store) => Act(store, static field => field.Deactivate());
}
