/*
 * Keeps a texture's pixels in memory beside its storage on the device and decides how long they
 * live. Callers change them through Pixels, and Apply makes the levels and marks the content as
 * changed. GetPixelData then supplies the bytes for the upload, and OnUploaded lets go of the
 * memory if the texture is no longer readable. Parts listed in _copied are newer on the device, so
 * Pixels fetches them before it hands anything out.
 */
using Engine.Rendering;

namespace Engine;

/// <summary>
/// A texture made of pixels in memory. Changes reach the device with <see cref="Apply"/>; from then on it can do
/// without the pixels in memory, when nobody wants to read them any more.
/// </summary>
public abstract partial class PixelTexture : Texture, IDeviceAsset
{
    /// <summary>
    /// Null once an unreadable texture has been uploaded, or after destruction.
    /// </summary>
    private PixelMemory? _pixels;
    /// <summary>
    /// A scratch buffer for Rgb24 with four bytes to a pixel, shared by the calls of GetPixelData
    /// and dropped after the upload.
    /// </summary>
    private byte[]? _expanded;
    private bool _isSrgb;

    private protected PixelTexture(PixelMemory pixels, bool srgb, TextureCreationFlags flags)
    {
        _pixels = pixels;
        _isSrgb = srgb;
        CreationFlags = flags;
        Format = pixels.Format;
        (BaseWidth, BaseHeight, LevelCount) = (pixels.Width, pixels.Height, pixels.MipCount);
        MarkContentChanged();
    }

    public TextureFormat Format { get; private set; }

    public TextureCreationFlags CreationFlags { get; }

    public override int Width
    {
        get => BaseWidth;
        set => throw new NotSupportedException("Only a render texture takes a new width; other textures are made anew.");
    }

    public override int Height
    {
        get => BaseHeight;
        set => throw new NotSupportedException("Only a render texture takes a new height; other textures are made anew.");
    }

    public override int MipCount => LevelCount;

    public override GraphicsFormat GraphicsFormat => Format.ToGraphicsFormat(_isSrgb);

    public override bool IsReadable => ReadableFlag;

    public override long RuntimeMemorySize => base.RuntimeMemorySize + (_pixels?.Bytes.Length ?? 0);

    /// <summary>The pixels of all textures that the device has not taken yet.</summary>
    public static long WaitingMemory =>
        ObjectRegistry.All<PixelTexture>().Where(static texture => texture.Storage is null).Sum(static texture => texture.RuntimeMemorySize);

    private protected int BaseWidth { get; private set; }

    private protected int BaseHeight { get; private set; }

    private int LevelCount { get; set; }

    private bool ReadableFlag { get; set; } = true;

    /// <summary>
    /// For reading and changing pixels. Code that merely uploads uses the field, because this
    /// getter throws as soon as Apply has lowered the flag, even while the pixels still exist.
    /// </summary>
    internal PixelMemory Pixels
    {
        get
        {
            ThrowIfDestroyed();
            if (!ReadableFlag || _pixels is null)
                throw new InvalidOperationException($"The texture '{Name}' is not readable: its pixels have gone to the device.");
            if (_copied.Count > 0)
                FetchCopied(_pixels);
            return _pixels;
        }
    }

    /// <summary>Hands the pixels to the device, which takes them before the next drawing.</summary>
    /// <param name="updateMipmaps">Makes the smaller levels from the largest first.</param>
    public void Apply(bool updateMipmaps = true, bool makeNoLongerReadable = false)
    {
        // Fetches parts copied on the device first; otherwise the upload would overwrite them with
        // older pixels. It also throws if an earlier call gave up readability.
        PixelMemory pixels = Pixels;
        if (updateMipmaps)
            pixels.MakeMips();
        // Lowers the flag alone: the pixels must stay until OnUploaded, since the upload still
        // reads them.
        ReadableFlag = !makeNoLongerReadable;
        MarkContentChanged();
    }

    /// <summary>
    /// Returns an empty span when the memory is gone. For Rgb24 the result lies in the shared
    /// buffer, so the next call overwrites it.
    /// </summary>
    internal override ReadOnlySpan<byte> GetPixelData(int mipLevel, int layer)
    {
        if (_pixels is null)
            return default;
        Span<byte> level = _pixels.Level(mipLevel, layer);
        return Format == TextureFormat.Rgb24 ? Expand(level) : level;
    }

    internal override void OnUploaded()
    {
        _expanded = null;
        if (!ReadableFlag)
            _pixels = null;
    }

    private protected void Replace(PixelMemory pixels)
    {
        // The listed parts belong to the old pixels, and fetching them later would write into the
        // new ones.
        _copied.Clear();
        _pixels = pixels;
        Format = pixels.Format;
        (BaseWidth, BaseHeight, LevelCount) = (pixels.Width, pixels.Height, pixels.MipCount);
        // The storage was made for the former size and format, so it is given up and not refilled.
        ReleaseStorage();
        MarkContentChanged();
    }

    protected override void OnAssetDestroyed()
    {
        base.OnAssetDestroyed();
        _pixels = null;
        _expanded = null;
    }

    /// <summary>The device has no format of three bytes.</summary>
    private Span<byte> Expand(ReadOnlySpan<byte> pixels)
    {
        int count = pixels.Length / 3;
        // Grows but does not shrink, so smaller levels reuse the buffer of a larger one. It may
        // thus be longer than needed, which is why the result is cut to count * 4.
        if (_expanded is null || _expanded.Length < count * 4)
            _expanded = new byte[count * 4];
        for (int i = 0; i < count; i++)
        {
            pixels.Slice(i * 3, 3).CopyTo(_expanded.AsSpan(i * 4));
            _expanded[i * 4 + 3] = 255;
        }
        return _expanded.AsSpan(0, count * 4);
    }

    void IDeviceAsset.HandToDevice() => Rendering.GraphicsDevice.Current.EnsureStorage(this);
}
