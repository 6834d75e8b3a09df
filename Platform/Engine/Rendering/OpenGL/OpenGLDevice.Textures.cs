/*
 * Creates, fills, copies and reads back the storage behind textures, and chooses what a sampler or
 * image unit gets. EnsureStorage is the gate to most of it: it creates storage for this device,
 * uploads newer content and applies newer sampler settings, or tells that the texture was refused.
 * A render target with samples is drawn into one texture and usually read through a second,
 * Resolved; RefreshForReading brings that one and the automatic smaller levels up to date while
 * IsStale is set. Copies between textures therefore refresh both sides first, then copy, then hand
 * the result back to the samples.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Storage of textures, and how shaders get at them.</summary>
internal sealed unsafe partial class OpenGLDevice
{
    private const int TextureUnits = 32;
    /// <summary>
    /// What each unit holds, so that BindTexture can skip a repeated bind. ForgetTexture clears the
    /// entries of names that are given up.
    /// </summary>
    private readonly uint[] _boundTextures = new uint[TextureUnits];
    private readonly Dictionary<(TextureTarget Target, string Name), uint> _defaultTextures = [];
    private uint _ownChanges;

    /// <summary>
    /// False means the device has refused this render target; callers then leave the texture alone
    /// or use a default. The refused storage stays attached, so creation is not tried again with
    /// each use and the error does not fill the log.
    /// </summary>
    internal override bool EnsureStorage(Texture texture)
    {
        // A view is rebuilt too once the storage it looks into is disposed. Textures that are not
        // views have null in Viewed, which passes this pattern.
        if (texture.Storage is not GlTexture { IsDisposed: false, Viewed: not { IsDisposed: true } } storage || !ReferenceEquals(storage.Device, this))
        {
            texture.Storage?.Dispose();
            texture.Storage = storage = texture is RenderTexture target ? CreateTarget(target) : CreateTexture(texture);
            // One less than the texture's version makes the two differ, so the sampler settings
            // are applied below on this first call.
            storage.SamplerVersion = texture.SamplerVersion - 1;
            _ownChanges++;
        }
        if (storage.IsRefused)
            return false;
        if (storage.ContentVersion != texture.ContentVersion)
            Upload(texture, storage);
        if (storage.SamplerVersion != texture.SamplerVersion)
            ApplySampler(texture, storage);
        return true;
    }

    internal override void GenerateMips(Texture texture)
    {
        if (!EnsureStorage(texture) || texture.MipCount <= 1)
            return;
        var storage = (GlTexture)texture.Storage!;
        WaitForWrites();
        // Samples are resolved first, since the smaller levels are made from their mean.
        RefreshForReading(texture, storage);
        DrawSmallerLevels(texture, storage);
    }

    /// <summary>
    /// Tells the driver that the content of level 0 need not be kept. A texture without storage has
    /// nothing to give up, so none is created for it.
    /// </summary>
    internal override void Discard(RenderTexture texture, bool color, bool depth)
    {
        if (texture.Storage is not GlTexture { IsDisposed: false } storage)
            return;
        if (color && storage.Color != 0)
            Gl.InvalidateTexImage(storage.Color, 0);
        if (depth && storage.Depth != 0)
            Gl.InvalidateTexImage(storage.Depth, 0);
    }

    internal override void Resolve(RenderTexture source, RenderTexture? target)
    {
        if (!EnsureStorage(source))
            return;
        var storage = (GlTexture)source.Storage!;
        if (target is null)
        {
            // Without a target the source resolves into its own readable texture, and only if it
            // is stale.
            RefreshForReading(source, storage);
            return;
        }
        if (!EnsureStorage(target))
            return;
        PrepareCopy();
        // Colour is copied when both sides have it, otherwise depth. Both framebuffers are asked
        // for with the texture as colour and as depth, and KeyOf leaves out the part that is
        // missing.
        bool color = storage.Color != 0 && ((GlTexture)target.Storage!).Color != 0;
        Gl.BlitNamedFramebuffer(
            GetFramebuffer([new TargetSlot(source)], new TargetSlot(source)), GetFramebuffer([new TargetSlot(target)], new TargetSlot(target)),
            0, 0, source.Width, source.Height, 0, 0, target.Width, target.Height,
            color ? ClearBufferMask.ColorBufferBit : ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        // The blit filled level 0 alone, or the samples, so whatever is made from them is out of
        // date now.
        MarkDrawnTo(target);
    }

    private protected override void CopyTexels(
        Texture source, int sourceElement, int sourceMip, RectInt region, Texture destination, int element, int mip, Vector2Int place)
    {
        if (!EnsureStorage(source) || !EnsureStorage(destination))
            return;
        var storage = (GlTexture)destination.Storage!;
        WaitForWrites();
        RefreshForReading(source, (GlTexture)source.Storage!);
        RefreshForReading(destination, storage); // or what was drawn before would come over the copy
        uint from = ReadableName(source, RenderTextureSubElement.Default);
        uint to = ReadableName(destination, RenderTextureSubElement.Default);
        // A negative element means the whole texture, over the levels that both sides have. With 5
        // levels against 3, levels 0 to 2 are copied.
        if (sourceElement < 0)
        {
            for (int level = 0; level < Math.Min(source.MipCount, destination.MipCount); level++)
                CopyLevel(source, from, 0, level, default, destination, to, 0, level, default, source.ElementCount(level));
        }
        else if (from == to && (sourceElement, sourceMip) == (element, mip))
        {
            // Source and destination are the same level of the same texture, where the two regions
            // may overlap.
            CopyWithinLevel(source, from, element, mip, region, place);
        }
        else
        {
            CopyLevel(source, from, sourceElement, sourceMip, region, destination, to, element, mip, place, 1);
        }
        // The copy went into the resolved texture; without this the next resolve would bring back
        // the old samples.
        if (storage.Resolved != 0)
            FillSamples((RenderTexture)destination, storage);
        // A copy into level 0 outdates the smaller levels. A copy of the whole texture took levels
        // along, so it marks nothing.
        if (sourceElement >= 0 && mip == 0 && destination is RenderTexture { MipCount: > 1 } target)
            MarkDrawnTo(target);
    }

    internal override void ReadTexels(Texture texture, int element, int mip, RectInt region, Span<byte> texels)
    {
        // Reads the storage as it stands and creates none. Without colour storage the span is left
        // untouched.
        if (texture.Storage is not GlTexture { IsDisposed: false, Color: not 0 and var name })
            return;
        WaitForWrites();
        WaitForCopies();
        GlFormat format = GlFormat.Of(texture.GraphicsFormat);
        (uint width, uint height, uint size) = ((uint)region.Width, (uint)region.Height, (uint)texels.Length);
        fixed (byte* target = texels)
        {
            // The element goes in as the z offset with a depth of 1, so one face, layer or slice
            // is read.
            if (texture.GraphicsFormat.IsCompressed())
                Gl.GetCompressedTextureSubImage(name, mip, region.X, region.Y, element, width, height, 1, size, target);
            else
                Gl.GetTextureSubImage(name, mip, region.X, region.Y, element, width, height, 1, format.Layout, format.Type, size, target);
        }
    }

    /// <summary>
    /// For texels on their way to us: a software driver can take them before it has made the last copy into a cube map of
    /// which it has copied a face elsewhere.
    /// </summary>
    private void WaitForCopies() => LetTargetsBeRead();

    /// <summary>The texture that a sampler reads for a value; one of ours when there is none that fits.</summary>
    internal uint ChooseTexture(GlSampler sampler, in PropertyValue value)
    {
        // No texture in the value means the default that the sampler names; a destroyed or refused
        // texture gives black instead.
        if (value.Kind != PropertyKind.Texture || value.Resource is not Texture texture)
            return DefaultTexture(sampler, sampler.DefaultTexture);
        if (texture.IsDestroyed || !EnsureStorage(texture))
            return DefaultTexture(sampler, "black");
        var storage = (GlTexture)texture.Storage!;
        var element = value.Words.IsEmpty ? RenderTextureSubElement.Default : (RenderTextureSubElement)value.Words[0];
        // This leaves before RefreshForReading, as reading the samples themselves needs no
        // resolve.
        if (sampler.Target == TextureTarget.Texture2DMultisample && storage.Resolved != 0 && !NamesDepth(element))
            return storage.Color; // the samples themselves, not their mean
        RefreshForReading(texture, storage);
        // A comparing sampler needs depth values, whatever part the value names.
        if (sampler.Compares)
            element = RenderTextureSubElement.Depth;
        // A texture with samples fits a Texture2D sampler as well, because its resolved texture is
        // one. Where the kinds do not match, the sampler gets black of its own kind.
        bool fits = storage.Target == sampler.Target || storage.Resolved != 0 && sampler.Target == TextureTarget.Texture2D;
        return fits ? ReadableName(texture, element) : DefaultTexture(sampler, "black");
    }

    internal void BindTexture(uint unit, uint name)
    {
        if (_boundTextures[unit] == name)
            return;
        _boundTextures[unit] = name;
        Gl.BindTextureUnit(unit, name);
    }

    internal void BindImage(GlImage image, in PropertyValue value)
    {
        // A unit without a usable texture gets name 0, so nothing from an earlier program stays
        // bound there.
        if (value.Resource is not Texture texture || texture.IsDestroyed || !EnsureStorage(texture))
        {
            Gl.BindImageTexture(image.Unit, 0, 0, false, 0, BufferAccessARB.ReadWrite, InternalFormat.Rgba8);
            return;
        }
        int level = value.Words.Length > 1 ? (int)value.Words[1] : 0;
        bool layered = texture.Dimension != TextureDimension.Texture2D;
        // Image units take no sRGB formats, so the linear form of the format is named. A layered
        // binding shows the shader all faces, layers or slices, and the 0 for the layer is then
        // ignored.
        Gl.BindImageTexture(
            image.Unit, ReadableName(texture, RenderTextureSubElement.Color), level, layered, 0,
            BufferAccessARB.ReadWrite, (InternalFormat)GlFormat.Of(texture.GraphicsFormat.ToLinear()).Storage);
    }

    /// <summary>The samples become what shaders read in their place, for those who go on drawing.</summary>
    private void FillSamples(RenderTexture target, GlTexture storage)
    {
        // PrepareCopy turns off the scissor, which would cut the blit short. Each source pixel
        // lands in all samples of its place, so a later resolve gives back the same colour.
        PrepareCopy();
        Gl.BlitNamedFramebuffer(
            GetFramebuffer(storage.Resolved), GetFramebuffer([new TargetSlot(target)], default),
            0, 0, target.Width, target.Height, 0, 0, target.Width, target.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>Shaders read the mean of the samples and levels that fit the first one.</summary>
    private void RefreshForReading(Texture texture, GlTexture storage)
    {
        if (!storage.IsStale || texture is not RenderTexture target)
            return;
        storage.IsStale = false;
        // If the texture is bound as a target right now, the drawing to come will change it again
        // without another SetTargets. So it goes on the list that the next draw or clear makes
        // stale.
        if (_boundKey.Has(storage.Color != 0 ? storage.Color : storage.Depth))
            _refreshedTargets.Add(storage);
        if (storage.Resolved != 0)
        {
            PrepareCopy();
            uint from = GetFramebuffer([new TargetSlot(target)], default);
            uint to = GetFramebuffer(storage.Resolved);
            Gl.BlitNamedFramebuffer(
                from, to, 0, 0, texture.Width, texture.Height, 0, 0, texture.Width, texture.Height,
                ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        }
        // After the resolve, because the levels are made from the readable texture. Without
        // automatic levels they wait for GenerateMips.
        if (texture.MipCount > 1 && target.Descriptor.AutoGenerateMips)
            DrawSmallerLevels(texture, storage);
    }

    /// <summary>Those of a texture with samples belong to their mean. Where shaders read the samples themselves there are none.</summary>
    private void DrawSmallerLevels(Texture texture, GlTexture storage)
    {
        if (storage.Target != TextureTarget.Texture2DMultisample || storage.Resolved != 0)
            Gl.GenerateTextureMipmap(ReadableName(texture, RenderTextureSubElement.Default));
    }

    private static bool NamesDepth(RenderTextureSubElement element) => element is RenderTextureSubElement.Depth or RenderTextureSubElement.Stencil;

    private static uint ReadableName(Texture texture, RenderTextureSubElement element)
    {
        var storage = (GlTexture)texture.Storage!;
        // Depth is given when it is asked for and present, or when there is no colour at all.
        // Asking for the depth of a texture without one falls through to colour.
        if (NamesDepth(element) && storage.Depth != 0 || storage.Color == 0)
            return storage.Depth;
        return storage.Resolved != 0 ? storage.Resolved : storage.Color;
    }

    private static TextureTarget TargetOf(TextureDimension dimension) => dimension switch
    {
        TextureDimension.Texture3D => TextureTarget.Texture3D,
        TextureDimension.Cube => TextureTarget.TextureCubeMap,
        TextureDimension.Texture2DArray => TextureTarget.Texture2DArray,
        TextureDimension.CubeArray => TextureTarget.TextureCubeMapArray,
        _ => TextureTarget.Texture2D,
    };

    private void CopyLevel(
        Texture source, uint from, int sourceLayer, int sourceMip, RectInt region,
        Texture destination, uint to, int layer, int mip, Vector2Int place, int layers)
    {
        // A region without width or height means the full side of that level: 256 texels at level
        // 2 give 64.
        int width = region.Width > 0 ? region.Width : Math.Max(1, source.Width >> sourceMip);
        int height = region.Height > 0 ? region.Height : Math.Max(1, source.Height >> sourceMip);
        Gl.CopyImageSubData(
            from, (CopyImageSubDataTarget)TargetOf(source.Dimension), sourceMip, region.X, region.Y, sourceLayer,
            to, (CopyImageSubDataTarget)TargetOf(destination.Dimension), mip, place.X, place.Y, layer,
            (uint)width, (uint)height, (uint)layers);
        // Several layers, or a flat texture, are attached whole with -1; a single face or layer
        // goes by its number.
        if (destination is PixelTexture { Format: TextureFormat.Rgb24 })
            MakeOpaque(to, mip, layers > 1 || destination.Dimension == TextureDimension.Texture2D ? -1 : layer, new Rect(place.X, place.Y, width, height));
    }

    /// <summary>By way of another texture: a driver may read what it has just written where the two places overlap.</summary>
    private void CopyWithinLevel(Texture texture, uint name, int layer, int mip, RectInt region, Vector2Int place)
    {
        uint width = (uint)(region.Width > 0 ? region.Width : Math.Max(1, texture.Width >> mip));
        uint height = (uint)(region.Height > 0 ? region.Height : Math.Max(1, texture.Height >> mip));
        var target = (CopyImageSubDataTarget)TargetOf(texture.Dimension);
        uint between = Allocate(TextureTarget.Texture2D, texture.GraphicsFormat, (int)width, (int)height, 1, 1, 1);
        Gl.CopyImageSubData(name, target, mip, region.X, region.Y, layer, between, CopyImageSubDataTarget.Texture2D, 0, 0, 0, 0, width, height, 1);
        Gl.CopyImageSubData(between, CopyImageSubDataTarget.Texture2D, 0, 0, 0, 0, name, target, mip, place.X, place.Y, layer, width, height, 1);
        Gl.DeleteTexture(between);
    }

    /// <summary>Texels of three bytes have four on the device, and a copy may have brought an alpha along.</summary>
    private void MakeOpaque(uint texture, int level, int layer, Rect part)
    {
        var key = new FramebufferKey();
        key.Colors[0] = new Attachment(texture, level, layer);
        // The order matters: the reset turns the scissor off and opens the masks, then the scissor
        // is narrowed to the part and the mask to alpha. ColorMask is called past _states, so it
        // has to be open again at the end, as the reset left it. The scissor may stay, since
        // draws, clears and blits set their own.
        ResetScissorAndMasks();
        ApplyScissor((true, part));
        Gl.ColorMask(false, false, false, true);
        Vector4 opaque = Vector4.One;
        Gl.ClearNamedFramebuffer(GetFramebuffer(key), GLEnum.Color, 0, (float*)&opaque);
        Gl.ColorMask(true, true, true, true);
    }

    private GlTexture CreateTexture(Texture texture)
    {
        TextureTarget target = TargetOf(texture.Dimension);
        GraphicsFormat format = texture.GraphicsFormat;
        uint name = Allocate(target, format, texture.Width, texture.Height, texture.Depth, texture.MipCount, 1);
        if (format == GraphicsFormat.A8UNorm)
        {
            // The single channel is stored as red but means alpha, so shaders read (1, 1, 1, a).
            int* swizzle = stackalloc int[] { (int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.Red };
            Gl.TextureParameterI(name, TextureParameterName.TextureSwizzleRgba, swizzle);
        }
        long layers = target == TextureTarget.TextureCubeMap ? 6 : texture.Depth;
        long bytes = format.ImageSize(texture.Width, texture.Height) * layers;
        // The smaller levels add about a third: 3000 bytes become 4000. The content version starts
        // one behind, so that EnsureStorage uploads at once.
        return new GlTexture(this, texture.MipCount > 1 ? bytes * 4 / 3 : bytes) { Target = target, Color = name, ContentVersion = texture.ContentVersion - 1 };
    }

    private GlTexture CreateView(RenderTexture viewed, GraphicsFormat format)
    {
        EnsureStorage(viewed);
        var storage = (GlTexture)viewed.Storage!;
        // TextureView demands a name that has not been given a target or storage yet, so
        // GenTexture is used here and not CreateTextures.
        uint name = Gl.GenTexture();
        Gl.TextureView(name, storage.Target, storage.Color, GlFormat.Of(format).Storage, 0, 1, 0, 1);
        // Counts as 0 bytes because the memory is that of the viewed texture. Through Viewed,
        // EnsureStorage notices when that one is disposed.
        return new GlTexture(this, byteSize: 0) { Target = storage.Target, Color = name, Viewed = storage };
    }

    /// <summary>
    /// Makes up to three textures: colour, depth, and a resolved one for reading if colour has
    /// samples and the descriptor does not ask to bind them directly. Views go another way, and
    /// formats that cannot be drawn to are refused before anything is allocated.
    /// </summary>
    private GlTexture CreateTarget(RenderTexture texture)
    {
        if (texture.Viewed != null)
            return CreateView(texture.Viewed, texture.GraphicsFormat);
        RenderTextureDescriptor descriptor = texture.Descriptor;
        if (descriptor.Dimension == TextureDimension.Texture3D)
            descriptor.DepthStencilFormat = GraphicsFormat.None; // no volume can be a depth target
        if (!CanDrawTo(descriptor))
            return Refuse(texture, "nothing can be drawn into such a texture.");
        Errors.Check(); // what is found below is the fault of this texture alone
        int samples = GraphicsCapabilities.Current.GetSupportedSampleCount(descriptor);
        TextureTarget target = samples > 1 ? TextureTarget.Texture2DMultisample : TargetOf(descriptor.Dimension);
        uint color = 0;
        uint depth = 0;
        uint resolved = 0;
        long bytes = 0;
        if (descriptor.GraphicsFormat != GraphicsFormat.None)
        {
            color = AllocateZeroed(target, descriptor.GraphicsFormat, texture.Width, texture.Height, texture.Depth, texture.MipCount, samples);
            bytes += (long)descriptor.GraphicsFormat.ImageSize(texture.Width, texture.Height) * samples;
            if (samples > 1 && !descriptor.BindMultisampled)
                resolved = AllocateZeroed(TextureTarget.Texture2D, descriptor.GraphicsFormat, texture.Width, texture.Height, 1, texture.MipCount, 1);
        }
        if (descriptor.DepthStencilFormat != GraphicsFormat.None)
        {
            // Beside colour, depth has one level; alone it has all of them. KeyOf relies on this
            // when it attaches depth.
            depth = AllocateZeroed(target, descriptor.DepthStencilFormat, texture.Width, texture.Height, texture.Depth, color != 0 ? 1 : texture.MipCount, samples);
            bytes += (long)descriptor.DepthStencilFormat.ImageSize(texture.Width, texture.Height) * samples;
        }
        // The storage object is made before the error is read, so that disposing of it can release
        // the names if something failed.
        var storage = new GlTexture(this, bytes * Math.Max(1, texture.Depth), isTarget: true) { Target = target, Color = color, Depth = depth, Resolved = resolved };
        GLEnum error = Gl.GetError();
        if (error == GLEnum.NoError)
            return storage;
        storage.Dispose();
        return Refuse(texture, error.ToString());
    }

    /// <summary>
    /// At least one format must be given, and each one given must be fit for rendering.
    /// </summary>
    private static bool CanDrawTo(in RenderTextureDescriptor descriptor)
    {
        GraphicsFormat color = descriptor.GraphicsFormat, depth = descriptor.DepthStencilFormat;
        GraphicsCapabilities device = GraphicsCapabilities.Current;
        return (color != GraphicsFormat.None || depth != GraphicsFormat.None)
            && (color == GraphicsFormat.None || device.SupportsFormat(color, FormatUsage.Render))
            && (depth == GraphicsFormat.None || device.SupportsFormat(depth, FormatUsage.Render));
    }

    private GlTexture Refuse(RenderTexture texture, string reason)
    {
        Log.Error($"The device cannot make the render texture '{texture.Name}', {texture.Width} x {texture.Height}, {texture.Dimension} of {texture.GraphicsFormat}: {reason}");
        return new GlTexture(this, byteSize: 0) { IsRefused = true };
    }

    /// <summary>A card may hand out memory as it was left, and a target can be shown before all of it is drawn.</summary>
    private uint AllocateZeroed(TextureTarget target, GraphicsFormat format, int width, int height, int depth, int levels, int samples)
    {
        uint name = Allocate(target, format, width, height, depth, levels, samples);
        GlFormat pixels = GlFormat.Of(format);
        // Multisample textures have one level, whatever was asked for. Null as data fills with
        // zeros.
        for (int level = 0; level < (samples > 1 ? 1 : levels); level++)
            Gl.ClearTexImage(name, level, pixels.Layout, pixels.Type, null);
        return name;
    }

    /// <summary>
    /// Makes storage of fixed size and format, which cannot be respecified later, so another size
    /// needs a new name.
    /// </summary>
    private uint Allocate(TextureTarget target, GraphicsFormat format, int width, int height, int depth, int levels, int samples)
    {
        SizedInternalFormat storage = GlFormat.Of(format).Storage;
        Gl.CreateTextures(target, 1, out uint name);
        switch (target)
        {
            case TextureTarget.Texture2DMultisample:
                Gl.TextureStorage2DMultisample(name, (uint)samples, storage, (uint)width, (uint)height, true);
                break;
            case TextureTarget.Texture2D or TextureTarget.TextureCubeMap:
                Gl.TextureStorage2D(name, (uint)levels, storage, (uint)width, (uint)height);
                break;
            default:
                // A cube array counts faces: 2 cubes make 12 layers.
                int layers = target == TextureTarget.TextureCubeMapArray ? depth * 6 : depth;
                Gl.TextureStorage3D(name, (uint)levels, storage, (uint)width, (uint)height, (uint)layers);
                break;
        }
        return name;
    }

    private void Upload(Texture texture, GlTexture storage)
    {
        GlFormat format = GlFormat.Of(texture.GraphicsFormat);
        for (int level = 0; level < texture.MipCount; level++)
        {
            uint width = (uint)Math.Max(1, texture.Width >> level);
            uint height = (uint)Math.Max(1, texture.Height >> level);
            // A volume goes up in one piece per level, with its slices as depth; other kinds go
            // layer by layer.
            int layers = texture.Dimension == TextureDimension.Texture3D ? 1 : texture.ElementCount(level);
            for (int layer = 0; layer < layers; layer++)
            {
                ReadOnlySpan<byte> pixels = texture.GetPixelData(level, layer);
                // Levels or layers without data are passed over, and the version noted below still
                // counts as uploaded.
                if (pixels.IsEmpty)
                    continue;
                uint slices = texture.Dimension == TextureDimension.Texture3D ? (uint)texture.ElementCount(level) : 1;
                fixed (byte* data = pixels)
                    UploadImage(texture, storage.Color, format, level, layer, width, height, slices, data, (uint)pixels.Length);
            }
        }
        storage.ContentVersion = texture.ContentVersion;
        texture.OnUploaded();
        _ownChanges++;
    }

    private void UploadImage(
        Texture texture, uint name, GlFormat format, int level, int layer, uint width, uint height, uint slices, byte* data, uint byteSize)
    {
        // Faces, array layers and slices go through the 3D calls with the layer as z offset; for a
        // volume that offset is 0.
        bool flat = texture.Dimension == TextureDimension.Texture2D;
        if (texture.GraphicsFormat.IsCompressed() && flat)
            Gl.CompressedTextureSubImage2D(name, level, 0, 0, width, height, (InternalFormat)format.Storage, byteSize, data);
        else if (texture.GraphicsFormat.IsCompressed())
            Gl.CompressedTextureSubImage3D(name, level, 0, 0, layer, width, height, slices, (InternalFormat)format.Storage, byteSize, data);
        else if (flat)
            Gl.TextureSubImage2D(name, level, 0, 0, width, height, format.Layout, format.Type, data);
        else
            Gl.TextureSubImage3D(name, level, 0, 0, layer, width, height, slices, format.Layout, format.Type, data);
    }

    private void ApplySampler(Texture texture, GlTexture storage)
    {
        storage.SamplerVersion = texture.SamplerVersion;
        _ownChanges++;
        // The resolved texture is set before the way out below, since it is what ordinary samplers
        // read for a target with samples.
        if (storage.Resolved != 0)
            ApplySampler(texture, storage.Resolved, false);
        if (storage.Target == TextureTarget.Texture2DMultisample)
            return; // samples are read one by one
        if (storage.Color != 0)
            ApplySampler(texture, storage.Color, false);
        // Comparison is turned on for depth alone, and only where the render texture asks for it.
        if (storage.Depth != 0)
            ApplySampler(texture, storage.Depth, texture is RenderTexture { SamplingMode: ShadowSamplingMode.CompareDepths });
    }

    private void ApplySampler(Texture texture, uint name, bool compares)
    {
        bool levels = texture.MipCount > 1;
        TextureMinFilter minFilter = texture.FilterMode switch
        {
            FilterMode.Point => levels ? TextureMinFilter.NearestMipmapNearest : TextureMinFilter.Nearest,
            FilterMode.Bilinear => levels ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.Linear,
            _ => levels ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear,
        };
        TextureMagFilter magFilter = texture.FilterMode == FilterMode.Point ? TextureMagFilter.Nearest : TextureMagFilter.Linear;
        Gl.TextureParameter(name, TextureParameterName.TextureMinFilter, (int)minFilter);
        Gl.TextureParameter(name, TextureParameterName.TextureMagFilter, (int)magFilter);
        Gl.TextureParameter(name, TextureParameterName.TextureWrapS, (int)Wrap(texture.WrapModeU));
        Gl.TextureParameter(name, TextureParameterName.TextureWrapT, (int)Wrap(texture.WrapModeV));
        Gl.TextureParameter(name, TextureParameterName.TextureWrapR, (int)Wrap(texture.WrapModeW));
        Gl.TextureParameter(name, TextureParameterName.TextureCompareMode, (int)(compares ? GLEnum.CompareRefToTexture : GLEnum.None));
        // Takes effect only while comparing is on: a reference no farther than the stored depth
        // passes.
        Gl.TextureParameter(name, TextureParameterName.TextureCompareFunc, (int)GLEnum.Lequal);
        Gl.TextureParameter(name, TextureParameterName.TextureLodBias, texture.MipmapBias);
        if (levels)
        {
            // A Texture2D can hold back its finest levels: with a limit of 2, levels 0 and 1 are
            // not read.
            Gl.TextureParameter(name, TextureParameterName.TextureMinLod, texture is Texture2D flat ? flat.ActiveMipmapLimit : 0f);
            int least = Texture.AnisotropicFiltering == AnisotropicFiltering.ForceEnable ? Texture.MinimumAnisoLevel : 1;
            int most = Texture.AnisotropicFiltering == AnisotropicFiltering.Disable ? 1 : Texture.MaximumAnisoLevel;
            // The upper bound is kept from falling below the lower one, or Math.Clamp would throw:
            // with ForceEnable, a minimum of 9 and a maximum of 8, the range is 9 to 9. Disable
            // gives 1.
            float level = Math.Clamp(texture.AnisoLevel, least, Math.Max(least, most));
            bool blends = _filtersAnisotropically && texture.FilterMode != FilterMode.Point; // with anisotropy some drivers blend whatever the filter
            Gl.TextureParameter(name, (TextureParameterName)GLEnum.TextureMaxAnisotropy, blends ? level : 1);
        }

        static GLEnum Wrap(TextureWrapMode mode) => mode switch
        {
            TextureWrapMode.Clamp => GLEnum.ClampToEdge,
            TextureWrapMode.Mirror => GLEnum.MirroredRepeat,
            TextureWrapMode.MirrorOnce => GLEnum.MirrorClampToEdge,
            _ => GLEnum.Repeat,
        };
    }

    private void CreateDefaultTextures()
    {
        ReadOnlySpan<TextureTarget> targets =
        [
            TextureTarget.Texture2D, TextureTarget.Texture3D, TextureTarget.TextureCubeMap,
            TextureTarget.Texture2DArray, TextureTarget.TextureCubeMapArray, TextureTarget.Texture2DMultisample,
        ];
        // On a little-endian machine the bytes go in as red, green, blue and alpha from the lowest
        // up: 0xFFFF8080 is red 128, green 128, blue 255, alpha 255, a normal that points straight
        // out.
        ReadOnlySpan<(string Name, uint Color)> colors =
            [("white", 0xFFFFFFFF), ("black", 0xFF000000), ("gray", 0xFF808080), ("normal", 0xFFFF8080), ("clear", 0)];
        foreach (TextureTarget target in targets)
        {
            foreach ((string name, uint color) in colors)
            {
                uint texture = Allocate(target, GraphicsFormat.Rgba8UNorm, 1, 1, 1, 1, GraphicsCapabilities.Current.MaxSamples);
                Gl.ClearTexImage(texture, 0, PixelFormat.Rgba, PixelType.UnsignedByte, &color);
                _defaultTextures.Add((target, name), texture);
            }
        }

        // A shadow map without shadows.
        uint lit = Allocate(TextureTarget.Texture2D, GraphicsFormat.D32Float, 1, 1, 1, 1, 1);
        // A reference from 0 to 1 is not farther than depth 1, so under OpenGL's default
        // comparison, less or equal, such a lookup comes out lit.
        float far = 1;
        Gl.ClearTexImage(lit, 0, PixelFormat.DepthComponent, PixelType.Float, &far);
        Gl.TextureParameter(lit, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        _defaultTextures.Add((TextureTarget.Texture2D, "lit"), lit);
    }

    private uint DefaultTexture(GlSampler sampler, string name)
    {
        // The "lit" texture exists for Texture2D only, so a comparing sampler of another kind gets
        // 0, which is no texture.
        if (sampler.Compares)
            return _defaultTextures.GetValueOrDefault((sampler.Target, "lit"));
        return _defaultTextures.TryGetValue((sampler.Target, name), out uint found) ? found : _defaultTextures.GetValueOrDefault((sampler.Target, "black"));
    }

    private void ForgetTexture(uint name)
    {
        // OpenGL may give the number of a deleted texture to a new one. A remembered binding would
        // then make BindTexture skip the bind that the new texture needs.
        for (int i = 0; i < TextureUnits; i++)
        {
            if (_boundTextures[i] == name)
                _boundTextures[i] = 0;
        }
        ForgetFramebuffers(name);
        _ownChanges++;
    }
}
