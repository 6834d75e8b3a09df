namespace Engine.Rendering;

/// <summary>How a pass's colours go into a target, as its file gives it.</summary>
internal sealed record ShaderBlendState
{
    internal StateValue SourceColor { get; set; } = new((int)BlendFactor.One);

    internal StateValue DestinationColor { get; set; }

    /// <summary>
    /// Without one, that of the colours. But alpha is not weighed by itself, or glass would leave a hole in a solid picture.
    /// </summary>
    internal StateValue? SourceAlpha { get; set; }

    internal StateValue DestinationAlpha { get; set; }

    internal StateValue Operation { get; set; }

    internal StateValue ColorMask { get; set; } = new((int)ColorWriteMask.All);

    internal BlendState Resolve(PropertySheet material)
    {
        var source = (BlendFactor)SourceColor.Resolve(material);
        return new BlendState(
            source,
            (BlendFactor)DestinationColor.Resolve(material),
            SourceAlpha is { } alpha ? (BlendFactor)alpha.Resolve(material) : source == BlendFactor.SrcAlpha ? BlendFactor.One : source,
            (BlendFactor)DestinationAlpha.Resolve(material),
            (BlendOperation)Operation.Resolve(material),
            (BlendOperation)Operation.Resolve(material),
            (ColorWriteMask)ColorMask.Resolve(material));
    }
}
