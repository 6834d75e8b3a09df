using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// A picture that shaders can read. Its storage on the device is made when a command first needs it, and freed with
/// the object.
/// </summary>
/// <remarks>
/// A texture with pixels in memory hands them over by <see cref="MarkContentChanged"/>: the device fetches them with
/// <see cref="GetPixelData"/> before the next command that uses the texture and then calls <see cref="OnUploaded"/>.
/// </remarks>
public abstract class Texture : EngineObject
{
    /// <summary>Of one texture, with all its levels, layers and samples.</summary>
    internal const int MostBytes = 256 << 20;

    /// <summary>No device need take more: neither as the side of a volume nor as the number of layers.</summary>
    internal const int LongestVolumeSide = 2048;

    private static uint s_commonSamplerChanges;

    private uint _ownSamplerChanges;
    private TextureWrapMode _wrapU;
    private TextureWrapMode _wrapV;
    private TextureWrapMode _wrapW;
    private FilterMode _filterMode = FilterMode.Bilinear;
    private int _anisoLevel = 1;
    private float _mipmapBias;

    /// <summary>Whether textures are filtered by their own level, or the global minimum, or not at all.</summary>
    public static AnisotropicFiltering AnisotropicFiltering { get; set => ChangeForAll(ref field, value); } = AnisotropicFiltering.Enable;

    /// <summary>So many of the largest levels of flat textures are never shown. They stay in memory.</summary>
    public static int GlobalMipmapLimit { get; set => ChangeForAll(ref field, Math.Max(0, value)); }

    public static int MinimumAnisoLevel { get; private set => ChangeForAll(ref field, value); } = 1;

    public static int MaximumAnisoLevel { get; private set => ChangeForAll(ref field, value); } = 16;

    /// <summary>Bytes of all textures that have storage on the device.</summary>
    public static long TotalMemory => TextureMemory.Total;

    public abstract int Width { get; set; }

    public abstract int Height { get; set; }

    public abstract TextureDimension Dimension { get; set; }

    /// <summary>The format of what shaders read.</summary>
    public abstract GraphicsFormat GraphicsFormat { get; }

    /// <summary>Slices of a volume, layers of an array, or else 1.</summary>
    public virtual int Depth => 1;

    public virtual int MipCount => 1;

    /// <summary>The pixels can be read in memory.</summary>
    public virtual bool IsReadable => false;

    public Vector2 TexelSize => new(1f / Width, 1f / Height);

    /// <summary>The mode of the first direction; setting it sets all three.</summary>
    public TextureWrapMode WrapMode
    {
        get => _wrapU;
        set => WrapModeU = WrapModeV = WrapModeW = value;
    }

    public TextureWrapMode WrapModeU
    {
        get => _wrapU;
        set => Change(ref _wrapU, value);
    }

    public TextureWrapMode WrapModeV
    {
        get => _wrapV;
        set => Change(ref _wrapV, value);
    }

    public TextureWrapMode WrapModeW
    {
        get => _wrapW;
        set => Change(ref _wrapW, value);
    }

    public FilterMode FilterMode
    {
        get => _filterMode;
        set => Change(ref _filterMode, value);
    }

    public int AnisoLevel
    {
        get => _anisoLevel;
        set => Change(ref _anisoLevel, value);
    }

    public float MipmapBias
    {
        get => _mipmapBias;
        set => Change(ref _mipmapBias, value);
    }

    /// <summary>Grows with each change of the content that somebody tells.</summary>
    public uint UpdateCount { get; private set; }

    /// <summary>Grows with each change of any texture that shaders could notice.</summary>
    internal static uint Changes { get; private set; }

    /// <summary>Grows each time there are new pixels in memory for the device.</summary>
    internal uint ContentVersion { get; private set; }

    /// <summary>Grows with each change of filter, wrap mode and the like.</summary>
    internal uint SamplerVersion => _ownSamplerChanges + s_commonSamplerChanges;

    /// <summary>The storage, owned by this object; the device in use makes and checks it.</summary>
    internal DeviceTexture? Storage { get; set; }

    public override long RuntimeMemorySize => Storage?.ByteSize ?? 0;

    public static void SetGlobalAnisotropicFilteringLimits(int forcedMinimum, int globalMaximum)
    {
        MinimumAnisoLevel = Math.Max(1, forcedMinimum);
        MaximumAnisoLevel = Math.Max(1, globalMaximum);
    }

    /// <summary>The layers, faces or slices of a level.</summary>
    internal int ElementCount(int mip) => Dimension switch
    {
        TextureDimension.Cube => 6,
        TextureDimension.CubeArray => Depth * 6,
        TextureDimension.Texture3D => Math.Max(1, Depth >> mip),
        _ => Depth,
    };

    public void IncrementUpdateCount() => UpdateCount++;

    /// <summary>There are pixels in memory that the device does not have yet.</summary>
    protected void MarkContentChanged()
    {
        ContentVersion++;
        UpdateCount++;
        Changes++;
    }

    /// <summary>
    /// The pixels of one level of one layer or cube face (a volume gives all its slices at once), in the texture's
    /// format, rows from the bottom up without padding. Empty when there are none: the level keeps what it has.
    /// </summary>
    internal virtual ReadOnlySpan<byte> GetPixelData(int mipLevel, int layer) => default;

    /// <summary>The device has copied all pixels: memory that only served the hand-over can go.</summary>
    internal virtual void OnUploaded()
    {
    }

    /// <summary>The way in which shaders read the texture is another one now.</summary>
    private protected void MarkSamplerChanged()
    {
        _ownSamplerChanges++;
        Changes++;
    }

    /// <summary>Gives the storage back, for a texture whose size or format has changed. It is made anew on the next use.</summary>
    protected void ReleaseStorage()
    {
        Storage?.Dispose();
        Storage = null;
        Changes++;
    }

    protected override void OnAssetDestroyed() => ReleaseStorage();

    private static void ChangeForAll<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        s_commonSamplerChanges++;
        Changes++;
    }

    private void Change<T>(ref T field, T value)
    {
        ThrowIfDestroyed();
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkSamplerChanged();
    }
}
