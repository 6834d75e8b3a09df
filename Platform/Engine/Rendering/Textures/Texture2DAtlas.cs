using System.Numerics;

namespace Engine.Rendering;

/// <summary>
/// Copies of many textures in one; a cube map becomes an octahedral square, and a single channel grey. Regions are only freed
/// all at once. Its owner releases it.
/// </summary>
/// <remarks>
/// A region is named by scale and offset in coordinates of the atlas, with the offset counted from the top: where textures
/// have their origin at the bottom, whoever samples turns it into 1 - offset - scale. The pictures themselves stand upright.
/// </remarks>
public class Texture2DAtlas
{
    private const string CopyShaderName = "Hidden/AtlasCopy";
    private static readonly int SourceId = Shader.PropertyToId("_Source");
    private static readonly int SourceCubeId = Shader.PropertyToId("_SourceCube");
    private static readonly int ChannelId = Shader.PropertyToId("_Channel");
    private static readonly int PayloadId = Shader.PropertyToId("_Payload");

    private readonly Dictionary<int, Entry> _entries = [];
    private readonly List<RectInt> _free = [];
    private readonly MaterialPropertyBlock _values = new();
    private readonly Material _copy = new(Shader.Find(CopyShaderName)!) { HideFlags = HideFlags.HideAndDontSave };

    public Texture2DAtlas(int width, int height, GraphicsFormat format, FilterMode filterMode, string name, bool useMipMap = false)
    {
        var descriptor = new RenderTextureDescriptor(width, height, format, mipCount: useMipMap ? 0 : 1)
        {
            UseMipMap = useMipMap,
            AutoGenerateMips = false,
        };
        AtlasTexture = new RenderTexture(descriptor)
        {
            Name = name,
            FilterMode = filterMode,
            WrapMode = TextureWrapMode.Clamp,
            HideFlags = HideFlags.HideAndDontSave,
        };
        ResetAllocator();
    }

    /// <param name="Payload">The picture's own part of the region, as scale and offset.</param>
    /// <param name="Version">The source's count of updates when it was copied.</param>
    private readonly record struct Entry(RectInt Region, Vector4 Payload, uint Version);

    public RenderTexture AtlasTexture { get; }

    /// <summary>Pixels that are added to each axis of a picture, half of them on each side, and repeat its edge.</summary>
    public virtual int Padding => 0;

    /// <summary>The part of a region that holds a picture of this size, when so many pixels were added to each axis.</summary>
    public static Vector4 GetPayloadScaleOffset(Vector2 size, Vector2 padding, Vector4 scaleOffset)
    {
        Vector2 perPixel = new Vector2(scaleOffset.X, scaleOffset.Y) / (size + padding);
        Vector2 scale = size * perPixel;
        Vector2 border = padding / 2 * perPixel;
        return new Vector4(scale, scaleOffset.Z + border.X, scaleOffset.W + border.Y);
    }

    public bool IsCached(out Vector4 scaleOffset, Texture texture)
    {
        bool isCached = _entries.TryGetValue(texture.InstanceId, out Entry entry);
        scaleOffset = ToScaleOffset(entry.Region);
        return isCached;
    }

    /// <summary>Finds room for a texture at some size and records its copy. False, with zeros for the region, when there is none.</summary>
    /// <param name="overrideInstanceId">It is kept under this number in place of its own.</param>
    public bool AllocateTexture(CommandBuffer commands, ref Vector4 scaleOffset, Texture texture, int width, int height, int overrideInstanceId = -1)
    {
        scaleOffset = Vector4.Zero;
        if (width < 1 || height < 1 || !TryTake(RegionEdge(width), RegionEdge(height), out RectInt region))
            return false;
        Vector4 payload = GetPayloadScaleOffset(new Vector2(width, height), new Vector2(Padding), new Vector4(1, 1, 0, 0));
        var entry = new Entry(region, payload, texture.UpdateCount);
        _entries[overrideInstanceId != -1 ? overrideInstanceId : texture.InstanceId] = entry;
        Copy(commands, texture, entry, withMips: true);
        scaleOffset = ToScaleOffset(region);
        return true;
    }

    /// <summary>
    /// Gives the region of a texture and, if wanted, copies it again when it has changed. One that can be drawn to always
    /// counts as changed. False when it is not in the atlas.
    /// </summary>
    public bool UpdateTexture(CommandBuffer commands, Texture texture, ref Vector4 scaleOffset, bool updateIfNeeded = true, bool blitMips = true)
    {
        if (!_entries.TryGetValue(texture.InstanceId, out Entry entry))
            return false;
        scaleOffset = ToScaleOffset(entry.Region);
        if (updateIfNeeded && (entry.Version != texture.UpdateCount || texture is RenderTexture))
        {
            _entries[texture.InstanceId] = entry with { Version = texture.UpdateCount };
            Copy(commands, texture, entry, blitMips);
        }
        return true;
    }

    /// <summary>Frees all regions.</summary>
    public void ResetAllocator()
    {
        _entries.Clear();
        _free.Clear();
        _free.Add(new RectInt(0, 0, AtlasTexture.Width, AtlasTexture.Height));
    }

    public void Release()
    {
        EngineObject.Destroy(AtlasTexture);
        EngineObject.Destroy(_copy);
    }

    /// <summary>The pixels that a picture takes along an axis.</summary>
    private protected virtual int RegionEdge(int size) => size;

    private Vector4 ToScaleOffset(RectInt region) =>
        new Vector4(region.Width, region.Height, region.X, region.Y)
        / new Vector4(AtlasTexture.Width, AtlasTexture.Height, AtlasTexture.Width, AtlasTexture.Height);

    /// <summary>From the corner of the smallest free rectangle that is large enough; the rest of it becomes two.</summary>
    private bool TryTake(int width, int height, out RectInt region)
    {
        int best = -1;
        for (int i = 0; i < _free.Count; i++)
        {
            if (_free[i].Width >= width && _free[i].Height >= height && (best < 0 || Area(_free[i]) < Area(_free[best])))
                best = i;
        }
        region = default;
        if (best < 0)
            return false;

        RectInt free = _free[best];
        region = free with { Width = width, Height = height };
        bool cutsAcross = free.Width - width <= free.Height - height; // the larger rest stays in one piece
        _free[best] = new RectInt(region.XMax, free.Y, free.Width - width, cutsAcross ? height : free.Height);
        _free.Add(new RectInt(free.X, region.YMax, cutsAcross ? free.Width : width, free.Height - height));
        return true;

        static int Area(RectInt rectangle) => rectangle.Width * rectangle.Height;
    }

    private void Copy(CommandBuffer commands, Texture texture, in Entry entry, bool withMips)
    {
        bool isCube = texture.Dimension == TextureDimension.Cube;
        RectInt region = entry.Region;
        int bottom = GraphicsCapabilities.Current.TextureOriginAtTop ? region.Y : AtlasTexture.Height - region.YMax;
        _values.Clear();
        _values.SetTexture(isCube ? SourceCubeId : SourceId, texture);
        _values.SetInteger(ChannelId, texture.GraphicsFormat == GraphicsFormat.A8UNorm ? 3 : texture.GraphicsFormat.IsRedOnly() ? 0 : -1);
        _values.SetVector(PayloadId, entry.Payload);
        commands.SetRenderTarget(AtlasTexture);
        commands.SetViewport(new Rect(region.X, bottom, region.Width, region.Height));
        commands.DrawProcedural(Matrix4x4.Identity, _copy, isCube ? 1 : 0, MeshTopology.Triangles, 3, 1, _values);
        if (withMips && AtlasTexture.MipCount > 1)
            commands.GenerateMips(AtlasTexture);
    }
}

/// <summary>
/// A square atlas with smaller levels. Its regions are powers of two and have a border, so that down to some level no
/// picture runs into its neighbour.
/// </summary>
public sealed class PowerOfTwoTextureAtlas(int size, int mipPadding, GraphicsFormat format, FilterMode filterMode, string name)
    : Texture2DAtlas(size, size, format, filterMode, name, useMipMap: true)
{
    /// <summary>At this level the border is still a texel wide.</summary>
    public int MipPadding { get; } = mipPadding;

    public override int Padding => 2 << MipPadding;

    /// <summary>The border takes its share of the region: the picture is made smaller by it.</summary>
    private protected override int RegionEdge(int size) => (int)BitOperations.RoundUpToPowerOf2((uint)size);
}
