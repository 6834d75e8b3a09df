namespace Engine.Rendering;

/// <summary>The storage of a texture.</summary>
internal abstract class DeviceTexture : DeviceResource
{
    private readonly long _byteSize;
    private readonly bool _isTarget;

    protected DeviceTexture(long byteSize, bool isTarget)
    {
        _byteSize = byteSize;
        _isTarget = isTarget;
        TextureMemory.Add(byteSize, isTarget);
    }

    internal long ByteSize => _byteSize;

    /// <summary>The device cannot make what its texture asks for: there is nothing to draw into or to read.</summary>
    internal bool IsRefused { get; init; }

    /// <summary>What the storage holds of its texture's pixels and settings.</summary>
    internal uint ContentVersion { get; set; }

    internal uint SamplerVersion { get; set; }

    protected override void Release() => TextureMemory.Add(-_byteSize, _isTarget);
}

/// <summary>Bytes of all textures' storages.</summary>
internal static class TextureMemory
{
    /// <summary>So much may lie in targets that have been dropped, as scripts do by freeing a handle.</summary>
    private const long MostDroppedTargets = 128 << 20;

    private static long _total;
    private static long _targets;
    private static long _nextCollection = MostDroppedTargets;

    internal static long Total => Interlocked.Read(ref _total);

    /// <param name="isTarget">
    /// Nothing of a target lies in managed memory, so that the collector would never hurry for its sake: it is asked to each
    /// time the targets have grown by some amount.
    /// </param>
    internal static void Add(long bytes, bool isTarget)
    {
        Interlocked.Add(ref _total, bytes);
        if (!isTarget)
            return;
        long targets = Interlocked.Add(ref _targets, bytes), limit = targets + MostDroppedTargets;
        bool isDue = targets >= Interlocked.Read(ref _nextCollection);
        if (isDue || limit < Interlocked.Read(ref _nextCollection))
            Interlocked.Exchange(ref _nextCollection, limit);
        if (isDue && bytes > 0)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }
}
