namespace Engine.Rendering;

/// <summary>A setting that a shader file fixes, or that it leaves to a number of the material or else a global one.</summary>
internal readonly record struct StateValue(int Fixed, int PropertyId = 0)
{
    internal int Resolve(PropertySheet material) =>
        PropertyId == 0 ? Fixed : (material[PropertyId].IsSet ? material : Shader.GlobalValues).GetInteger(PropertyId);
}

/// <summary>The fixed-function state of a pass as its file gives it.</summary>
internal sealed class ShaderPassState
{
    /// <summary>For all colour targets that have nothing of their own.</summary>
    internal ShaderBlendState Blend { get; } = new();

    /// <summary>By the number of the colour target.</summary>
    internal Dictionary<int, ShaderBlendState> TargetBlends { get; } = [];

    /// <summary>Some setting names a value that the shader does not declare as a property.</summary>
    internal bool NamesGlobalValues { get; set; }

    internal StateValue Cull { get; set; } = new((int)CullMode.Back);

    internal StateValue DepthWrite { get; set; } = new(1);

    internal StateValue DepthCompare { get; set; } = new((int)CompareFunction.LessEqual);

    internal float DepthSlopeBias { get; set; }

    internal float DepthBias { get; set; }

    internal bool DrawsCorners { get; set; }

    internal bool HasStencil { get; set; }

    internal StateValue StencilReference { get; set; }

    internal StateValue StencilReadMask { get; set; } = new(255);

    internal StateValue StencilWriteMask { get; set; } = new(255);

    internal StateValue StencilCompare { get; set; } = new((int)CompareFunction.Always);

    internal StateValue StencilPass { get; set; }

    internal StateValue StencilFail { get; set; }

    internal StateValue StencilDepthFail { get; set; }

    internal RenderStateBlock Resolve(PropertySheet material) => new(RenderStateMask.Everything)
    {
        Blend = Blend.Resolve(material),
        Raster = new RasterState((CullMode)Cull.Resolve(material), DepthSlopeBias, DepthBias) { DrawsCorners = DrawsCorners },
        Depth = new DepthState(DepthWrite.Resolve(material) != 0, (CompareFunction)DepthCompare.Resolve(material)),
        Stencil = new StencilState(
            HasStencil,
            (byte)StencilReadMask.Resolve(material),
            (byte)StencilWriteMask.Resolve(material),
            new StencilFace(
                (CompareFunction)StencilCompare.Resolve(material),
                (StencilOperation)StencilPass.Resolve(material),
                (StencilOperation)StencilFail.Resolve(material),
                (StencilOperation)StencilDepthFail.Resolve(material))),
        StencilReference = StencilReference.Resolve(material),
    };

    internal void ResolveTargetBlends(PropertySheet material, Span<BlendState> targets)
    {
        for (int i = 0; i < targets.Length; i++)
            targets[i] = TargetBlends.GetValueOrDefault(i, Blend).Resolve(material);
    }
}
