using Engine;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Arrays that hold one entry for each decal of a material, and grow and shrink together. Main thread.</summary>
internal abstract class DecalChunk : IDisposable
{
    internal int count { get; private set; }

    internal int capacity { get; private set; }

    /// <summary>The last job that was given the arrays.</summary>
    internal JobHandle currentJobHandle { get; set; }

    internal void Push() => count++;

    /// <summary>The last decal takes the place.</summary>
    internal virtual void RemoveAtSwapBack(int index) => ChangeArrays(new ArrayChange(capacity, From: --count, To: index));

    internal virtual void SetCapacity(int newCapacity)
    {
        ChangeArrays(new ArrayChange(newCapacity));
        capacity = newCapacity;
    }

    public virtual void Dispose()
    {
        currentJobHandle.Complete();
        ChangeArrays(new ArrayChange(Length: 0));
        count = capacity = 0;
    }

    /// <summary>Replaces the list with one that has room for so many, and holds the same projectors' transforms.</summary>
    protected static void ResizeNativeArray(ref TransformAccessArray transforms, DecalProjector[] projectors, int capacity)
    {
        var resized = new TransformAccessArray(capacity);
        for (int i = 0; i < transforms.Length; i++)
            resized.Add(projectors[i].Alive()?.Transform);
        transforms.Dispose();
        transforms = resized;
    }

    /// <summary>Applies the change to each of the chunk's arrays.</summary>
    protected abstract void ChangeArrays(in ArrayChange change);

    /// <summary>Gives an array another length or, when it has that already, copies one entry over another.</summary>
    protected readonly record struct ArrayChange(int Length, int From = 0, int To = 0)
    {
        internal void Apply<T>(ref NativeArray<T> array) where T : unmanaged
        {
            if (array.Length == Length)
            {
                if (From != To)
                    array[To] = array[From];
                return;
            }
            var resized = new NativeArray<T>(Length, Allocator.Persistent);
            array.AsSpan()[..Math.Min(array.Length, Length)].CopyTo(resized.AsSpan());
            array.Dispose();
            array = resized;
        }
    }
}
