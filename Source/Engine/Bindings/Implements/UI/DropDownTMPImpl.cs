using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.DistanceFieldDropdown>;

namespace Tulk.Impl;

/// <summary>Dropdowns with distance-field texts.</summary>
public static partial class DropDownTMPImpl
{
    public static partial void Bind();

    /// handle dropdown, int token that is called with each new index, an int
    private static void DropdownTMP_RegisterDropdownTMPCallBack(MemoryStore store) =>
        UICalls.Listen(store, static (DistanceFieldDropdown dropdown) => dropdown.ValueChanged);

    /// handle dropdown -> twin, or 0
    private static void DropdownTMP_GetTemplate(MemoryStore store) => Get(store, static dropdown => dropdown.Template.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void DropdownTMP_GetCaptionText(MemoryStore store) => Get(store, static dropdown => dropdown.CaptionText.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void DropdownTMP_GetCaptionImage(MemoryStore store) => Get(store, static dropdown => dropdown.CaptionImage.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void DropdownTMP_GetItemText(MemoryStore store) => Get(store, static dropdown => dropdown.ItemText.ToNativePointer());

    /// handle dropdown -> twin, or 0
    private static void DropdownTMP_GetItemImage(MemoryStore store) => Get(store, static dropdown => dropdown.ItemImage.ToNativePointer());

    /// handle dropdown -> array of options, each the twin of its sprite or 0 and its text; no answer without the dropdown
    private static void DropdownTMP_GetOptions(MemoryStore store) =>
        DropdownCalls<DistanceFieldText>.GetOptions<OptionDataWrapper>(store, "DropdownTMP_GetOptions Get Null TMP_Dropdown ComponentWrapper ! ");

    /// handle dropdown -> float
    private static void DropdownTMP_GetAlphaFadeSpeed(MemoryStore store) => Get(store, static dropdown => dropdown.AlphaFadeSpeed);

    /// handle dropdown -> int
    private static void DropdownTMP_GetValue(MemoryStore store) => Get(store, static dropdown => dropdown.Value);

    /// handle dropdown -> bool
    private static void DropdownTMP_GetInteractable(MemoryStore store) => Get(store, static dropdown => dropdown.Interactable);

    /// handle dropdown, handle rect, which cannot be taken away
    private static void DropdownTMP_SetTemplate(MemoryStore store) =>
        UICalls.SetFound(store, static (DistanceFieldDropdown dropdown, RectTransform rect) => dropdown.Template = rect);

    /// handle dropdown, handle text, which cannot be taken away
    private static void DropdownTMP_SetCaptionText(MemoryStore store) =>
        UICalls.SetFound(store, static (DistanceFieldDropdown dropdown, DistanceFieldText text) => dropdown.CaptionText = text);

    /// handle dropdown, handle image, which cannot be taken away
    private static void DropdownTMP_SetCaptionImage(MemoryStore store) =>
        UICalls.SetFound(store, static (DistanceFieldDropdown dropdown, Image image) => dropdown.CaptionImage = image);

    /// handle dropdown, handle text, which cannot be taken away
    private static void DropdownTMP_SetItemText(MemoryStore store) =>
        UICalls.SetFound(store, static (DistanceFieldDropdown dropdown, DistanceFieldText text) => dropdown.ItemText = text);

    /// handle dropdown, handle image, which cannot be taken away
    private static void DropdownTMP_SetItemImage(MemoryStore store) =>
        UICalls.SetFound(store, static (DistanceFieldDropdown dropdown, Image image) => dropdown.ItemImage = image);

    /// handle dropdown, compact int number of options, each the handle of its sprite or 0 and its inline text
    private static void DropdownTMP_SetOptions(MemoryStore store) => DropdownCalls<DistanceFieldText>.TakeOptions<OptionDataWrapper>(store, replaces: true);

    /// handle dropdown, float seconds
    private static void DropdownTMP_SetAlphaFadeSpeed(MemoryStore store) => Set<float>(store, static (dropdown, value) => dropdown.AlphaFadeSpeed = value);

    /// handle dropdown, int index; a change is reported at once
    private static void DropdownTMP_SetValue(MemoryStore store) => Set<int>(store, static (dropdown, value) => dropdown.Value = value);

    /// handle dropdown, int index
    private static void DropdownTMP_SetValueWithoutNotify(MemoryStore store) => Set<int>(store, static (dropdown, value) => dropdown.SetValueWithoutNotify(value));

    /// handle dropdown, bool
    private static void DropdownTMP_SetInteractable(MemoryStore store) => Set<bool>(store, static (dropdown, value) => dropdown.Interactable = value);

    /// handle dropdown
    private static void DropdownTMP_RefreshShownValue(MemoryStore store) =>
        Act(store, static dropdown => dropdown.RefreshShownValue());

    /// handle dropdown, compact int number of options, each the handle of its sprite or 0 and its inline text
    private static void DropdownTMP_AddOptions_OptionData(MemoryStore store) =>
        DropdownCalls<DistanceFieldText>.TakeOptions<OptionDataWrapper>(store, replaces: false);

    /// handle dropdown, compact int number of options, each an inline text
    private static void DropdownTMP_AddOptions_String(MemoryStore store) => DropdownCalls<DistanceFieldText>.AddTexts(store);

    /// handle dropdown, compact int number of options, each the handle of a sprite
    private static void DropdownTMP_AddOptions_Sprite(MemoryStore store) => DropdownCalls<DistanceFieldText>.AddSprites(store);

    /// handle dropdown
    private static void DropdownTMP_ClearOptions(MemoryStore store) => Act(store, static dropdown => dropdown.ClearOptions());

    /// handle dropdown
    private static void DropdownTMP_Show(MemoryStore store) => Act(store, static dropdown => dropdown.Show());

    /// handle dropdown
    private static void DropdownTMP_Hide(MemoryStore store) => Act(store, static dropdown => dropdown.Hide());

    public sealed class OptionDataWrapper : DropdownOptionRecord;
}
