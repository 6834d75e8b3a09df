namespace Engine.Rendering;

/// <summary>Everything that makes one render texture interchangeable with another. Two equal ones can share storage.</summary>
public record struct RenderTextureDescriptor
{
    private GraphicsFormat _format;

    public RenderTextureDescriptor(int width, int height)
        : this(width, height, GraphicsCapabilities.Current.GetFormat(DefaultFormat.LowRange))
    {
    }

    public RenderTextureDescriptor(int width, int height, GraphicsFormat format, int depthBufferBits = 0, int mipCount = 1)
    {
        Width = width;
        Height = height;
        VolumeDepth = 1;
        MsaaSamples = 1;
        MipCount = mipCount;
        Dimension = TextureDimension.Texture2D;
        ShadowSamplingMode = ShadowSamplingMode.None;
        GraphicsFormat = format;
        DepthBufferBits = depthBufferBits;
        AutoGenerateMips = true;
    }

    public RenderTextureDescriptor(int width, int height, RenderTextureFormat format, int depthBufferBits = 0, int mipCount = 1)
        : this(width, height, format.ToGraphicsFormat(), depthBufferBits, mipCount) => ColorFormat = format;

    public int Width { get; set; }

    public int Height { get; set; }

    /// <summary>Slices of a volume or layers of an array.</summary>
    public int VolumeDepth { get; set; }

    /// <summary>With <see cref="UseMipMap"/>; 0 stands for the whole chain.</summary>
    public int MipCount { get; set; }

    public int MsaaSamples { get; set; }

    /// <summary>The format of the colours; none for a texture of depth alone. Setting it sets <see cref="Srgb"/> too.</summary>
    public GraphicsFormat GraphicsFormat
    {
        readonly get => _format;
        set
        {
            _format = value;
            SetFlag(RenderTextureCreationFlags.Srgb, value.IsSrgb());
        }
    }

    /// <summary>A format under which shaders read the stencil, or none.</summary>
    public GraphicsFormat StencilFormat { get; set; }

    public GraphicsFormat DepthStencilFormat { get; set; }

    public TextureDimension Dimension { get; set; }

    public ShadowSamplingMode ShadowSamplingMode { get; set; }

    /// <summary>Only stored.</summary>
    public int VrUsage { get; set; }

    public RenderTextureMemoryless Memoryless { get; set; }

    public RenderTextureCreationFlags CreationFlags { get; set; }

    public int DepthBufferBits
    {
        readonly get => DepthStencilFormat.DepthBits();
        set => DepthStencilFormat = GraphicsFormats.FromDepthBits(value);
    }

    /// <summary>The format by its channels. A depth format takes the colours away and makes sure of a depth buffer.</summary>
    public RenderTextureFormat ColorFormat
    {
        readonly get => _format == GraphicsFormat.None && ShadowSamplingMode == ShadowSamplingMode.CompareDepths
            ? RenderTextureFormat.Shadowmap
            : _format.ToRenderTextureFormat();
        set
        {
            GraphicsFormat = value.ToGraphicsFormat(Srgb);
            if (_format != GraphicsFormat.None)
                return;
            ShadowSamplingMode = value == RenderTextureFormat.Shadowmap ? ShadowSamplingMode.CompareDepths : ShadowSamplingMode.RawDepth;
            if (DepthStencilFormat == GraphicsFormat.None)
                DepthStencilFormat = GraphicsFormat.D32Float;
        }
    }

    public bool UseMipMap
    {
        readonly get => HasFlag(RenderTextureCreationFlags.MipMap);
        set => SetFlag(RenderTextureCreationFlags.MipMap, value);
    }

    /// <summary>The smaller levels are made anew whenever something else is bound in place of the texture.</summary>
    public bool AutoGenerateMips
    {
        readonly get => HasFlag(RenderTextureCreationFlags.AutoGenerateMips);
        set => SetFlag(RenderTextureCreationFlags.AutoGenerateMips, value);
    }

    public bool Srgb
    {
        readonly get => HasFlag(RenderTextureCreationFlags.Srgb);
        set
        {
            SetFlag(RenderTextureCreationFlags.Srgb, value);
            _format = value ? _format.ToSrgb() : _format.ToLinear();
        }
    }

    /// <summary>Shaders may write to it at any place.</summary>
    public bool EnableRandomWrite
    {
        readonly get => HasFlag(RenderTextureCreationFlags.EnableRandomWrite);
        set => SetFlag(RenderTextureCreationFlags.EnableRandomWrite, value);
    }

    /// <summary>Shaders see the samples one by one; otherwise they see their mean.</summary>
    public bool BindMultisampled
    {
        readonly get => HasFlag(RenderTextureCreationFlags.BindMultisampled);
        set => SetFlag(RenderTextureCreationFlags.BindMultisampled, value);
    }

    public bool UseDynamicScale
    {
        readonly get => HasFlag(RenderTextureCreationFlags.DynamicScale);
        set => SetFlag(RenderTextureCreationFlags.DynamicScale, value);
    }

    private readonly bool HasFlag(RenderTextureCreationFlags flag) => (CreationFlags & flag) != 0;

    private void SetFlag(RenderTextureCreationFlags flag, bool value) =>
        CreationFlags = value ? CreationFlags | flag : CreationFlags & ~flag;
}
