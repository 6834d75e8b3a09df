using System.Numerics;
using System.Runtime.InteropServices;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>One node of a figure's route.</summary>
public struct TraceNodeData
{
    /// <summary>The place in the world; in w the heading in radians.</summary>
    public Vector4 traceNodePosition;

    /// <summary>In y the seconds of the loop at which the figure is here, in w the animation that it plays from here on.</summary>
    public Vector4 TraceNodeParm;
}

/// <summary>The light at a place, as packed harmonics. A record of zeros stands for the scene's ambient light.</summary>
public struct LightProbesData
{
    public Vector4 SHAr;
    public Vector4 SHAg;
    public Vector4 SHAb;
    public Vector4 SHBr;
    public Vector4 SHBg;
    public Vector4 SHBb;
    public Vector4 SHC;

    public static LightProbesData From(in SphericalHarmonicsL2 light)
    {
        Span<Vector4> packed = stackalloc Vector4[SphericalHarmonicMath.PackedLength];
        SphericalHarmonicMath.PackCoefficients(packed, light);
        return MemoryMarshal.Cast<Vector4, LightProbesData>(packed)[0];
    }
}

/// <summary>The parameters of a figure (<see cref="NpcData"/>) as shaders get them.</summary>
public struct NPCParmData
{
    public Vector4 npcParm0;
    public Vector4 npcParm1;
}

/// <summary>The colours of the four pieces of a figure's clothes, in sRGB.</summary>
public struct ClothColorGroup
{
    public Color clothColor0;
    public Color clothColor1;
    public Color clothColor2;
    public Color clothColor3;
}

/// <summary>The matrix of a bone: a coordinate is the product of one vector with (x, y, z, 1).</summary>
public struct Vector4_3
{
    public Vector4 v0;
    public Vector4 v1;
    public Vector4 v2;
}

/// <summary>One figure of a crowd.</summary>
[Serializable]
public sealed class NpcData
{
    /// <summary>Exactly ten. A shorter route leaves the last ones zero.</summary>
    public TraceNodeData[]? traceNodeDatas;

    /// <summary>One for each node.</summary>
    public LightProbesData[]? lightProbesData;

    /// <summary>
    /// In seconds: how long the loop lasts, for how much of it the figure is there, and how far it is ahead of the game's time.
    /// Then the share of its animation by which it is ahead.
    /// </summary>
    public Vector4 npcParm0;

    /// <summary>The number of its colour group; not 0 when it comes and goes at once.</summary>
    public Vector4 npcParm1;
}

/// <summary>The nodes and lights of many figures, ten of each for a figure.</summary>
public sealed class NpcDataNativeData
{
    public readonly List<TraceNodeData> traceNodeDatas = [];
    public readonly List<LightProbesData> lightProbesData = [];

    /// <summary>Fills the list with the figures' parameters too. A faulty figure cannot shift the records of the next ones.</summary>
    internal static NpcDataNativeData Of(List<NpcData> figures, List<NPCParmData> parameters)
    {
        var all = new NpcDataNativeData();
        parameters.Clear();
        foreach (NpcData? figure in figures)
        {
            GpuDrivenBuffers.AppendExactly(all.traceNodeDatas, figure?.traceNodeDatas, GpuDrivenNpc.traceNodeDataCount);
            GpuDrivenBuffers.AppendExactly(all.lightProbesData, figure?.lightProbesData, GpuDrivenNpc.traceNodeDataCount);
            parameters.Add(figure is null ? default : new NPCParmData { npcParm0 = figure.npcParm0, npcParm1 = figure.npcParm1 });
        }
        return all;
    }
}

/// <summary>What all figures of a crowd share.</summary>
[Serializable]
public sealed class NPCRenderData
{
    /// <summary>Its first part is drawn.</summary>
    public Mesh? mesh;
    public Material? material;

    /// <summary>Radians a second. A figure turns faster where it would not be done at the next node.</summary>
    public float TurnSpeed;

    /// <summary>For each animation its first texel in the animation texture, its seconds, and the number of its state.</summary>
    public List<Vector4>? animationUVs = [];
    public List<Vector4_3>? gpuSkinBoneMat = [];
    public int gpuDrivenBoneCount;
    public int gpuDrivenAnimationTextureSize;
    public List<ClothColorGroup>? clothColors = [];

    public GraphicsBuffer? traceNodeDatasBuffer;
    public GraphicsBuffer? lightProbesDataBuffer;
    public GraphicsBuffer? npcParmDatasBuffer;
    public GraphicsBuffer? animationUVsBuffer;
    public GraphicsBuffer? gpuSkinBoneMatBuffer;
    public GraphicsBuffer? clothColorsBuffer;
    public GraphicsBuffer? cullingResultBuffer;

    /// <summary>Other devices read the bones from the animation texture.</summary>
    public bool HasGPUSkinBoneMat() =>
        gpuSkinBoneMat is { Count: > 0 } && GraphicsCapabilities.Current.Api is GraphicsApi.Direct3D11 or GraphicsApi.Direct3D12;
}
