namespace Engine.Rendering;

/// <summary>Takes everything and draws nothing: for tests, servers, and to measure what the processor does.</summary>
internal sealed class NullDevice : GraphicsDevice
{
    internal override DeviceBuffer CreateBuffer(int byteSize) => new MemoryBuffer(byteSize);

    internal override bool EnsureStorage(Texture texture)
    {
        if (texture.Storage is null or { IsDisposed: true })
            texture.Storage = new MemoryTexture(texture.GraphicsFormat.ImageSize(texture.Width, texture.Height) * (long)texture.Depth);
        return true;
    }

    internal override void EnsureStorage(Mesh mesh)
    {
    }

    internal override void GenerateMips(Texture texture)
    {
    }

    internal override void Discard(RenderTexture texture, bool color, bool depth)
    {
    }

    internal override void Resolve(RenderTexture source, RenderTexture? target)
    {
    }

    internal override void Execute(CommandStream commands, bool invertCulling)
    {
    }

    public override void Dispose()
    {
    }

    private sealed class MemoryTexture(long byteSize) : DeviceTexture(byteSize);

    private sealed class MemoryBuffer(int byteSize) : DeviceBuffer
    {
        private readonly byte[] _bytes = new byte[byteSize];

        internal override bool BelongsTo(GraphicsDevice device) => device is NullDevice;

        internal override void Write(int byteOffset, ReadOnlySpan<byte> data) => data.CopyTo(_bytes.AsSpan(byteOffset));

        internal override void Read(int byteOffset, Span<byte> data) => _bytes.AsSpan(byteOffset, data.Length).CopyTo(data);

        protected override void Release()
        {
        }
    }
}
