using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using static Drovan.RenderPipeline.NPC.GpuDrivenBuffers;

namespace Drovan.RenderPipeline.NPC;

/// <summary>
/// A crowd of figures without scene objects. Shaders work out from the game's time where each one stands on its route; once the
/// buffers are built the processor does nothing for a single figure. Below a parent the crowd only lends its data to that
/// parent's <see cref="GPUDrivenNPCUnitCull"/>.
/// </summary>
public sealed partial class GpuDrivenNpc : SceneComponent
{
    public const int cullingKernelIndex = 0;
    public const int clearKernelIndex = 1;
    public const int cullingTheardCount = 64;
    public const int subMeshIndex = 0;
    public const int traceNodeDataCount = 10;

    public const int TraceNodeDataSize = 32;
    public const int LightProbesDataSize = 112;
    public const int npcParmDatasBufferSize = 32;
    public const int animationUVsSize = 16;
    public const int gpuSkinBoneMatBufferSize = 48;
    public const int clothColorSize = 64;
    public const int cullingResultBufferSize = 8;

    /// <summary>A batch has taken the crowd over, also while the batch is disabled. A copy of the crowd starts on its own.</summary>
    [NonSerialized] public bool beManaged;

    public ComputeShader? computeShader;
    public List<NpcData>? npcDatas = [];
    public NPCRenderData npcRenderData = new();

    /// <summary>Off: every figure is drawn. Set it before the crowd is built.</summary>
    public bool useComputerCulling = true;

    /// <summary>Shadows and masks show what the latest culling has found, without one of their own.</summary>
    public bool unitCullAndDraw = true;

    /// <summary>Depth is drawn first, and colour only where the depth is equal.</summary>
    public bool useEarlyZ;

    /// <summary>That depth is drawn through <see cref="Utils.DrawExpand_Opaque_PerDepth"/>.</summary>
    public bool earlyZ_Before;

    /// <summary>Shadows are culled at the same distance as the figures.</summary>
    public bool computeCullingOnce;

    private readonly List<NPCParmData> npcParmDatas = [];
    private readonly uint[] args = new uint[ArgumentWords];
    private NpcDataNativeData? npcDataNativeData;
    private CrowdShaderValues _values = null!;

    /// <summary>Some build has passed the check. The last one has if there are buffers.</summary>
    public bool onChecked { get; private set; }

    internal GraphicsBuffer? bufferWithArgs { get; private set; }

    /// <summary>The one that has taken the crowd over.</summary>
    internal GPUDrivenNPCUnitCull? Batch { get; private set; }

    /// <summary>Has the parent, if there is one, take over all crowds below it.</summary>
    public void AddUnitCull()
    {
        Transform? parent = Transform.Parent;
        if (parent != null && parent.GetComponent<GPUDrivenNPCUnitCull>() == null)
            parent.GameObject.AddComponent<GPUDrivenNPCUnitCull>()!.computeShader = computeShader;
    }

    /// <summary>Makes the buffers anew from the crowd's data.</summary>
    public void Build()
    {
        if (beManaged || !IsActiveAndEnabled)
            return;
        Clear();
        SetEntries(attached: true);
        if (!CheckNodeData(noLog: true))
            return;
        onChecked = true;

        NPCRenderData data = npcRenderData;
        npcDataNativeData = NpcDataNativeData.Of(npcDatas!, npcParmDatas);
        data.traceNodeDatasBuffer = Upload(npcDataNativeData.traceNodeDatas, TraceNodeDataSize);
        data.lightProbesDataBuffer = Upload(npcDataNativeData.lightProbesData, LightProbesDataSize);
        data.npcParmDatasBuffer = Upload(npcParmDatas, npcParmDatasBufferSize);
        data.animationUVsBuffer = Upload(data.animationUVs, animationUVsSize);
        if (data.HasGPUSkinBoneMat())
            data.gpuSkinBoneMatBuffer = Upload(data.gpuSkinBoneMat, gpuSkinBoneMatBufferSize);
        data.clothColorsBuffer = Upload(data.clothColors, clothColorSize);
        WriteArguments(args, data.mesh, data.material, npcParmDatas.Count);
        bufferWithArgs = UploadArguments(args);
        data.cullingResultBuffer = Reserve(npcParmDatas.Count, cullingResultBufferSize);
        InitNameID();
    }

    /// <summary>Releases the buffers. The entries stay on their hooks.</summary>
    public void Clear()
    {
        Release(ref npcRenderData.traceNodeDatasBuffer);
        Release(ref npcRenderData.lightProbesDataBuffer);
        Release(ref npcRenderData.npcParmDatasBuffer);
        Release(ref npcRenderData.animationUVsBuffer);
        Release(ref npcRenderData.gpuSkinBoneMatBuffer);
        Release(ref npcRenderData.clothColorsBuffer);
        Release(ref npcRenderData.cullingResultBuffer);
        bufferWithArgs?.Release();
        bufferWithArgs = null;
        _latestCulling = null;
    }

    /// <summary>Whether the data can be drawn. Gives a crowd without colours one group. Never logs, whatever it is told.</summary>
    public bool CheckNodeData(bool noLog)
    {
        NPCRenderData data = npcRenderData;
        if (npcDatas is not { Count: > 0 } || data.animationUVs is not { Count: > 0 } || !CanDraw(data.mesh, data.material))
            return false;
        if (useComputerCulling && computeShader == null)
            return false;
        data.clothColors ??= [];
        if (data.clothColors.Count == 0)
            data.clothColors.Add(default);
        int lastGroup = data.clothColors.Count - 1;
        return npcDatas.TrueForAll(figure =>
            figure is { traceNodeDatas.Length: traceNodeDataCount, lightProbesData.Length: traceNodeDataCount }
            && figure.npcParm1.X >= 0 && figure.npcParm1.X <= lastGroup);
    }

    public void InitNameID() => _values ??= new CrowdShaderValues();

    /// <summary>Appends the crowd's argument record; culling counts the instances itself.</summary>
    public void SetBufferWithArgsForMgr(List<uint> args, bool useComputerCulling) =>
        AppendArguments(args, npcRenderData.mesh, npcRenderData.material, useComputerCulling ? 0 : npcDatas?.Count ?? 0);

    /// <summary>For authoring: shuffles the figures, all but the last, and keeps a share of them, from 0 to 1.</summary>
    public void RandomNPCdataAndCull(float percent)
    {
        if (npcDatas is null)
            return;
        var random = new Random();
        int count = npcDatas.Count;
        for (int i = 0; i < count; i++)
        {
            int other = random.Next(i, count - 1);
            (npcDatas[i], npcDatas[other]) = (npcDatas[other], npcDatas[i]);
            Log.Info($"{i}+{other}");
        }
        int kept = float.IsInfinity(count * percent) ? count : Math.Max(0, (int)(count * percent));
        for (int i = count - 1; i >= kept; i--)
        {
            npcDatas.RemoveAt(i);
            Log.Info($"delete{i}");
        }
    }

    internal void Join(GPUDrivenNPCUnitCull batch) => (Batch, beManaged) = (batch, true);

    /// <summary>Does nothing when another batch has the crowd by now.</summary>
    internal void Leave(GPUDrivenNPCUnitCull batch)
    {
        if (ReferenceEquals(Batch, batch))
            (Batch, beManaged) = (null, false);
    }

    protected override void Awake() => AddUnitCull();

    protected override void OnEnable() => Build();

    protected override void Update() => cullingOnce = true;

    protected override void OnTransformParentChanged()
    {
        if (Batch == null || Transform.IsChildOf(Batch.Transform))
            return;
        Leave(Batch);
        Build();
    }

    protected override void OnDisable()
    {
        Clear();
        SetEntries(attached: false);
    }

    private void SetEntries(bool attached)
    {
        Utils.SetEntry(ref Utils.DrawExpand_Opaque, CommandExecute_DrawObject, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Dynamic_Shadow, CommandExecute_Shadow, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Depth_Only, CommandExecute_DepthOnly, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Opaque_PerDepth, CommandExecute_EarlyZ, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Opaque_PreDraw, CommandExecute_PreDrawObject, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Dynamic_PreShadow, CommandExecute_PreDrawShadow, attached);
        Utils.SetEntry(ref Utils.DrawExpand_NPCMask, CommandExecute_NPCMask, attached);
    }
}
