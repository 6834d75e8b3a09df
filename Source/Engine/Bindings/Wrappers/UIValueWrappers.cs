using Engine.UI;

namespace Tulk;

// Settings of controls that are kept by value. A wrapper holds a copy and is found by any equal value for as long as
// it still holds the value that it was made with: once the script has edited it, an equal value is another one.

/// <summary>A copy of a control's tints.</summary>
public sealed class ColorBlockWrapper(ColorBlock value, LongPtr? twin = null)
    : BindingObject(value, twin, InvokerForScript.ColorBlockAlloc)
{
    public ColorBlock block = value;
}

/// <summary>A copy of a control's pictures.</summary>
public sealed class SpriteStateWrapper(SpriteState value, LongPtr? twin = null)
    : BindingObject(value, twin, InvokerForScript.SpriteStateAlloc)
{
    public SpriteState state = value;
}

/// <summary>A copy of where keys lead from a control.</summary>
public sealed class NavigationWrapper(Navigation value, LongPtr? twin = null)
    : BindingObject(value, twin, InvokerForScript.NavigationAlloc)
{
    public Navigation navi = value;
}

public static class UIValueWrapperExtension
{
    /// <summary>The twin of an equal value, or a new one. This may call the script, like every request for a twin.</summary>
    public static LongPtr ToNativePointer(this ColorBlock value)
    {
        var wrapper = BindingObjectManager.FindWrapper<ColorBlockWrapper>(value);
        if (wrapper == null || wrapper.block != value)
            wrapper = new ColorBlockWrapper(value);
        return wrapper.native_token;
    }

    /// <inheritdoc cref="ToNativePointer(ColorBlock)"/>
    public static LongPtr ToNativePointer(this SpriteState value)
    {
        var wrapper = BindingObjectManager.FindWrapper<SpriteStateWrapper>(value);
        if (wrapper == null || wrapper.state != value)
            wrapper = new SpriteStateWrapper(value);
        return wrapper.native_token;
    }

    /// <inheritdoc cref="ToNativePointer(ColorBlock)"/>
    public static LongPtr ToNativePointer(this Navigation value)
    {
        var wrapper = BindingObjectManager.FindWrapper<NavigationWrapper>(value);
        if (wrapper == null || wrapper.navi != value)
            wrapper = new NavigationWrapper(value);
        return wrapper.native_token;
    }
}
