using Engine;
using Engine.UI;
using static Tulk.Impl.WrapperCalls<Tulk.ColorBlockWrapper>;

namespace Tulk.Impl;

/// <summary>Copies of the tints of controls.</summary>
public static partial class ColorBlockImpl
{
    public static partial void Bind();

    /// twin -> handle; all of it is 0
    private static void ColorBlock_Alloc(MemoryStore store) => Alloc(store, static twin => new ColorBlockWrapper(default, twin));

    /// handle colour block -> colour
    private static void ColorBlock_GetNormalColor(MemoryStore store) => Get(store, static wrapper => wrapper.block.NormalColor, Color.White);

    /// handle colour block -> colour
    private static void ColorBlock_GetHighlightedColor(MemoryStore store) => Get(store, static wrapper => wrapper.block.HighlightedColor, Color.White);

    /// handle colour block -> colour
    private static void ColorBlock_GetPressedColor(MemoryStore store) => Get(store, static wrapper => wrapper.block.PressedColor, Color.White);

    /// handle colour block -> colour
    private static void ColorBlock_GetSelectedColor(MemoryStore store) => Get(store, static wrapper => wrapper.block.SelectedColor, Color.White);

    /// handle colour block -> colour
    private static void ColorBlock_GetDisabledColor(MemoryStore store) => Get(store, static wrapper => wrapper.block.DisabledColor, Color.White);

    /// handle colour block -> float
    private static void ColorBlock_GetColorMultiplier(MemoryStore store) => Get(store, static wrapper => wrapper.block.ColorMultiplier, 1);

    /// handle colour block -> float
    private static void ColorBlock_GetFadeDuration(MemoryStore store) => Get(store, static wrapper => wrapper.block.FadeDuration, 0.1f);

    /// handle colour block, colour
    private static void ColorBlock_SetNormalColor(MemoryStore store) => Set<Color>(store, static (wrapper, value) => wrapper.block.NormalColor = value);

    /// handle colour block, colour
    private static void ColorBlock_SetHighlightedColor(MemoryStore store) => Set<Color>(store, static (wrapper, value) => wrapper.block.HighlightedColor = value);

    /// handle colour block, colour
    private static void ColorBlock_SetPressedColor(MemoryStore store) => Set<Color>(store, static (wrapper, value) => wrapper.block.PressedColor = value);

    /// handle colour block, colour
    private static void ColorBlock_SetSelectedColor(MemoryStore store) => Set<Color>(store, static (wrapper, value) => wrapper.block.SelectedColor = value);

    /// handle colour block, colour
    private static void ColorBlock_SetDisabledColor(MemoryStore store) => Set<Color>(store, static (wrapper, value) => wrapper.block.DisabledColor = value);

    /// handle colour block, float
    private static void ColorBlock_SetColorMultiplier(MemoryStore store) => Set<float>(store, static (wrapper, value) => wrapper.block.ColorMultiplier = value);

    /// handle colour block, float seconds
    private static void ColorBlock_SetFadeDuration(MemoryStore store) => Set<float>(store, static (wrapper, value) => wrapper.block.FadeDuration = value);

    /// nothing -> twin of a copy of what new controls get
    private static void ColorBlock_GetDefaultColorBlock(MemoryStore store) => SharedInvokeStack.Return(ColorBlock.Default.ToNativePointer());

    /// handle colour block that new controls get from now on
    private static void ColorBlock_SetDefaultColorBlock(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<ColorBlockWrapper>();
        if (wrapper != null)
            ColorBlock.Default = wrapper.block;
    }
}
