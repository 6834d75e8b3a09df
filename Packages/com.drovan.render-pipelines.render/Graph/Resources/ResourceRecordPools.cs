/*
 * Hands out resource records from one static pool per kind, so that records are reused instead of
 * allocated for each use. A record starts in one of two ways: described, with a descriptor, name
 * and id from which memory can be taken later, or holding an existing texture or buffer. Dummy
 * records get neither. The two texture kinds share their set-up through generic extension methods.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The idle records of one kind each.</summary>
internal static class FrameGraphTextureResourcePool
{
    private static readonly RecordPool<TextureResource> Pool = new();

    internal static TextureResource Get(in TextureDesc descriptor, string name) => Pool.Get().Describe(descriptor, name);

    internal static TextureResource Get(Texture texture) => Pool.Get().Hold(texture);

    internal static void Release(TextureResource record) => Pool.Release(record);
}

internal static class FrameGraphSwapChainResourcePool
{
    private static readonly RecordPool<SwapChainResource> Pool = new();

    internal static SwapChainResource Get(in TextureDesc descriptor, string name) => Pool.Get().Describe(descriptor, name);

    internal static SwapChainResource Get(Texture texture) => Pool.Get().Hold(texture);

    internal static void Release(SwapChainResource record) => Pool.Release(record);
}

internal static class FrameGraphComputeBufferResourcePool
{
    private static readonly RecordPool<ComputeBufferResource> Pool = new();

    internal static ComputeBufferResource Get(in ComputeBufferDesc descriptor, string name)
    {
        ComputeBufferResource record = Pool.Get();
        record.descriptor = descriptor;
        record.name = name;
        // Buffers take their id from PropertyToID, while texture records use PropertyToDynamicID.
        record.id = new PropertyID(PropertyID.PropertyToID(name));
        return record;
    }

    internal static ComputeBufferResource Get(GraphicsBuffer computeBuffer)
    {
        ComputeBufferResource record = Pool.Get();
        // Set directly, so HoldsMemory stays false and the buffer is never returned to the buffer
        // pool. Descriptor, name and resource type are left untouched; marking the record as
        // imported is up to the caller.
        record.computeBuffer = computeBuffer;
        return record;
    }

    internal static void Release(ComputeBufferResource record) => Pool.Release(record);
}

internal static class DummyResourcePool
{
    private static readonly RecordPool<DummyResource> Pool = new();

    internal static DummyResource Get() => Pool.Get();

    internal static void Release(DummyResource record) => Pool.Release(record);
}

/// <summary>What a fresh texture record gets, of either kind.</summary>
file static class TextureRecords
{
    /// <summary>
    /// Returns the record as its own type, so a swap chain record needs no cast after the call.
    /// </summary>
    internal static T Describe<T>(this T record, in TextureDesc descriptor, string name) where T : TextureResource
    {
        record.descriptor = descriptor;
        record.name = name;
        record.id = new PropertyID(DynamicProperty.PropertyToDynamicID(name));
        return record;
    }

    internal static T Hold<T>(this T record, Texture texture) where T : TextureResource
    {
        record.texture = texture;
        return record;
    }
}
