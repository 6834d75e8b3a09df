namespace Engine.Rendering;

/// <summary>How a pass's colours go into a target, as its file gives it.</summary>
internal sealed record ShaderBlendState
{
    internal StateValue SourceColor { get; set; } = new((int)BlendFactor.One);

    internal StateValue DestinationColor { get; set; }

    internal StateValue SourceAlpha { get; set; } = new((int)BlendFactor.One);

    internal StateValue DestinationAlpha { get; set; }

    internal StateValue Operation { get; set; }

    internal StateValue ColorMask { get; set; } = new((int)ColorWriteMask.All);

    internal BlendState Resolve(PropertySheet material) => new(
        (BlendFactor)SourceColor.Resolve(material),
        (BlendFactor)DestinationColor.Resolve(material),
        (BlendFactor)SourceAlpha.Resolve(material),
        (BlendFactor)DestinationAlpha.Resolve(material),
        (BlendOperation)Operation.Resolve(material),
        (BlendOperation)Operation.Resolve(material),
        (ColorWriteMask)ColorMask.Resolve(material));
}
