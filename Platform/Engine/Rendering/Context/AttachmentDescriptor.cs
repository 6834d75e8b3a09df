namespace Engine.Rendering;

/// <summary>
/// A picture that a native render pass draws to or reads. Without a target it lives only as long as the pass.
/// </summary>
public record struct AttachmentDescriptor(GraphicsFormat Format)
{
    public LoadAction Load { get; set; } = LoadAction.DontCare;

    public StoreAction Store { get; set; } = StoreAction.DontCare;

    /// <summary>What a load action of <see cref="LoadAction.Clear"/> fills it with.</summary>
    public Color ClearColor { get; set; }

    public float ClearDepth { get; set; } = 1;

    public int ClearStencil { get; set; }

    public RenderTargetIdentifier Target { get; set; }

    /// <summary>Binds a target, with or without what it holds and what it will hold. A clear that was asked for stays.</summary>
    public void ConfigureTarget(RenderTargetIdentifier target, bool loadExistingContents, bool storeResults)
    {
        Target = target;
        if (loadExistingContents && Load != LoadAction.Clear)
            Load = LoadAction.Load;
        if (storeResults)
            Store = StoreAction.Store;
    }

    public void ConfigureClear(Color color, float depth = 1, int stencil = 0)
    {
        ClearColor = color;
        ClearDepth = depth;
        ClearStencil = stencil;
        Load = LoadAction.Clear;
    }
}
