using Engine.Rendering;

namespace Engine;

/// <summary>
/// A texture that the device draws into: colours, depth, or both. Its storage is made on first use or by
/// <see cref="Create"/>; the descriptor can only change while there is none.
/// </summary>
public sealed class RenderTexture : Texture
{
    /// <summary>What a picture of the screen may take however large that is: twice the width and height, with samples and depth.</summary>
    private const long BytesForScreenPixel = 256;

    private RenderTextureDescriptor _descriptor;
    private ShadowSamplingMode? _samplingOverride;

    public RenderTexture(in RenderTextureDescriptor descriptor)
    {
        _descriptor = Check(descriptor);
        WrapMode = TextureWrapMode.Clamp;
    }

    public RenderTexture(int width, int height, int depthBufferBits = 0, GraphicsFormat format = GraphicsFormat.None, int mipCount = 1)
        : this(new RenderTextureDescriptor(width, height, DefaultIfNone(format), depthBufferBits, mipCount) { UseMipMap = mipCount != 1 })
    {
    }

    /// <summary>The target of calls that name none; null stands for the window's picture.</summary>
    public static RenderTexture? Active { get; set; }

    public RenderTextureDescriptor Descriptor
    {
        get => _descriptor;
        set
        {
            ThrowIfDestroyed();
            if (_descriptor == value)
                return;
            if (IsCreated)
                throw new InvalidOperationException($"The render texture '{Name}' has storage: release it before its settings change.");
            _descriptor = Check(value);
            ReleaseStorage(); // the device may have refused the settings before
        }
    }

    public override int Width
    {
        get => _descriptor.Width;
        set => Descriptor = _descriptor with { Width = value };
    }

    public override int Height
    {
        get => _descriptor.Height;
        set => Descriptor = _descriptor with { Height = value };
    }

    public override TextureDimension Dimension
    {
        get => _descriptor.Dimension;
        set => Descriptor = _descriptor with { Dimension = value };
    }

    public override int Depth => _descriptor.VolumeDepth;

    public override int MipCount
    {
        get
        {
            if (!_descriptor.UseMipMap)
                return 1;
            int all = 1 + System.Numerics.BitOperations.Log2((uint)Math.Max(Width, Height));
            return _descriptor.MipCount <= 0 ? all : Math.Min(_descriptor.MipCount, all);
        }
    }

    /// <summary>The colours' format, or the depth's when there are no colours.</summary>
    public override GraphicsFormat GraphicsFormat =>
        _descriptor.GraphicsFormat != GraphicsFormat.None ? _descriptor.GraphicsFormat : _descriptor.DepthStencilFormat;

    public bool IsCreated => Storage is { IsDisposed: false, IsRefused: false };

    public bool SupportsStencil => _descriptor.DepthStencilFormat.HasStencil();

    /// <summary>The texture of the same size whose colours this one has, in its own format; null when it has its own.</summary>
    internal RenderTexture? Viewed { get; init; }

    /// <summary>How shaders read depths: as the descriptor says until a command has set something else.</summary>
    internal ShadowSamplingMode SamplingMode => _samplingOverride ?? _descriptor.ShadowSamplingMode;

    internal ShadowSamplingMode SamplingOverride
    {
        set
        {
            _samplingOverride = value;
            MarkSamplerChanged();
        }
    }

    /// <summary>A texture from the shared pool, with undefined content. Give it back with <see cref="ReleaseTemporary"/>.</summary>
    public static RenderTexture GetTemporary(in RenderTextureDescriptor descriptor) => TemporaryTextures.Take(descriptor);

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (texture != null)
            TemporaryTextures.Return(texture);
    }

    /// <summary>Makes the storage now. False when the device cannot.</summary>
    public bool Create()
    {
        ThrowIfDestroyed();
        return GraphicsDevice.Current.EnsureStorage(this);
    }

    /// <summary>Gives the storage back; the texture can be used again.</summary>
    public void Release() => ReleaseStorage();

    /// <summary>Fills the smaller levels from the first one.</summary>
    public void GenerateMips() => GraphicsDevice.Current.GenerateMips(this);

    /// <summary>The content is not needed any more: the next drawing need not load it.</summary>
    public void DiscardContents(bool color = true, bool depth = true) => GraphicsDevice.Current.Discard(this, color, depth);

    /// <summary>Writes the mean of the samples into a texture without samples, or into what shaders read of this one.</summary>
    public void ResolveAntiAliasedSurface(RenderTexture? target = null) => GraphicsDevice.Current.Resolve(this, target);

    /// <summary>Waits for the device and fetches the whole picture: for small ones of 8 bits a channel. Rows count from the bottom.</summary>
    public Color ReadPixel(int x, int y) => PictureFile.Read(this)[y * Width + x];

    public void SetGlobalShaderProperty(string propertyName) => Shader.SetGlobalTexture(Shader.PropertyToId(propertyName), this);

    protected override EngineObject CopyAsset() => new RenderTexture(_descriptor)
    {
        FilterMode = FilterMode,
        WrapModeU = WrapModeU,
        WrapModeV = WrapModeV,
        WrapModeW = WrapModeW,
        AnisoLevel = AnisoLevel,
    };

    private static GraphicsFormat DefaultIfNone(GraphicsFormat format) =>
        format != GraphicsFormat.None ? format : GraphicsCapabilities.Current.GetFormat(DefaultFormat.LowRange);

    private static RenderTextureDescriptor Check(in RenderTextureDescriptor descriptor)
    {
        int longest = descriptor.Dimension == TextureDimension.Texture3D ? LongestVolumeSide : GraphicsCapabilities.Current.MaxTextureSize;
        if (Math.Min(descriptor.Width, descriptor.Height) < 1 || Math.Max(descriptor.Width, descriptor.Height) > longest
            || descriptor.VolumeDepth is < 1 or > LongestVolumeSide)
            throw new ArgumentException($"A render texture cannot be {descriptor.Width} x {descriptor.Height} x {descriptor.VolumeDepth} large.");
        GraphicsFormat color = descriptor.GraphicsFormat, depth = descriptor.DepthStencilFormat;
        if (color == GraphicsFormat.None && depth == GraphicsFormat.None)
            throw new ArgumentException("A render texture needs a colour format or a depth format.");
        if (!Enum.IsDefined(color) || color.IsCompressed() || depth != GraphicsFormat.None && !depth.IsDepth() && !depth.HasStencil())
            throw new ArgumentException($"A render texture cannot have colours as {color} and depth as {depth}.");
        long bytes = BytesOf(descriptor);
        if (bytes > Math.Max(MostBytes, BytesForScreenPixel * BackBuffer.Width * BackBuffer.Height))
            throw new ArgumentException($"A render texture of {descriptor.Width} x {descriptor.Height} x {descriptor.VolumeDepth} pixels would take {bytes >> 20} MB.");
        return descriptor;
    }

    private static long BytesOf(in RenderTextureDescriptor descriptor)
    {
        int samples = GraphicsCapabilities.Current.GetSupportedSampleCount(descriptor);
        int color = descriptor.GraphicsFormat.BlockSize(), mean = samples > 1 ? color : 0;
        int layers = descriptor.Dimension switch
        {
            TextureDimension.Cube => 6,
            TextureDimension.CubeArray => 6 * descriptor.VolumeDepth,
            TextureDimension.Texture3D or TextureDimension.Texture2DArray => descriptor.VolumeDepth,
            _ => 1,
        };
        long bytes = (long)descriptor.Width * descriptor.Height * layers * ((color + descriptor.DepthStencilFormat.BlockSize()) * samples + mean);
        return descriptor.UseMipMap ? bytes * 4 / 3 : bytes;
    }
}
