namespace Engine.Rendering;

/// <summary>How a pass's colours go into a target, as its file gives it.</summary>
internal sealed record ShaderBlendState
{
    internal StateValue SourceColor { get; set; } = new((int)BlendFactor.One);

    internal StateValue DestinationColor { get; set; }

    /// <summary>Source and destination. Without them alpha says how solid the picture is, and no glass makes a hole in it.</summary>
    internal (StateValue Source, StateValue Destination)? Alpha { get; set; }

    internal StateValue Operation { get; set; }

    internal StateValue ColorMask { get; set; } = new((int)ColorWriteMask.All);

    internal BlendState Resolve(PropertySheet material)
    {
        (var source, var destination) = ((BlendFactor)SourceColor.Resolve(material), (BlendFactor)DestinationColor.Resolve(material));
        (BlendFactor Source, BlendFactor Destination) alpha =
            Alpha is { } given ? ((BlendFactor)given.Source.Resolve(material), (BlendFactor)given.Destination.Resolve(material))
            : source == BlendFactor.DstColor || destination == BlendFactor.SrcColor ? (BlendFactor.Zero, BlendFactor.One) // only tints what is there
            : (source == BlendFactor.SrcAlpha ? BlendFactor.One : source, destination);
        return new BlendState(
            source,
            destination,
            alpha.Source,
            alpha.Destination,
            (BlendOperation)Operation.Resolve(material),
            (BlendOperation)Operation.Resolve(material),
            (ColorWriteMask)ColorMask.Resolve(material));
    }
}
