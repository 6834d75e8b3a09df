using Engine;
using Engine.UI;

namespace Tulk;

// Objects of the user interface that are held by reference: changes through the wrapper reach everybody who holds them.

/// <summary>A set of trigger names.</summary>
public sealed class AnimationTriggersWrapper(AnimationTriggers triggers, LongPtr? twin = null)
    : BindingObject(triggers, twin, InvokerForScript.AnimationTriggersAlloc)
{
    public readonly AnimationTriggers triggers = triggers;
}

/// <summary>The margins of a layout group.</summary>
public sealed class RectOffsetWrapper(RectOffset offset, LongPtr? twin = null)
    : BindingObject(offset, twin, InvokerForScript.RectOffsetAlloc)
{
    public readonly RectOffset offset = offset;
}

/// <summary>What a graphic's mesh is built from, for the time of the building.</summary>
public sealed class VertexHelperWrapper(VertexHelper helper, LongPtr? twin = null)
    : BindingObject(helper, twin, InvokerForScript.VertexHelperAlloc)
{
    public readonly VertexHelper helper = helper;
}

/// <summary>A text layout: one that the script has made, or that of a text.</summary>
public sealed class TextGeneratorWrapper(TextGenerator generator, LongPtr? twin = null)
    : BindingObject(generator, twin, InvokerForScript.TextGeneratorAlloc)
{
    public readonly TextGenerator generator = generator;
}

public static class UIObjectWrapperExtension
{
    /// <summary>The twin of this very object, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this AnimationTriggers? triggers)
    {
        if (triggers is null)
            return 0;
        var wrapper = BindingObjectManager.FindWrapper<AnimationTriggersWrapper>(triggers);
        return (wrapper != null ? wrapper : new AnimationTriggersWrapper(triggers)).native_token;
    }

    /// <inheritdoc cref="ToNativePointer(AnimationTriggers)"/>
    public static LongPtr ToNativePointer(this RectOffset offset)
    {
        var wrapper = BindingObjectManager.FindWrapper<RectOffsetWrapper>(offset);
        return (wrapper != null ? wrapper : new RectOffsetWrapper(offset)).native_token;
    }
}
