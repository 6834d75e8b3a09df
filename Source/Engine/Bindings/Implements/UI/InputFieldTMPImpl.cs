using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.DistanceFieldInputField>;

namespace Tulk.Impl;

/// <summary>Text fields with distance-field texts.</summary>
public static partial class InputFieldTMPImpl
{
    public static partial void Bind();

    /// handle field, three int tokens that are called with the text: at each change, when editing ends, when it is submitted
    private static void InputFieldTMP_RegisterInputFieldTMPCallBack(MemoryStore store) => UICalls.ListenToField<DistanceFieldInputField>(store);

    /// handle field -> bool
    private static void InputFieldTMP_GetShouldHideMobileInput(MemoryStore store) => Get(store, static field => field.ShouldHideMobileInput);

    /// handle field -> bool
    private static void InputFieldTMP_GetShouldHideSoftKeyboard(MemoryStore store) => Get(store, static field => field.ShouldHideSoftKeyboard);

    /// handle field -> text
    private static void InputFieldTMP_GetText(MemoryStore store) => UICalls.GetText(store, static (DistanceFieldInputField field) => field.Text);

    /// handle field -> bool
    private static void InputFieldTMP_GetIsFocused(MemoryStore store) => Get(store, static field => field.IsFocused);

    /// handle field -> float
    private static void InputFieldTMP_GetCaretBlinkRate(MemoryStore store) => Get(store, static field => field.CaretBlinkRate, InputFieldBase.DefaultBlinkRate);

    /// handle field -> int
    private static void InputFieldTMP_GetCaretWidth(MemoryStore store) => Get(store, static field => field.CaretWidth, 1);

    /// handle field -> twin, or 0
    private static void InputFieldTMP_GetTextViewport(MemoryStore store) => Get(store, static field => field.TextViewport.ToNativePointer());

    /// handle field -> twin, or 0
    private static void InputFieldTMP_GetTextComponent(MemoryStore store) => Get(store, static field => field.TextComponent.ToNativePointer());

    /// handle field -> twin, or 0
    private static void InputFieldTMP_GetPlaceholder(MemoryStore store) => Get(store, static field => field.Placeholder.ToNativePointer());

    /// handle field -> twin, or 0
    private static void InputFieldTMP_GetVerticalScrollbar(MemoryStore store) => Get(store, static field => field.VerticalScrollbar.ToNativePointer());

    /// handle field -> float
    private static void InputFieldTMP_GetScrollSensitivity(MemoryStore store) => Get(store, static field => field.ScrollSensitivity);

    /// handle field -> colour
    private static void InputFieldTMP_GetCaretColor(MemoryStore store) => Get(store, static field => field.CaretColor, Color.White);

    /// handle field -> bool
    private static void InputFieldTMP_GetCustomCaretColor(MemoryStore store) => Get(store, static field => field.CustomCaretColor);

    /// handle field -> colour
    private static void InputFieldTMP_GetSelectionColor(MemoryStore store) => Get(store, static field => field.SelectionColor, InputFieldBase.DefaultSelectionColor);

    /// handle field -> int
    private static void InputFieldTMP_GetCharacterLimit(MemoryStore store) => Get(store, static field => field.CharacterLimit);

    /// handle field -> float
    private static void InputFieldTMP_GetPointSize(MemoryStore store) => Get(store, static field => field.PointSize);

    /// handle field -> int `FieldContentType`
    private static void InputFieldTMP_GetContentType(MemoryStore store) => Get(store, static field => field.ContentType);

    /// handle field -> int `FieldLineType`
    private static void InputFieldTMP_GetLineType(MemoryStore store) => Get(store, static field => field.LineType);

    /// handle field -> int
    private static void InputFieldTMP_GetLineLimit(MemoryStore store) => Get(store, static field => field.LineLimit);

    /// handle field -> int `FieldInputType`
    private static void InputFieldTMP_GetInputType(MemoryStore store) => Get(store, static field => field.InputType);

    /// handle field -> int `TouchKeyboardType`
    private static void InputFieldTMP_GetKeyboardType(MemoryStore store) => Get(store, static field => field.KeyboardType);

    /// handle field -> int `CharacterValidation`
    private static void InputFieldTMP_GetCharacterValidation(MemoryStore store) => Get(store, static field => field.CharacterValidation);

    /// handle field -> bool
    private static void InputFieldTMP_GetReadOnly(MemoryStore store) => Get(store, static field => field.ReadOnly);

    /// handle field -> bool
    private static void InputFieldTMP_GetMultiLine(MemoryStore store) => Get(store, static field => field.MultiLine);

    /// handle field -> two bytes UTF-16
    private static void InputFieldTMP_GetAsteriskChar(MemoryStore store) => Get(store, static field => field.AsteriskChar, '*');

    /// handle field -> bool
    private static void InputFieldTMP_GetWasCanceled(MemoryStore store) => Get(store, static field => field.WasCanceled);

    /// handle field -> int
    private static void InputFieldTMP_GetCaretPosition(MemoryStore store) => Get(store, static field => field.CaretPosition);

    /// handle field -> int
    private static void InputFieldTMP_GetSelectionAnchorPosition(MemoryStore store) => Get(store, static field => field.SelectionAnchorPosition);

    /// handle field -> int
    private static void InputFieldTMP_GetSelectionFocusPosition(MemoryStore store) => Get(store, static field => field.SelectionFocusPosition);

    /// handle field -> float
    private static void InputFieldTMP_GetPreferredWidth(MemoryStore store) => Get(store, static field => field.PreferredWidth, -1);

    /// handle field -> float
    private static void InputFieldTMP_GetPreferredHeight(MemoryStore store) => Get(store, static field => field.PreferredHeight, -1);

    /// handle field, bool
    private static void InputFieldTMP_SetShouldHideMobileInput(MemoryStore store) => Set<bool>(store, static (field, value) => field.ShouldHideMobileInput = value);

    /// handle field, bool
    private static void InputFieldTMP_SetShouldHideSoftKeyboard(MemoryStore store) =>
        Set<bool>(store, static (field, value) => field.ShouldHideSoftKeyboard = value);

    /// handle field, inline text; a change is reported at once
    private static void InputFieldTMP_SetText(MemoryStore store) => UICalls.SetText(store, static (DistanceFieldInputField field, string text) => field.Text = text);

    /// handle field, float
    private static void InputFieldTMP_SetCaretBlinkRate(MemoryStore store) => Set<float>(store, static (field, value) => field.CaretBlinkRate = value);

    /// handle field, int
    private static void InputFieldTMP_SetCaretWidth(MemoryStore store) => Set<int>(store, static (field, value) => field.CaretWidth = value);

    /// handle field, handle text, or 0 for none
    private static void InputFieldTMP_SetTextComponent(MemoryStore store) =>
        UICalls.SetOrClear(store, static (DistanceFieldInputField field, DistanceFieldText? text) => field.TextComponent = text);

    /// handle field, handle graphic, or 0 for none
    private static void InputFieldTMP_SetPlaceholder(MemoryStore store) =>
        UICalls.SetOrClear(store, static (DistanceFieldInputField field, Graphic? graphic) => field.Placeholder = graphic);

    /// handle field, handle scrollbar, or 0 for none
    private static void InputFieldTMP_SetVerticalScrollbar(MemoryStore store) =>
        UICalls.SetOrClear(store, static (DistanceFieldInputField field, Scrollbar? scrollbar) => field.VerticalScrollbar = scrollbar);

    /// handle field, float
    private static void InputFieldTMP_SetScrollSensitivity(MemoryStore store) => Set<float>(store, static (field, value) => field.ScrollSensitivity = value);

    /// handle field, colour
    private static void InputFieldTMP_SetCaretColor(MemoryStore store) => Set<Color>(store, static (field, value) => field.CaretColor = value);

    /// handle field, bool
    private static void InputFieldTMP_SetCustomCaretColor(MemoryStore store) => Set<bool>(store, static (field, value) => field.CustomCaretColor = value);

    /// handle field, colour
    private static void InputFieldTMP_SetSelectionColor(MemoryStore store) => Set<Color>(store, static (field, value) => field.SelectionColor = value);

    /// handle field, int
    private static void InputFieldTMP_SetCharacterLimit(MemoryStore store) => Set<int>(store, static (field, value) => field.CharacterLimit = value);

    /// handle field, float
    private static void InputFieldTMP_SetPointSize(MemoryStore store) => Set<float>(store, static (field, value) => field.PointSize = value);

    /// handle field, int `FieldContentType`
    private static void InputFieldTMP_SetContentType(MemoryStore store) => Set<FieldContentType>(store, static (field, value) => field.ContentType = value);

    /// handle field, int `FieldLineType`
    private static void InputFieldTMP_SetLineType(MemoryStore store) => Set<FieldLineType>(store, static (field, value) => field.LineType = value);

    /// handle field, int
    private static void InputFieldTMP_SetLineLimit(MemoryStore store) => Set<int>(store, static (field, value) => field.LineLimit = value);

    /// handle field, int `FieldInputType`
    private static void InputFieldTMP_SetInputType(MemoryStore store) => Set<FieldInputType>(store, static (field, value) => field.InputType = value);

    /// handle field, int `CharacterValidation`
    private static void InputFieldTMP_SetCharacterValidation(MemoryStore store) =>
        Set<CharacterValidation>(store, static (field, value) => field.CharacterValidation = value);

    /// handle field, bool
    private static void InputFieldTMP_SetReadOnly(MemoryStore store) => Set<bool>(store, static (field, value) => field.ReadOnly = value);

    /// handle field, two bytes UTF-16
    private static void InputFieldTMP_SetAsteriskChar(MemoryStore store) => Set<char>(store, static (field, value) => field.AsteriskChar = value);

    /// handle field, int
    private static void InputFieldTMP_SetCaretPosition(MemoryStore store) => Set<int>(store, static (field, value) => field.CaretPosition = value);

    /// handle field, int
    private static void InputFieldTMP_SetSelectionAnchorPosition(MemoryStore store) =>
        Set<int>(store, static (field, value) => field.SelectionAnchorPosition = value);

    /// handle field, int
    private static void InputFieldTMP_SetSelectionFocusPosition(MemoryStore store) => Set<int>(store, static (field, value) => field.SelectionFocusPosition = value);

    /// handle field, inline text
    private static void InputFieldTMP_SetTextWithoutNotify(MemoryStore store) =>
        UICalls.SetText(store, static (DistanceFieldInputField field, string text) => field.SetTextWithoutNotify(text));

    /// handle field, bool whether the selection is extended
    private static void InputFieldTMP_MoveTextEnd(MemoryStore store) => Set<bool>(store, static (field, value) => field.MoveTextEnd(value));

    /// handle field, bool whether the selection is extended
    private static void InputFieldTMP_MoveTextStart(MemoryStore store) => Set<bool>(store, static (field, value) => field.MoveTextStart(value));

    /// handle field
    private static void InputFieldTMP_ForceLabelUpdate(MemoryStore store) =>
        Act(store, static field => field.ForceLabelUpdate());

    /// handle field
    private static void InputFieldTMP_ActivateInputField(MemoryStore store) => Act(store, static field => field.Activate());

    /// handle field
    private static void InputFieldTMP_DeactivateInputField(MemoryStore store) =>
        Act(store, static field => field.Deactivate());
}
