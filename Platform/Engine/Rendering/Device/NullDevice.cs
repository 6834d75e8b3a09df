/*
 * Fulfils the device's contract in plain memory, leaving steps that only affect a picture empty.
 * Buffers are byte arrays that keep their data, so copies and readbacks of them return what was
 * written; textures get storage with a size but no pixels, so reading them gives zeros. Readbacks
 * wait in _readbacks until FinishReadbacks completes them, which BeginFrame calls. Draws and
 * dispatches are counted in Statistics and reported to the Recorder if there is one.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>Takes everything and draws nothing: for tests, servers, and to measure what the processor does.</summary>
internal sealed class NullDevice : GraphicsDevice
{
    /// <summary>
    /// Requests not yet completed, with their bytes already taken. Width and height are 0 for a
    /// buffer.
    /// </summary>
    private readonly List<(AsyncReadback Request, byte[] Data, int Width, int Height)> _readbacks = [];
    /// <summary>
    /// Scratch memory that each reservation hands out again from the start, so a span is good only
    /// until the next one.
    /// </summary>
    private byte[] _instances = new byte[64 * 1024];
    private InstanceMotion[] _motions = [];

    /// <summary>Learns of each variant that a real device would have to compile.</summary>
    internal VariantRecorder? Recorder { get; set; }

    internal override void BeginFrame() => FinishReadbacks();

    internal override DeviceBuffer CreateBuffer(int byteSize) => new MemoryBuffer(byteSize);

    internal override bool EnsureStorage(Texture texture)
    {
        // Fails for no storage, for disposed storage and for storage made by another kind of
        // device; each is replaced.
        if (texture.Storage is not MemoryTexture { IsDisposed: false })
        {
            texture.Storage?.Dispose();
            // The size only feeds the count in TextureMemory and allocates nothing: the largest
            // level times the depth, without smaller levels.
            texture.Storage = new MemoryTexture(texture.GraphicsFormat.ImageSize(texture.Width, texture.Height) * (long)texture.Depth, texture is RenderTexture);
        }
        // Acts as if the pixels had been sent. Making the versions equal keeps OnUploaded from
        // being called again until the content changes.
        if (texture.Storage.ContentVersion != texture.ContentVersion)
        {
            texture.Storage.ContentVersion = texture.ContentVersion;
            texture.OnUploaded();
        }
        return true;
    }

    internal override void EnsureStorage(Mesh mesh)
    {
    }

    internal override void Prepare(ShaderVariant variant)
    {
    }

    internal override void Prepare(ComputeKernel kernel, ulong keywords)
    {
    }

    internal override void SetTargets(ReadOnlySpan<TargetSlot> colors, in TargetSlot depth)
    {
        Statistics.TargetChanges++;
        // Each colour slot must have a texture, which CommandRunner.SetTargets sees to; only the
        // depth slot may be empty.
        foreach (TargetSlot color in colors)
            EnsureStorage(color.Texture!);
        if (depth.Texture is not null)
            EnsureStorage(depth.Texture);
    }

    internal override void Clear(ClearFlags flags, Vector4 color, float depth, int stencil)
    {
    }

    internal override void DiscardTargets(bool color, bool depth)
    {
    }

    internal override void LetTargetsBeRead()
    {
    }

    internal override void SetViewport(Rect pixels)
    {
    }

    internal override void SetScissor(bool enabled, Rect pixels)
    {
    }

    internal override Span<byte> ReserveInstances(int count, int stride, out int byteOffset)
    {
        // 0 is a multiple of any stride, as the contract asks.
        byteOffset = 0;
        // Grows to twice the need, so that slowly rising counts do not allocate each time: 1000
        // instances of 128 bytes need 128000 and get 256000. Old content is not carried over.
        if (count * stride > _instances.Length)
            _instances = new byte[count * stride * 2];
        return _instances.AsSpan(0, count * stride);
    }

    internal override Span<InstanceMotion> ReserveMotions(int count)
    {
        // Starts out empty: a first call for 10 motions makes room for 20.
        if (count > _motions.Length)
            _motions = new InstanceMotion[count * 2];
        return _motions.AsSpan(0, count);
    }

    internal override void Draw(in DrawCall call, in DrawState state)
    {
        Recorder?.Note(call.Variant);
        Statistics.Draws++;
        // Adds the call's own number; counts that lie in an arguments buffer are not read.
        Statistics.Instances += call.InstanceCount;
    }

    internal override void Dispatch(ComputeKernel kernel, int groupsX, int groupsY, int groupsZ) => Count(kernel);

    internal override void Dispatch(ComputeKernel kernel, GraphicsBuffer arguments, int byteOffset) => Count(kernel);

    internal override void CopyBuffer(GraphicsBuffer source, GraphicsBuffer destination)
    {
        // Copies the whole source to the start of the destination, which must be at least as long
        // or the write throws.
        byte[] bytes = new byte[source.ByteSize];
        source.Storage.Read(0, bytes);
        destination.Storage.Write(0, bytes);
    }

    /// <summary>
    /// Zeros in place of whatever the caller's memory held before.
    /// </summary>
    internal override void ReadTexels(Texture texture, int element, int mip, RectInt region, Span<byte> texels) => texels.Clear();

    internal override void GenerateMips(Texture texture)
    {
    }

    internal override void Discard(RenderTexture texture, bool color, bool depth)
    {
    }

    internal override void Resolve(RenderTexture source, RenderTexture? target)
    {
    }

    internal override void Read(AsyncReadback request, GraphicsBuffer buffer, int byteOffset, int byteSize)
    {
        // The bytes are taken now, so that writes after the request do not show in its result.
        byte[] bytes = new byte[byteSize];
        buffer.Storage.Read(byteOffset, bytes);
        _readbacks.Add((request, bytes, 0, 0));
    }

    internal override void Read(AsyncReadback request, Texture texture, int mipLevel)
    {
        // Each level halves the size but never goes below 1: 256 x 64 at level 7 gives 2 x 1.
        int width = Math.Max(1, texture.Width >> mipLevel);
        int height = Math.Max(1, texture.Height >> mipLevel);
        _readbacks.Add((request, new byte[texture.GraphicsFormat.ImageSize(width, height)], width, height));
    }

    internal override void FinishReadbacks()
    {
        if (_readbacks.Count == 0)
            return;
        var done = _readbacks.ToArray(); // a callback may ask for more
        // Emptied before the callbacks run: requests they add stay for the next call, where
        // clearing afterwards would lose them.
        _readbacks.Clear();
        foreach (var (request, data, width, height) in done)
            request.Complete(data, width, height);
    }

    internal override void Finish()
    {
    }

    internal override void BeginSample(string name)
    {
    }

    internal override void EndSample()
    {
    }

    internal override void Present(RenderTexture texture, int windowWidth, int windowHeight)
    {
    }

    public override void Dispose()
    {
    }

    private protected override void CopyTexels(Texture source, int sourceElement, int sourceMip, RectInt region, Texture destination, int element, int mip, Vector2Int place)
    {
    }

    /// <summary>
    /// Both forms of Dispatch count as one, whatever their group numbers.
    /// </summary>
    private void Count(ComputeKernel kernel)
    {
        Recorder?.Note(kernel);
        Statistics.Dispatches++;
    }

    private sealed class MemoryTexture(long byteSize, bool isTarget) : DeviceTexture(byteSize, isTarget);

    private sealed class MemoryBuffer(int byteSize) : DeviceBuffer
    {
        private readonly byte[] _bytes = new byte[byteSize];

        /// <summary>
        /// Any null device will do, since the bytes are tied to no particular one.
        /// </summary>
        internal override bool BelongsTo(GraphicsDevice device) => device is NullDevice;

        /// <summary>
        /// Data that would run past the end of the array throws; nothing is cut off.
        /// </summary>
        internal override void Write(int byteOffset, ReadOnlySpan<byte> data) => data.CopyTo(_bytes.AsSpan(byteOffset));

        internal override void Read(int byteOffset, Span<byte> data) => _bytes.AsSpan(byteOffset, data.Length).CopyTo(data);

        /// <summary>
        /// There is no native name to hand back; the collector takes the array.
        /// </summary>
        protected override void Release()
        {
        }
    }
}
