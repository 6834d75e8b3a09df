/*
 * Binds render targets and handles their viewport, scissor, clears and discards. SetTargets makes
 * sure the textures have storage, turns their slots into a FramebufferKey and fetches or builds
 * the framebuffer for it; draws and clears then go into that one. A target with a resolved copy or
 * smaller levels turns stale when it is drawn to, and is brought up to date when it is read. If
 * that happens while it is still bound, _refreshedTargets holds it so that the next draw or clear
 * marks it stale again. ForgetFramebuffers has to run when a texture name is given up, as the keys
 * hold names.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Framebuffers, and what holds for all drawing into them.</summary>
internal sealed unsafe partial class OpenGLDevice
{
    private const int MaximumColors = DrawState.MaximumTargets;
    private readonly Dictionary<FramebufferKey, uint> _framebuffers = [];

    /// <summary>Bound targets that were made ready for reading, and are stale again with the next draw or clear.</summary>
    private readonly List<GlTexture> _refreshedTargets = [];
    private FramebufferKey _boundKey;
    private uint _boundFramebuffer;
    private Rect _viewport;
    /// <summary>
    /// What the caller asked for. It reaches OpenGL in Draw and not before, because clears and
    /// copies change the real scissor, kept in _scissor, in between.
    /// </summary>
    private (bool Enabled, Rect Pixels) _wantedScissor;
    private (bool Enabled, Rect Pixels) _scissor;
    private int _colorCount;

    [InlineArray(MaximumColors)]
    private struct Attachments
    {
        private Attachment _first;
    }

    private readonly record struct Attachment(uint Texture, int Level, int Layer);

    private struct FramebufferKey : IEquatable<FramebufferKey>
    {
        internal Attachments Colors;
        internal Attachment Depth;
        internal bool HasStencil;

        /// <summary>
        /// HasStencil is left out because KeyOf derives it from the format of the very texture that
        /// Depth names.
        /// </summary>
        public readonly bool Equals(FramebufferKey other) =>
            Depth == other.Depth && ((ReadOnlySpan<Attachment>)Colors).SequenceEqual(other.Colors);

        public override readonly bool Equals(object? other) => other is FramebufferKey key && Equals(key);

        /// <summary>
        /// Keys that differ only in their third colour or later share a hash, and Equals tells them
        /// apart.
        /// </summary>
        public override readonly int GetHashCode() => HashCode.Combine(Colors[0], Colors[1], Depth);

        internal readonly bool Has(uint texture)
        {
            foreach (Attachment color in (ReadOnlySpan<Attachment>)Colors)
            {
                if (color.Texture == texture)
                    return true;
            }
            return Depth.Texture == texture;
        }
    }

    internal override void SetTargets(ReadOnlySpan<TargetSlot> colors, in TargetSlot depth)
    {
        Statistics.TargetChanges++;
        // The list is about the targets bound until now. MarkDrawnTo comes before KeyOf because it
        // also creates the storage whose names KeyOf reads.
        _refreshedTargets.Clear();
        foreach (TargetSlot slot in colors)
            MarkDrawnTo(slot.Texture!);
        if (depth.Texture is not null)
            MarkDrawnTo(depth.Texture);
        _boundKey = KeyOf(colors, depth);
        uint framebuffer = GetFramebuffer(_boundKey);
        if (framebuffer != _boundFramebuffer)
            _fenceKeeper?.Keep();
        _boundFramebuffer = framebuffer;
        _colorCount = colors.Length;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _boundFramebuffer);

        // The viewport covers the chosen level of the first colour, or of the depth target when
        // there are no colours: a width of 1920 at level 3 gives 240, and no side falls below 1.
        TargetSlot first = colors.Length > 0 ? colors[0] : depth;
        int width = first.Texture is null ? 1 : Math.Max(1, first.Texture.Width >> first.MipLevel);
        int height = first.Texture is null ? 1 : Math.Max(1, first.Texture.Height >> first.MipLevel);
        SetViewport(new Rect(0, 0, width, height));
    }

    internal override void Clear(ClearFlags flags, Vector4 color, float depth, int stencil)
    {
        // Clears of a framebuffer obey scissor and write masks, so those left from the last draw
        // would hold back part of the clear.
        ResetScissorAndMasks();
        MarkRefreshedTargetsDrawnTo();
        if ((flags & ClearFlags.Color) != 0)
        {
            for (int i = 0; i < _colorCount; i++)
                Gl.ClearNamedFramebuffer(_boundFramebuffer, GLEnum.Color, i, (float*)&color);
        }
        // With no depth attached, a stencil request is dropped too. Where both are asked for and
        // present, one call clears them together.
        if (_boundKey.Depth.Texture == 0)
            return;
        bool clearDepth = (flags & ClearFlags.Depth) != 0;
        bool clearStencil = (flags & ClearFlags.Stencil) != 0 && _boundKey.HasStencil;
        if (clearDepth && clearStencil)
            Gl.ClearNamedFramebuffer(_boundFramebuffer, GLEnum.DepthStencil, 0, depth, stencil);
        else if (clearDepth)
            Gl.ClearNamedFramebuffer(_boundFramebuffer, GLEnum.Depth, 0, &depth);
        else if (clearStencil)
            Gl.ClearNamedFramebuffer(_boundFramebuffer, GLEnum.Stencil, 0, &stencil);
    }

    internal override void DiscardTargets(bool color, bool depth)
    {
        int count = 0;
        // Room for the most colours there can be and one entry for depth, which covers stencil too
        // when the format has it.
        FramebufferAttachment* attachments = stackalloc FramebufferAttachment[MaximumColors + 1];
        for (int i = 0; color && i < _colorCount; i++)
            attachments[count++] = FramebufferAttachment.ColorAttachment0 + i;
        if (depth && _boundKey.Depth.Texture != 0)
            attachments[count++] = _boundKey.HasStencil ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.DepthAttachment;
        if (count > 0)
            Gl.InvalidateNamedFramebufferData(_boundFramebuffer, (uint)count, attachments);
    }

    internal override void LetTargetsBeRead()
    {
        _fenceKeeper?.Keep();
        Gl.TextureBarrier();
    }

    internal override void SetViewport(Rect pixels)
    {
        if (_viewport == pixels)
            return;
        _viewport = pixels;
        Gl.Viewport((int)pixels.X, (int)pixels.Y, (uint)pixels.Width, (uint)pixels.Height);
    }

    internal override void SetScissor(bool enabled, Rect pixels) => _wantedScissor = (enabled, pixels);

    /// <summary>
    /// Calls OpenGL only for what differs. The rectangle is set only while the test is on, so
    /// default just turns the test off.
    /// </summary>
    private void ApplyScissor((bool Enabled, Rect Pixels) scissor)
    {
        if (_scissor == scissor)
            return;
        if (_scissor.Enabled != scissor.Enabled)
            Set(EnableCap.ScissorTest, scissor.Enabled);
        if (scissor.Enabled)
            Gl.Scissor((int)scissor.Pixels.X, (int)scissor.Pixels.Y, (uint)scissor.Pixels.Width, (uint)scissor.Pixels.Height);
        _scissor = scissor;
    }

    /// <summary>Clears and copies reach all pixels and all channels, after what shaders have written.</summary>
    private void ResetScissorAndMasks()
    {
        WaitForWrites();
        ApplyScissor(default);
        _states.ResetMasks(Gl);
    }

    private void PrepareCopy()
    {
        _fenceKeeper?.Keep();
        ResetScissorAndMasks();
    }

    private void MarkDrawnTo(RenderTexture texture)
    {
        EnsureStorage(texture);
        var storage = (GlTexture)texture.Storage!;
        // There is nothing to mark if it is stale already, or if it has neither a resolved copy
        // nor smaller levels to fall behind; && binds before || here.
        if (storage.IsStale || storage.Resolved == 0 && texture.MipCount <= 1)
            return;
        storage.IsStale = true;
        _ownChanges++;
    }

    private void MarkRefreshedTargetsDrawnTo()
    {
        if (_refreshedTargets.Count == 0)
            return;
        foreach (GlTexture storage in _refreshedTargets)
            storage.IsStale = true;
        _refreshedTargets.Clear();
        _ownChanges++;
    }

    private uint GetFramebuffer(ReadOnlySpan<TargetSlot> colors, in TargetSlot depth) => GetFramebuffer(KeyOf(colors, depth));

    /// <summary>For a texture without an object of its own.</summary>
    private uint GetFramebuffer(uint color)
    {
        var key = new FramebufferKey();
        key.Colors[0] = new Attachment(color, 0, -1);
        return GetFramebuffer(key);
    }

    private static FramebufferKey KeyOf(ReadOnlySpan<TargetSlot> colors, in TargetSlot depth)
    {
        var key = new FramebufferKey();
        for (int i = 0; i < colors.Length; i++)
        {
            var storage = (GlTexture)colors[i].Texture!.Storage!;
            // A slot without colour storage leaves its place empty, so later colours keep their
            // index.
            if (storage.Color != 0)
                key.Colors[i] = new Attachment(colors[i].Encodes ? storage.EncodingView : storage.Color, colors[i].MipLevel, LayerOf(colors[i]));
        }
        if (depth.Texture?.Storage is GlTexture { Depth: not 0 } target)
        {
            // A depth texture beside a colour one has a single level, see CreateTarget, so the
            // slot's level counts only for a target with depth alone.
            key.Depth = new Attachment(target.Depth, target.Color != 0 ? 0 : depth.MipLevel, LayerOf(depth));
            key.HasStencil = depth.Texture.Descriptor.DepthStencilFormat.HasStencil();
        }
        return key;
    }

    /// <summary>-1 attaches all layers, or the only one.</summary>
    private static int LayerOf(in TargetSlot slot) => slot.Texture!.Dimension == TextureDimension.Texture2D ? -1 : slot.Layer;

    private uint GetFramebuffer(in FramebufferKey key)
    {
        if (_framebuffers.TryGetValue(key, out uint name))
            return name;
        name = Gl.CreateFramebuffer();
        GLEnum* buffers = stackalloc GLEnum[MaximumColors];
        int used = 0;
        for (int i = 0; i < MaximumColors; i++)
        {
            buffers[i] = GLEnum.None;
            if (key.Colors[i].Texture == 0)
                continue;
            Attach(name, FramebufferAttachment.ColorAttachment0 + i, key.Colors[i]);
            buffers[i] = GLEnum.ColorAttachment0 + i;
            // One past the last place in use, so gaps stay in the list: colours in places 0 and 2
            // give 3 entries with None in the middle. Without colours a single None is passed.
            used = i + 1;
        }
        Gl.NamedFramebufferDrawBuffers(name, (uint)Math.Max(1, used), (ColorBuffer*)buffers);
        if (used == 0)
            Gl.NamedFramebufferReadBuffer(name, ColorBuffer.None);
        if (key.Depth.Texture != 0)
            Attach(name, key.HasStencil ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.DepthAttachment, key.Depth);
        _framebuffers.Add(key, name);
        return name;
    }

    private void Attach(uint framebuffer, FramebufferAttachment place, in Attachment attachment)
    {
        if (attachment.Layer < 0)
            Gl.NamedFramebufferTexture(framebuffer, place, attachment.Texture, attachment.Level);
        else
            Gl.NamedFramebufferTextureLayer(framebuffer, place, attachment.Texture, attachment.Level, attachment.Layer);
    }

    private void ForgetFramebuffers(uint texture)
    {
        // In current .NET a Dictionary allows Remove during its own enumeration, so no separate
        // list of keys is needed.
        foreach ((FramebufferKey key, uint name) in _framebuffers)
        {
            if (!key.Has(texture))
                continue;
            _framebuffers.Remove(key);
            Gl.DeleteFramebuffer(name);
        }
    }
}
