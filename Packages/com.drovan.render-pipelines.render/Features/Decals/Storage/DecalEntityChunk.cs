/*
 * Links the entries of one material's decals back to their projectors, by handle, reference and
 * transform at a shared index. The base class changes the handle array, and the overrides here
 * make the same change to the projectors and transforms.
 */
using Engine;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Who the decals of a material are.</summary>
internal sealed class DecalEntityChunk(Material material) : DecalChunk
{
    internal Material material = material;
    internal NativeArray<DecalEntity> decalEntities;
    internal DecalProjector[] decalProjectors = [];
    internal TransformAccessArray transformAccessArray = new();

    internal override void RemoveAtSwapBack(int index)
    {
        base.RemoveAtSwapBack(index);
        transformAccessArray.RemoveAtSwapBack(index);
        // The base call has already lowered count, so it is now the index of the former last
        // decal.
        decalProjectors[index] = decalProjectors[count];
        decalProjectors[count] = null!;
    }

    internal override void SetCapacity(int newCapacity)
    {
        base.SetCapacity(newCapacity);
        ResizeNativeArray(ref transformAccessArray, decalProjectors, newCapacity);
        Array.Resize(ref decalProjectors, newCapacity);
    }

    /// <summary>A handle that outlived its storage would name another decal in the next one.</summary>
    public override void Dispose()
    {
        // Must run before the base call, which sets count to 0 and would leave nothing to reset.
        foreach (DecalProjector projector in decalProjectors.AsSpan(0, count))
            projector.decalEntity = default;
        base.Dispose();
        transformAccessArray.Dispose();
        decalProjectors = [];
    }

    protected override void ChangeArrays(in ArrayChange change) => change.Apply(ref decalEntities);
}
