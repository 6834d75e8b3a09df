namespace Engine.Rendering;

/// <summary>
/// Everything that the system can ask about the graphics device. A device fills the record when it starts; tests
/// replace it to play another one.
/// </summary>
public sealed record GraphicsCapabilities
{
    public static GraphicsCapabilities Current { get; set; } = new();

    public GraphicsApi Api { get; init; } = GraphicsApi.OpenGLCore;

    public string DeviceName { get; init; } = "Null device";

    /// <summary>Whether a device of this name draws with the processor.</summary>
    public static bool IsSoftwareDriver(string deviceName) =>
        ((string[])["llvmpipe", "softpipe", "swrast", "software"]).Any(name => deviceName.Contains(name, StringComparison.OrdinalIgnoreCase));

    public string Vendor { get; init; } = "";

    public string Version { get; init; } = "";

    public int MemoryMegabytes { get; init; } = 2048;

    /// <summary>The shader features that can be counted on, as a number: 50 has compute and random writes.</summary>
    public int ShaderLevel { get; init; } = 50;

    public bool SupportsCompute { get; init; } = true;

    public bool SupportsConstantBuffers { get; init; } = true;

    public bool SupportsInstancing { get; init; } = true;

    public bool SupportsAsyncReadback { get; init; } = true;

    public bool SupportsMultisampledTextures { get; init; } = true;

    /// <summary>A pass can keep its samples and their resolved picture both.</summary>
    public bool SupportsStoreAndResolve { get; init; } = true;

    /// <summary>A comparison with a shadow map can blend the results of four texels.</summary>
    public bool FiltersShadowMaps { get; init; } = true;

    public bool TextureOriginAtTop { get; init; }

    public bool ReversedDepth { get; init; }

    /// <summary>Clip space has depths from 0 to 1 in place of -1 to 1.</summary>
    public bool ClipDepthFromZero { get; init; }

    public int MaxTextureSize { get; init; } = 16384;

    public int MaxUniformBlockBytes { get; init; } = 65536;

    /// <summary>How many colour targets one draw can write.</summary>
    public int MaxColorTargets { get; init; } = 8;

    public int MaxSamples { get; init; } = 4;

    /// <summary>What the driver says about a format. Without a driver everything but colour compression can be drawn to.</summary>
    public Func<GraphicsFormat, FormatUsage, bool> FormatSupport { get; init; } = static (format, usage) =>
        format != GraphicsFormat.None && (usage is FormatUsage.Sample or FormatUsage.Linear || !format.IsCompressed());

    public GraphicsFormat DefaultLowRangeFormat { get; init; } = GraphicsFormat.None;

    public GraphicsFormat DefaultHighRangeFormat { get; init; } = GraphicsFormat.Rgba16Float;

    public bool SupportsFormat(GraphicsFormat format, FormatUsage usage) => FormatSupport(format, usage);

    /// <summary>The format of ordinary colours in the project's colour space.</summary>
    public GraphicsFormat GetFormat(DefaultFormat format) => format switch
    {
        DefaultFormat.HighRange => DefaultHighRangeFormat,
        DefaultFormat.DepthStencil => GraphicsFormat.D24UNormS8UInt,
        DefaultFormat.Shadow => GraphicsFormat.D32Float,
        _ when DefaultLowRangeFormat != GraphicsFormat.None => DefaultLowRangeFormat,
        _ => GraphicsSettings.ColorSpace == ColorSpace.Linear ? GraphicsFormat.Rgba8Srgb : GraphicsFormat.Rgba8UNorm,
    };

    /// <summary>The sample count that the device gives a texture that asks for some: the nearest that is not above. Only flat ones have more than one.</summary>
    public int GetSupportedSampleCount(in RenderTextureDescriptor descriptor)
    {
        GraphicsFormat format = descriptor.GraphicsFormat != GraphicsFormat.None ? descriptor.GraphicsFormat : descriptor.DepthStencilFormat;
        if (descriptor.MsaaSamples <= 1 || descriptor.Dimension != TextureDimension.Texture2D || !SupportsFormat(format, FormatUsage.Multisample))
            return 1;
        int samples = Math.Min(descriptor.MsaaSamples, MaxSamples);
        return samples >= 8 ? 8 : samples >= 4 ? 4 : samples >= 2 ? 2 : 1;
    }
}
