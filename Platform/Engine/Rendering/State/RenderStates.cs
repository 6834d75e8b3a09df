namespace Engine.Rendering;

public enum CompareFunction : byte
{
    Disabled = 0,
    Never = 1,
    Less = 2,
    Equal = 3,
    LessEqual = 4,
    Greater = 5,
    NotEqual = 6,
    GreaterEqual = 7,
    Always = 8,
}

public enum StencilOperation : byte
{
    Keep = 0,
    Zero = 1,
    Replace = 2,
    IncrementSaturate = 3,
    DecrementSaturate = 4,
    Invert = 5,
    IncrementWrap = 6,
    DecrementWrap = 7,
}

public enum BlendFactor : byte
{
    Zero = 0,
    One = 1,
    DstColor = 2,
    SrcColor = 3,
    OneMinusDstColor = 4,
    SrcAlpha = 5,
    OneMinusSrcColor = 6,
    DstAlpha = 7,
    OneMinusDstAlpha = 8,
    SrcAlphaSaturate = 9,
    OneMinusSrcAlpha = 10,
}

public enum BlendOperation : byte
{
    Add = 0,
    Subtract = 1,
    ReverseSubtract = 2,
    Min = 3,
    Max = 4,
}

/// <summary>The faces that are not drawn.</summary>
public enum CullMode : byte
{
    Off = 0,
    Front = 1,
    Back = 2,
}

[Flags]
public enum ColorWriteMask : byte
{
    None = 0,
    Alpha = 1,
    Blue = 2,
    Green = 4,
    Red = 8,
    All = 15,
}

/// <summary>How a drawn colour and the one that is there become one. The default replaces it.</summary>
public record struct BlendState(
    BlendFactor SourceColor = BlendFactor.One,
    BlendFactor DestinationColor = BlendFactor.Zero,
    BlendFactor SourceAlpha = BlendFactor.One,
    BlendFactor DestinationAlpha = BlendFactor.Zero,
    BlendOperation ColorOperation = BlendOperation.Add,
    BlendOperation AlphaOperation = BlendOperation.Add,
    ColorWriteMask WriteMask = ColorWriteMask.All)
{
    public static BlendState Default => new(BlendFactor.One);

    public readonly bool IsOpaque =>
        SourceColor == BlendFactor.One && DestinationColor == BlendFactor.Zero && ColorOperation == BlendOperation.Add
        && SourceAlpha == BlendFactor.One && DestinationAlpha == BlendFactor.Zero && AlphaOperation == BlendOperation.Add;
}

/// <summary>Which faces are drawn and how their depth is shifted (by slope, and in steps of the depth buffer).</summary>
public record struct RasterState(CullMode Cull = CullMode.Back, float DepthSlopeBias = 0, float DepthBias = 0, bool DepthClip = true)
{
    public static RasterState Default => new(CullMode.Back);

    /// <summary>The corners of triangles are drawn as points, in place of their faces.</summary>
    public bool DrawsCorners { get; set; }
}

public record struct DepthState(bool WriteEnabled = true, CompareFunction Compare = CompareFunction.LessEqual)
{
    public static DepthState Default => new(true);
}

/// <summary>What the stencil does for the faces of one side.</summary>
public record struct StencilFace(
    CompareFunction Compare = CompareFunction.Always,
    StencilOperation Pass = StencilOperation.Keep,
    StencilOperation Fail = StencilOperation.Keep,
    StencilOperation DepthFail = StencilOperation.Keep)
{
    public static StencilFace Default => new(CompareFunction.Always);
}

public record struct StencilState(bool Enabled, byte ReadMask, byte WriteMask, StencilFace Front, StencilFace Back)
{
    public StencilState(bool enabled, byte readMask, byte writeMask, StencilFace both)
        : this(enabled, readMask, writeMask, both, both)
    {
    }

    /// <summary>Enabled, with full masks, and without an effect.</summary>
    public static StencilState Default => new(true, 255, 255, StencilFace.Default);
}

/// <summary>The parts of a <see cref="RenderStateBlock"/> that count.</summary>
[Flags]
public enum RenderStateMask
{
    Nothing = 0,
    Blend = 1,
    Raster = 2,
    Depth = 4,
    Stencil = 8,
    Everything = 15,
}

/// <summary>States that take the place of those that the shaders name, as far as the mask says.</summary>
public record struct RenderStateBlock(RenderStateMask Mask)
{
    public BlendState Blend { get; set; } = BlendState.Default;

    public RasterState Raster { get; set; } = RasterState.Default;

    public DepthState Depth { get; set; } = DepthState.Default;

    public StencilState Stencil { get; set; }

    public int StencilReference { get; set; }
}
