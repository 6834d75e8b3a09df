using Engine;
using Engine.UI;
using static Tulk.Impl.WrapperCalls<Tulk.SpriteStateWrapper>;

namespace Tulk.Impl;

/// <summary>Copies of the pictures of controls.</summary>
public static partial class SpriteStateImpl
{
    public static partial void Bind();

    /// twin -> handle; it has no sprites
    private static void SpriteState_Alloc(MemoryStore store) => Alloc(store, static twin => new SpriteStateWrapper(default, twin));

    /// handle sprite state -> twin, or 0
    private static void SpriteState_GetHighlightedSprite(MemoryStore store) => Get(store, static wrapper => wrapper.state.HighlightedSprite.ToNativePointer());

    /// handle sprite state -> twin, or 0
    private static void SpriteState_GetPressedSprite(MemoryStore store) => Get(store, static wrapper => wrapper.state.PressedSprite.ToNativePointer());

    /// handle sprite state -> twin, or 0
    private static void SpriteState_GetSelectedSprite(MemoryStore store) => Get(store, static wrapper => wrapper.state.SelectedSprite.ToNativePointer());

    /// handle sprite state -> twin, or 0
    private static void SpriteState_GetDisabledSprite(MemoryStore store) => Get(store, static wrapper => wrapper.state.DisabledSprite.ToNativePointer());

    /// handle sprite state, handle sprite, or 0 for none
    private static void SpriteState_SetHighlightedSprite(MemoryStore store) =>
        SetSprite(store, static (wrapper, sprite) => wrapper.state.HighlightedSprite = sprite);

    /// handle sprite state, handle sprite, or 0 for none
    private static void SpriteState_SetPressedSprite(MemoryStore store) => SetSprite(store, static (wrapper, sprite) => wrapper.state.PressedSprite = sprite);

    /// handle sprite state, handle sprite, or 0 for none
    private static void SpriteState_SetSelectedSprite(MemoryStore store) => SetSprite(store, static (wrapper, sprite) => wrapper.state.SelectedSprite = sprite);

    /// handle sprite state, handle sprite, or 0 for none
    private static void SpriteState_SetDisabledSprite(MemoryStore store) => SetSprite(store, static (wrapper, sprite) => wrapper.state.DisabledSprite = sprite);

    private static void SetSprite(MemoryStore store, Action<SpriteStateWrapper, Sprite?> set)
    {
        var wrapper = store.ReadManagedObject<SpriteStateWrapper>();
        var sprite = store.ReadUnityObject<Sprite>();
        if (wrapper != null)
            set(wrapper, sprite.Alive());
    }
}
