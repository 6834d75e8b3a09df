using System.Numerics;

namespace Engine.Rendering;

/// <summary>
/// What draws. Recorded commands are taken apart here, the same for every device; a device does the single steps. All
/// calls come on the thread that made it.
/// </summary>
internal abstract class GraphicsDevice : IDisposable
{
    private static GraphicsDevice? _current;
    private readonly CommandRunner _runner;

    protected GraphicsDevice() => _runner = new CommandRunner(this);

    /// <summary>A null device until another is made current.</summary>
    internal static GraphicsDevice Current
    {
        get => _current ??= new NullDevice();
        set => _current = value;
    }

    internal DeviceStatistics Statistics;

    /// <summary>Does the commands in order.</summary>
    internal void Execute(CommandStream commands, bool invertCulling = false) => _runner.Run(commands, invertCulling);

    /// <summary>Frees what was given up, and delivers data that has come back.</summary>
    internal abstract void BeginFrame();

    internal abstract DeviceBuffer CreateBuffer(int byteSize);

    /// <summary>Makes the texture's storage unless it has some, and brings pixels and settings up to date. False when the device cannot.</summary>
    internal abstract bool EnsureStorage(Texture texture);

    internal abstract void EnsureStorage(Mesh mesh);

    /// <summary>Compiles the variant's program if it has none.</summary>
    internal abstract void Prepare(ShaderVariant variant);

    internal abstract void Prepare(ComputeKernel kernel, ulong keywords);

    /// <summary>Binds targets; the viewport becomes the whole of them.</summary>
    internal abstract void SetTargets(ReadOnlySpan<TargetSlot> colors, in TargetSlot depth);

    internal abstract void Clear(ClearFlags flags, Vector4 color, float depth, int stencil);

    /// <summary>The content of the bound targets is not needed.</summary>
    internal abstract void DiscardTargets(bool color, bool depth);

    /// <summary>Draws that follow may read what the bound targets hold now.</summary>
    internal abstract void LetTargetsBeRead();

    internal abstract void SetViewport(Rect pixels);

    internal abstract void SetScissor(bool enabled, Rect pixels);

    /// <summary>Memory for the instances of the next draws, to be written and never read. Its offset is a multiple of the stride.</summary>
    internal abstract Span<byte> ReserveInstances(int count, int stride, out int byteOffset);

    /// <summary>Memory for what the instances of the next draws did in the last frame.</summary>
    internal abstract Span<InstanceMotion> ReserveMotions(int count);

    internal abstract void Draw(in DrawCall call, in DrawState state);

    internal abstract void Dispatch(ComputeKernel kernel, int groupsX, int groupsY, int groupsZ);

    internal abstract void Dispatch(ComputeKernel kernel, GraphicsBuffer arguments, int byteOffset);

    internal abstract void CopyBuffer(GraphicsBuffer source, GraphicsBuffer destination);

    /// <summary>
    /// An element of -1 stands for all levels and layers, a region without a size for the whole level. What the destination
    /// keeps in memory follows.
    /// </summary>
    internal void CopyTexture(Texture source, int sourceElement, int sourceMip, RectInt region, Texture destination, int element, int mip, Vector2Int place)
    {
        CopyTexels(source, sourceElement, sourceMip, region, destination, element, mip, place);
        (destination as PixelTexture)?.FollowCopy(source, sourceElement, sourceMip, region, element, mip, place);
    }

    /// <summary>Waits for the device and fetches a part of a layer, face or slice, in the texture's format and without padding.</summary>
    internal abstract void ReadTexels(Texture texture, int element, int mip, RectInt region, Span<byte> texels);

    internal abstract void GenerateMips(Texture texture);

    internal abstract void Discard(RenderTexture texture, bool color, bool depth);

    internal abstract void Resolve(RenderTexture source, RenderTexture? target);

    internal abstract void Read(AsyncReadback request, GraphicsBuffer buffer, int byteOffset, int byteSize);

    internal abstract void Read(AsyncReadback request, Texture texture, int mipLevel);

    internal abstract void FinishReadbacks();

    /// <summary>Waits until all work that was given is done.</summary>
    internal abstract void Finish();

    internal abstract void BeginSample(string name);

    internal abstract void EndSample();

    /// <summary>Stretches the texture over the window that the device was made for.</summary>
    internal abstract void Present(RenderTexture texture, int windowWidth, int windowHeight);

    public abstract void Dispose();

    private protected abstract void CopyTexels(Texture source, int sourceElement, int sourceMip, RectInt region, Texture destination, int element, int mip, Vector2Int place);
}
