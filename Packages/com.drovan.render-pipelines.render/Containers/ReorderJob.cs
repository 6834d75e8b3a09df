using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Gathers records in a given order: each call writes one entry of the output.</summary>
public struct ReorderJob<T> : IParallelJob where T : unmanaged
{
    public NativeArray<int> indices;
    public NativeArray<T> input;
    public NativeArray<T> output;

    public readonly void Execute(int index) => output[index] = input[indices[index]];
}
