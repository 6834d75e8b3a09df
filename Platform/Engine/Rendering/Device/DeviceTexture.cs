namespace Engine.Rendering;

/// <summary>The storage of a texture.</summary>
internal abstract class DeviceTexture : DeviceResource
{
    private readonly long _byteSize;

    protected DeviceTexture(long byteSize)
    {
        _byteSize = byteSize;
        TextureMemory.Add(byteSize);
    }

    internal long ByteSize => _byteSize;

    /// <summary>The device cannot make what its texture asks for: there is nothing to draw into or to read.</summary>
    internal bool IsRefused { get; init; }

    /// <summary>What the storage holds of its texture's pixels and settings.</summary>
    internal uint ContentVersion { get; set; }

    internal uint SamplerVersion { get; set; }

    protected override void Release() => TextureMemory.Add(-_byteSize);
}

/// <summary>Bytes of all textures' storages.</summary>
internal static class TextureMemory
{
    private static long _total;

    internal static long Total => Interlocked.Read(ref _total);

    internal static void Add(long bytes) => Interlocked.Add(ref _total, bytes);
}
