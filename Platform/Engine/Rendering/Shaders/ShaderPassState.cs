namespace Engine.Rendering;

/// <summary>A setting that a shader file fixes, or that it leaves to a number property of the material.</summary>
internal readonly record struct StateValue(int Fixed, int PropertyId = 0)
{
    internal int Resolve(PropertySheet material) => PropertyId == 0 ? Fixed : (int)material.GetFloat(PropertyId);
}

/// <summary>The fixed-function state of a pass as its file gives it.</summary>
internal sealed class ShaderPassState
{
    internal StateValue SourceColor { get; set; } = new((int)BlendFactor.One);

    internal StateValue DestinationColor { get; set; }

    internal StateValue SourceAlpha { get; set; } = new((int)BlendFactor.One);

    internal StateValue DestinationAlpha { get; set; }

    internal StateValue BlendOperation { get; set; }

    internal StateValue ColorMask { get; set; } = new((int)ColorWriteMask.All);

    internal StateValue Cull { get; set; } = new((int)CullMode.Back);

    internal StateValue DepthWrite { get; set; } = new(1);

    internal StateValue DepthCompare { get; set; } = new((int)CompareFunction.LessEqual);

    internal float DepthSlopeBias { get; set; }

    internal float DepthBias { get; set; }

    internal bool HasStencil { get; set; }

    internal StateValue StencilReference { get; set; }

    internal StateValue StencilReadMask { get; set; } = new(255);

    internal StateValue StencilWriteMask { get; set; } = new(255);

    internal StateValue StencilCompare { get; set; } = new((int)CompareFunction.Always);

    internal StateValue StencilPass { get; set; }

    internal StateValue StencilFail { get; set; }

    internal StateValue StencilDepthFail { get; set; }

    internal RenderStateBlock Resolve(PropertySheet material)
    {
        var operation = (BlendOperation)BlendOperation.Resolve(material);
        return new RenderStateBlock(RenderStateMask.Everything)
        {
            Blend = new BlendState(
                (BlendFactor)SourceColor.Resolve(material),
                (BlendFactor)DestinationColor.Resolve(material),
                (BlendFactor)SourceAlpha.Resolve(material),
                (BlendFactor)DestinationAlpha.Resolve(material),
                operation,
                operation,
                (ColorWriteMask)ColorMask.Resolve(material)),
            Raster = new RasterState((CullMode)Cull.Resolve(material), DepthSlopeBias, DepthBias),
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
    }
}
