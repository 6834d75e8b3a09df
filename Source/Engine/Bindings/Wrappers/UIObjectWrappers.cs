using Engine.UI;

namespace Tulk;

// Objects of the user interface that are held by reference: changes through the wrapper reach everybody who holds them.

/// <summary>A set of trigger names.</summary>
public sealed class AnimationTriggersWrapper : BindingObject
{
    public readonly AnimationTriggers triggers;

    /// <summary>For a twin that the script has made.</summary>
    public AnimationTriggersWrapper(AnimationTriggers triggers, LongPtr twin)
        : base(triggers)
    {
        this.triggers = triggers;
        SetupNewTwin(twin);
    }

    public AnimationTriggersWrapper(AnimationTriggers triggers)
        : base(triggers)
    {
        this.triggers = triggers;
        SetupNewTwin(InvokerForScript.AnimationTriggersAlloc);
    }
}

/// <summary>The margins of a layout group.</summary>
public sealed class RectOffsetWrapper : BindingObject
{
    public readonly RectOffset offset;

    /// <summary>For a twin that the script has made.</summary>
    public RectOffsetWrapper(RectOffset offset, LongPtr twin)
        : base(offset)
    {
        this.offset = offset;
        SetupNewTwin(twin);
    }

    public RectOffsetWrapper(RectOffset offset)
        : base(offset)
    {
        this.offset = offset;
        SetupNewTwin(InvokerForScript.RectOffsetAlloc);
    }
}

/// <summary>What a graphic's mesh is built from, for the time of the building.</summary>
public sealed class VertexHelperWrapper : BindingObject
{
    public readonly VertexHelper helper;

    /// <summary>For a twin that the script has made.</summary>
    public VertexHelperWrapper(VertexHelper helper, LongPtr twin)
        : base(helper)
    {
        this.helper = helper;
        SetupNewTwin(twin);
    }

    public VertexHelperWrapper(VertexHelper helper)
        : base(helper)
    {
        this.helper = helper;
        SetupNewTwin(InvokerForScript.VertexHelperAlloc);
    }
}
