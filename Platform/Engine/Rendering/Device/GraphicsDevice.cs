namespace Engine.Rendering;

/// <summary>What draws. All calls come on the thread that the device was made on.</summary>
internal abstract class GraphicsDevice : IDisposable
{
    internal static GraphicsDevice Current { get; set; } = new NullDevice();

    internal abstract DeviceBuffer CreateBuffer(int byteSize);

    /// <summary>Makes the texture's storage unless it has some. False when the device cannot.</summary>
    internal abstract bool EnsureStorage(Texture texture);

    /// <summary>Makes the mesh's storage and brings it up to date.</summary>
    internal abstract void EnsureStorage(Mesh mesh);

    internal abstract void GenerateMips(Texture texture);

    internal abstract void Discard(RenderTexture texture, bool color, bool depth);

    internal abstract void Resolve(RenderTexture source, RenderTexture? target);

    internal abstract void Execute(CommandStream commands, bool invertCulling);

    public abstract void Dispose();
}
