using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>
/// Draws with OpenGL 4.5. Belongs to the thread on which its context is current; only giving resources up works on others.
/// </summary>
internal sealed unsafe partial class OpenGLDevice : GraphicsDevice
{
    private readonly GlProgramLoader _programs;
    private readonly GlReadbacks _readbacks;
    private readonly int _storageAlignment;
    private readonly int _mostOpenSamples;
    private int _openSamples;

    /// <summary>
    /// A software driver reads every texel under a pixel for this, however many there are: a few squeezed images make a
    /// frame last for seconds.
    /// </summary>
    private readonly bool _filtersAnisotropically;

    /// <summary>Only with a software driver.</summary>
    private readonly GlSoftwarePresenter? _softwarePresenter;

    /// <summary>Only with a software driver.</summary>
    private readonly GlFenceKeeper? _fenceKeeper;

    /// <summary>The names of samples as the driver wants them: the same few come every frame.</summary>
    private readonly Dictionary<string, byte[]> _sampleNames = [];

    internal OpenGLDevice(Func<string, nint> getProcAddress, bool layered = false)
    {
        Gl = GL.GetApi(getProcAddress);
        Stream = new GlStream(Gl);
        _programs = new GlProgramLoader(this);
        _readbacks = new GlReadbacks(Gl);
        UniformAlignment = Gl.GetInteger(GetPName.UniformBufferOffsetAlignment);
        _storageAlignment = Gl.GetInteger(GetPName.ShaderStorageBufferOffsetAlignment);
        _mostOpenSamples = Gl.GetInteger(GetPName.MaxDebugGroupStackDepth) - 1;
        UniformBindings = new GlBindings(Gl, BufferTargetARB.UniformBuffer, Gl.GetInteger(GetPName.MaxUniformBufferBindings));
        StorageBindings = new GlBindings(Gl, BufferTargetARB.ShaderStorageBuffer, Gl.GetInteger(GetPName.MaxShaderStorageBufferBindings));
        Errors = new GlErrors(Gl);

        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        Gl.Enable(EnableCap.FramebufferSrgb); // only what is stored as sRGB is encoded
        Gl.Enable(EnableCap.TextureCubeMapSeamless);
        Gl.Enable(EnableCap.ProgramPointSize);
        Gl.FrontFace(FrontFaceDirection.CW);
        if (layered)
            Gl.ClipControl(ClipControlOrigin.LowerLeft, ClipControlDepth.ZeroToOne);

        // What vertices without colours have; the other inputs are 0, 0, 0, 1 by themselves.
        Gl.VertexAttrib4((uint)VertexAttribute.Color, 1f, 1f, 1f, 1f);
        _emptyVertexArray = GlMesh.CreateVertexArray(Gl);
        GraphicsCapabilities.Current = GlCapabilities.Read(Gl, layered);
        CreateDefaultTextures();
        bool isSoftware = GraphicsCapabilities.IsSoftwareDriver(GraphicsCapabilities.Current.DeviceName);
        _filtersAnisotropically = !isSoftware;
        _softwarePresenter = isSoftware ? new GlSoftwarePresenter(Gl) : null;
        _fenceKeeper = isSoftware ? new GlFenceKeeper(Gl) : null;
    }

    internal GL Gl { get; }

    internal GlGarbage Garbage { get; } = new();

    internal GlStream Stream { get; }

    internal GlErrors Errors { get; }

    internal GlBindings UniformBindings { get; }

    internal GlBindings StorageBindings { get; }

    internal int UniformAlignment { get; }

    /// <summary>Grows whenever some texture is another one, or reads differently, than before.</summary>
    internal uint ResourceVersion => Texture.Changes + _ownChanges;

    internal override void BeginFrame()
    {
        while (_openSamples > 0)
            EndSample(); // of a frame that failed
        Errors.Check();
        Stream.EndRound(); // of what was drawn and not presented
        DeleteGarbage();
        _readbacks.Deliver(wait: false);
    }

    internal override DeviceBuffer CreateBuffer(int byteSize) => new GlBuffer(this, byteSize);

    internal override void CopyBuffer(GraphicsBuffer source, GraphicsBuffer destination)
    {
        WaitForWrites();
        Gl.CopyNamedBufferSubData(((GlBuffer)source.Storage).Name, ((GlBuffer)destination.Storage).Name, 0, 0, (nuint)Math.Min(source.ByteSize, destination.ByteSize));
    }

    internal override void Read(AsyncReadback request, GraphicsBuffer buffer, int byteOffset, int byteSize)
    {
        WaitForWrites();
        _readbacks.Read(request, ((GlBuffer)buffer.Storage).Name, byteOffset, byteSize);
    }

    internal override void Read(AsyncReadback request, Texture texture, int mipLevel)
    {
        WaitForWrites();
        if (texture.Dimension == TextureDimension.Cube)
            WaitForCopies();
        var storage = (GlTexture)texture.Storage!;
        RefreshForReading(texture, storage);
        int width = Math.Max(1, texture.Width >> mipLevel);
        int height = Math.Max(1, texture.Height >> mipLevel);
        uint name = storage.Resolved != 0 ? storage.Resolved : storage.Color != 0 ? storage.Color : storage.Depth;
        int byteSize = texture.GraphicsFormat.ImageSize(width, height) * texture.ElementCount(mipLevel);
        _readbacks.Read(request, name, mipLevel, GlFormat.Of(texture.GraphicsFormat), byteSize, width, height);
    }

    internal override void FinishReadbacks() => _readbacks.Deliver(wait: true);

    internal override void Finish() => Gl.Finish();

    internal override void BeginSample(string name)
    {
        if (++_openSamples > _mostOpenSamples)
            return;
        if (!_sampleNames.TryGetValue(name, out byte[]? text))
            _sampleNames.Add(name, text = System.Text.Encoding.UTF8.GetBytes(name));
        fixed (byte* bytes = text)
            Gl.PushDebugGroup(DebugSource.DebugSourceApplication, 0, (uint)text.Length, bytes);
    }

    internal override void EndSample()
    {
        if (_openSamples > 0 && _openSamples-- <= _mostOpenSamples)
            Gl.PopDebugGroup();
    }

    internal override void Present(RenderTexture texture, int windowWidth, int windowHeight)
    {
        if (!EnsureStorage(texture))
            return;
        WaitForWrites(); // a kernel may have been the last to write the picture
        PrepareCopy();
        bool same = texture.Width == windowWidth && texture.Height == windowHeight;

        // A driver may notice that the window has another size only when the window is bound.
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Gl.Viewport(0, 0, (uint)windowWidth, (uint)windowHeight);
        Gl.Disable(EnableCap.FramebufferSrgb); // the picture is encoded already, and the window may encode too
        if (same && _softwarePresenter is { } presenter)
        {
            if (presenter.Resize(windowWidth, windowHeight))
                _boundTextures[0] = 0;
            presenter.Present(((GlTexture)texture.Storage!).Color);
        }
        else
        {
            Gl.BlitNamedFramebuffer(
                GetFramebuffer([new TargetSlot(texture)], default), 0, 0, 0, texture.Width, texture.Height, 0, 0, windowWidth, windowHeight,
                ClearBufferMask.ColorBufferBit, same ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
        }
        Gl.Enable(EnableCap.FramebufferSrgb);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _boundFramebuffer);
        _viewport = default;

        // Before the swap: right after it, some drivers signal a fence though the frame is not done.
        Stream.EndRound();
    }

    public override void Dispose()
    {
        _readbacks.Dispose();
        _softwarePresenter?.Dispose();
        _fenceKeeper?.Dispose();
        Stream.Dispose();
        DeleteGarbage();
        Gl.Dispose();
    }

    /// <summary>What shaders have written can be read from here on.</summary>
    internal void WaitForWrites()
    {
        if (_hasUnseenWrites)
            WaitForAll();
    }

    private void WaitForAll()
    {
        _hasUnseenWrites = false;
        Statistics.Barriers++;
        _fenceKeeper?.Keep();
        Gl.MemoryBarrier(MemoryBarrierMask.AllBarrierBits);
    }

    /// <summary>Names are given out again after deletion: everything that remembers one forgets it here.</summary>
    private void DeleteGarbage()
    {
        while (Garbage.TryTake(out GlObjectKind kind, out uint name))
        {
            switch (kind)
            {
                case GlObjectKind.Texture:
                    ForgetTexture(name);
                    Gl.DeleteTexture(name);
                    break;
                case GlObjectKind.Buffer:
                    UniformBindings.Forget(name);
                    StorageBindings.Forget(name);
                    Gl.DeleteBuffer(name);
                    break;
                case GlObjectKind.VertexArray:
                    _vertexArray = _vertexArray == name ? 0 : _vertexArray;
                    Gl.DeleteVertexArray(name);
                    break;
                case GlObjectKind.Program:
                    _program = _program == name ? 0 : _program;
                    Gl.DeleteProgram(name);
                    break;
            }
        }
    }
}
