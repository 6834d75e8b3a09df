using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>The buffers of crowds and props, and the records of their indirect draws.</summary>
internal static class GpuDrivenBuffers
{
    /// <summary>Indices, instances, first index, base vertex, first instance.</summary>
    internal const int ArgumentWords = 5;
    internal const int ArgumentSize = ArgumentWords * sizeof(uint);

    /// <summary>A buffer cannot be empty: without records it gets one of zeros.</summary>
    internal static GraphicsBuffer Upload<T>(List<T>? records, int stride) where T : unmanaged
    {
        Debug.Assert(stride == Unsafe.SizeOf<T>(), "The record differs from what the shaders read.");
        GraphicsBuffer buffer = Reserve(records?.Count ?? 0, stride);
        buffer.SetData<T>(CollectionsMarshal.AsSpan(records));
        return buffer;
    }

    internal static GraphicsBuffer Reserve(int count, int stride) => new(Math.Max(1, count), stride, GraphicsBufferType.Structured);

    internal static GraphicsBuffer UploadArguments(ReadOnlySpan<uint> words)
    {
        var buffer = new GraphicsBuffer(words.Length / ArgumentWords, ArgumentSize, GraphicsBufferType.IndirectArguments);
        buffer.SetData(words);
        return buffer;
    }

    internal static void Release(ref GraphicsBuffer? buffer)
    {
        buffer?.Release();
        buffer = null;
    }

    internal static bool CanDraw([NotNullWhen(true)] Mesh? mesh, [NotNullWhen(true)] Material? material) =>
        mesh != null && mesh.SubMeshCount > GpuDrivenNpc.subMeshIndex && material != null;

    /// <summary>The record of what cannot be drawn is all zeros.</summary>
    internal static void WriteArguments(Span<uint> record, Mesh? mesh, Material? material, int instances)
    {
        record.Clear();
        if (!CanDraw(mesh, material))
            return;
        SubMeshDescriptor part = mesh.GetSubMesh(GpuDrivenNpc.subMeshIndex);
        (record[0], record[1], record[2], record[3]) = ((uint)part.IndexCount, (uint)instances, (uint)part.IndexStart, (uint)part.BaseVertex);
    }

    internal static void AppendArguments(List<uint> args, Mesh? mesh, Material? material, int instances)
    {
        Span<uint> record = stackalloc uint[ArgumentWords];
        WriteArguments(record, mesh, material, instances);
        args.AddRange(record);
    }

    /// <summary>Cuts what is too much, and fills up with zeros.</summary>
    internal static void AppendExactly<T>(List<T> all, ReadOnlySpan<T> records, int count) where T : unmanaged
    {
        for (int i = 0; i < count; i++)
            all.Add(i < records.Length ? records[i] : default);
    }
}
