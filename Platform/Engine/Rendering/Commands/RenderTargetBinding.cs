namespace Engine.Rendering;

/// <summary>What happens to a target's content when drawing to it begins.</summary>
public enum LoadAction
{
    Load = 0,
    Clear = 1,
    DontCare = 2,
}

/// <summary>What is kept of a target's content when drawing to it ends.</summary>
public enum StoreAction
{
    Store = 0,
    Resolve = 1,
    StoreAndResolve = 2,
    DontCare = 3,
}

[Flags]
public enum ClearFlags
{
    None = 0,
    Color = 1,
    Depth = 2,
    Stencil = 4,
    DepthStencil = Depth | Stencil,
    All = Color | Depth | Stencil,
}

/// <summary>A target with its actions.</summary>
public readonly record struct RenderTargetAttachment(
    RenderTargetIdentifier Target,
    LoadAction Load = LoadAction.Load,
    StoreAction Store = StoreAction.Store);
