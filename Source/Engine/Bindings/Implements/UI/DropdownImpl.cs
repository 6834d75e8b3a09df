using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Dropdown>;

namespace Tulk.Impl;

/// <summary>Dropdowns with plain texts.</summary>
public static partial class DropdownImpl
{
    public static partial void Bind();

    /// handle dropdown, int token that is called with each new index, an int
    private static void Dropdown_RegisterDropdownCallBack(MemoryStore store) => UICalls.Listen(store, static (Dropdown dropdown) => dropdown.ValueChanged);

    /// handle dropdown -> twin, or 0
    private static void Dropdown_GetTemplate(MemoryStore store) => Get(store, static dropdown => dropdown.Template.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void Dropdown_GetCaptionText(MemoryStore store) => Get(store, static dropdown => dropdown.CaptionText.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void Dropdown_GetCaptionImage(MemoryStore store) => Get(store, static dropdown => dropdown.CaptionImage.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void Dropdown_GetItemText(MemoryStore store) => Get(store, static dropdown => dropdown.ItemText.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void Dropdown_GetItemImage(MemoryStore store) => Get(store, static dropdown => dropdown.ItemImage.ToNativePointer());

    /// handle dropdown -> array of options, each the twin of its sprite or 0 and its text; no answer without the dropdown
    private static void Dropdown_GetOptions(MemoryStore store) =>
        DropdownCalls<Text>.GetOptions<OptionDataWrapper>(store, "Dropdown_GetOptions Get Null Dropdown ComponentWrapper ! ");

    /// handle dropdown -> float
    private static void Dropdown_GetAlphaFadeSpeed(MemoryStore store) => Get(store, static dropdown => dropdown.AlphaFadeSpeed);

    /// handle dropdown -> int
    private static void Dropdown_GetValue(MemoryStore store) => Get(store, static dropdown => dropdown.Value);

    /// handle dropdown, handle rect, which cannot be taken away
    private static void Dropdown_SetTemplate(MemoryStore store) =>
        UICalls.SetFound(store, static (Dropdown dropdown, RectTransform rect) => dropdown.Template = rect);

    /// handle dropdown, handle text, which cannot be taken away
    private static void Dropdown_SetCaptionText(MemoryStore store) => UICalls.SetFound(store, static (Dropdown dropdown, Text text) => dropdown.CaptionText = text);

    /// handle dropdown, handle image, which cannot be taken away
    private static void Dropdown_SetCaptionImage(MemoryStore store) =>
        UICalls.SetFound(store, static (Dropdown dropdown, Image image) => dropdown.CaptionImage = image);

    /// handle dropdown, handle text, which cannot be taken away
    private static void Dropdown_SetItemText(MemoryStore store) => UICalls.SetFound(store, static (Dropdown dropdown, Text text) => dropdown.ItemText = text);

    /// handle dropdown, handle image, which cannot be taken away
    private static void Dropdown_SetItemImage(MemoryStore store) => UICalls.SetFound(store, static (Dropdown dropdown, Image image) => dropdown.ItemImage = image);

    /// handle dropdown, compact int number of options, each the handle of its sprite or 0 and its inline text
    private static void Dropdown_SetOptions(MemoryStore store) => DropdownCalls<Text>.TakeOptions<OptionDataWrapper>(store, replaces: true);

    /// handle dropdown, float seconds
    private static void Dropdown_SetAlphaFadeSpeed(MemoryStore store) => Set<float>(store, static (dropdown, value) => dropdown.AlphaFadeSpeed = value);

    /// handle dropdown, int index; a change is reported at once
    private static void Dropdown_SetValue(MemoryStore store) => Set<int>(store, static (dropdown, value) => dropdown.Value = value);

    /// handle dropdown, int index
    private static void Dropdown_SetValueWithoutNotify(MemoryStore store) => Set<int>(store, static (dropdown, value) => dropdown.SetValueWithoutNotify(value));

    /// handle dropdown
    private static void Dropdown_RefreshShownValue(MemoryStore store) => Act(store, static dropdown => dropdown.RefreshShownValue());

    /// handle dropdown, compact int number of options, each the handle of its sprite or 0 and its inline text
    private static void Dropdown_AddOptions_OptionData(MemoryStore store) => DropdownCalls<Text>.TakeOptions<OptionDataWrapper>(store, replaces: false);

    /// handle dropdown, compact int number of options, each an inline text
    private static void Dropdown_AddOptions_String(MemoryStore store) => DropdownCalls<Text>.AddTexts(store);

    /// handle dropdown, compact int number of options, each the handle of a sprite
    private static void Dropdown_AddOptions_Sprite(MemoryStore store) => DropdownCalls<Text>.AddSprites(store);

    /// handle dropdown
    private static void Dropdown_ClearOptions(MemoryStore store) => Act(store, static dropdown => dropdown.ClearOptions());

    /// handle dropdown
    private static void Dropdown_Show(MemoryStore store) => Act(store, static dropdown => dropdown.Show());

    /// handle dropdown
    private static void Dropdown_Hide(MemoryStore store) => Act(store, static dropdown => dropdown.Hide());

    public sealed class OptionDataWrapper : DropdownOptionRecord;
}
