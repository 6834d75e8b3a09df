using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>
/// Sorts as many lamps as a tile can hold by their mean depths, in one work group: into scratch buffers as a list that rises
/// and then falls, and from there back, merged.
/// </summary>
public sealed class BitonicSortComputePass() : ClusterComputePass("Bitonic Sort Pass")
{
    private const string GenerateSample = "Generate Bitonic Array";
    private const string SortSample = "Bitonic Sorting";

    /// <summary>The four lists that are sorted together: as kernels read them, as they write them, and their scratch buffers.</summary>
    private static readonly (string Source, string Destination, string Scratch)[] Names =
    [
        ("meanZs", "RWMeanZs", "tempMeanZsBuffer"),
        ("lights", "RWLights", "tempLightBuffer"),
        ("minMaxZs", "RWMinMaxZs", "tempMinMaxZsBuffer"),
        ("lightIndexBuffer", "RWLightIndexBuffer", "tempLightIndexBuffer"),
    ];

    private readonly ComputeBufferResource?[] _lists = new ComputeBufferResource?[Names.Length];
    private readonly ComputeBufferResource?[] _scratch = new ComputeBufferResource?[Names.Length];
    private ComputeShader sortShader = null!;
    private int BitonicGenerateKernel;
    private int BitonicSortKernel;
    private int CopyBufferKernel;

    /// <summary>So many places are sorted; those beyond the lamps hold what comes last.</summary>
    private int bitomizedCount;

    private protected override ComputeShader Shader => sortShader;

    /// <summary>The smallest power of two that is not below a number.</summary>
    public static int Bitomize(int value) => (int)BitOperations.RoundUpToPowerOf2((uint)value);

    private protected override void TakeShader(ComputeShader shader)
    {
        sortShader = shader;
        BitonicGenerateKernel = FindKernel("BitonicGenerate");
        BitonicSortKernel = FindKernel("BitonicSort");
        CopyBufferKernel = FindKernel("CopyBuffer");
    }

    private protected override void Declare(LightClusterData record)
    {
        if (LightCount < 2)
            return;
        bitomizedCount = Bitomize(Math.Min(LightCount, DrovanRenderPipeline.s_lightsPerTile));
        (_lists[0], _lists[1], _lists[2], _lists[3]) = (record.meanZs, record.lightBuffer, record.minMaxZs, record.lightIndexBuffer);
        for (int i = 0; i < Names.Length; i++)
        {
            m_Builder.ProduceResource(m_Builder.ConsumeResource(_lists[i]));
            _scratch[i] = CreateBuffer(m_Builder, Names[i].Scratch, bitomizedCount, _lists[i]!.descriptor.stride);
        }
    }

    private protected override void Compute(CommandBufferEx cmd, LightClusterData record)
    {
        cmd.BeginSample(GenerateSample);
        if (bitomizedCount == 2)
        {
            BindLists(cmd, CopyBufferKernel, _lists, _scratch);
            cmd.DispatchCompute(sortShader, CopyBufferKernel, 1, 1, 1);
        }
        else
        {
            cmd.SetComputeIntParam(sortShader, "_LightCount", LightCount);
            BindLists(cmd, BitonicGenerateKernel, _lists, _scratch);
            for (int level = 2; level < bitomizedCount; level *= 2)
            {
                cmd.SetComputeIntParam(sortShader, "_FirstLevel", 2);
                cmd.SetComputeIntParam(sortShader, "_level", level);
                cmd.DispatchCompute(sortShader, BitonicGenerateKernel, 1, 1, 1);
            }
        }
        cmd.EndSample(GenerateSample);

        cmd.BeginSample(SortSample);
        BindLists(cmd, BitonicSortKernel, _scratch, _lists);
        cmd.SetComputeIntParam(sortShader, "_level", bitomizedCount);
        cmd.DispatchCompute(sortShader, BitonicSortKernel, 1, 1, 1);
        cmd.SetGlobalBuffer(ClusterShaderNames.LightIndices, record.lightIndexBuffer!.computeBuffer!);
        cmd.EndSample(SortSample);
    }

    private void BindLists(CommandBufferEx cmd, int kernel, ComputeBufferResource?[] sources, ComputeBufferResource?[] destinations)
    {
        for (int i = 0; i < Names.Length; i++)
        {
            Bind(cmd, kernel, Names[i].Source, sources[i]);
            Bind(cmd, kernel, Names[i].Destination, destinations[i]);
        }
    }
}
