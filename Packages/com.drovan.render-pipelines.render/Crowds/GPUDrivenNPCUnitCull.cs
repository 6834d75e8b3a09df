/*
 * Draws many crowds from shared buffers, so that one compute dispatch can cull all their figures.
 * Enabling gathers the crowds into lists (_Awake), attaches the draw hooks and uploads the lists;
 * each drawing hook then runs CommandExecute, which culls for its pass and calls DrawCrowd for
 * each crowd. A crowd's index in gpuDrivenNpcs is also its index in the offsets, the per-crowd
 * buffers and the argument records, so all of them must come from the same gathering. Disabling
 * releases the buffers and detaches the hooks, while the crowds return to drawing themselves only
 * when the batch is destroyed.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using static Drovan.RenderPipeline.NPC.GpuDrivenBuffers;
using static Drovan.RenderPipeline.NPC.GpuDrivenNpc;

namespace Drovan.RenderPipeline.NPC;

/// <summary>
/// Takes over all crowds below its object, culls their figures together before every draw, and draws each crowd from a record of
/// one argument buffer. The first crowd that wakes below a parent adds it.
/// </summary>
public sealed class GPUDrivenNPCUnitCull : SceneComponent
{
    private const float FigureDistance = 60;
    private const float ShadowDistance = 16;
    private const float AnyDistance = -1;

    /// <summary>For debugging: all batches cull and draw nothing.</summary>
    public static bool DEBUG_OnlyCull;

    /// <summary>For debugging: no figure is too far away.</summary>
    public static bool DEBUG_CullOff;

    /// <summary>Only stored.</summary>
    public static bool DEBUG_SyncDraw;

    /// <summary>
    /// Needed only while culling is on; CommandExecute then draws nothing without it.
    /// </summary>
    public ComputeShader? computeShader;

    /// <summary>Off: every figure is drawn. Set it before the batch is enabled.</summary>
    public bool useComputerCulling = true;

    /// <summary>The crowds' materials get <see cref="debugShader"/>, and keep it.</summary>
    public bool debug;
    public Shader? debugShader;

    /// <summary>
    /// The order is that of the crowds' records and buffers. Changing it after enabling would pair
    /// crowds with the data of others.
    /// </summary>
    public readonly List<GpuDrivenNpc> gpuDrivenNpcs = [];

    /// <summary>The first figure of each crowd, then the number of all.</summary>
    public readonly List<int> npcsIndexOffset = [];

    private readonly List<NpcData> npcDatasUnit = [];
    private readonly List<NPCParmData> npcUnitParmDatas = [];
    private readonly List<List<ClothColorGroup>> clothColorsUnit = [];
    private readonly List<List<Vector4>> animationUVsUnit = [];
    private readonly List<List<Vector4_3>> gpuSkinBoneMatUnit = [];
    private NpcDataNativeData? npcDataNativeDataUnit;
    private CrowdShaderValues _values = null!;
    /// <summary>
    /// One dispatch tests the figures of all crowds with a single radius, so it has to be that of
    /// the largest mesh. Smaller figures are merely kept a little longer at the edge of the view.
    /// </summary>
    private float _largestRadius;

    public NPCUntiRenderData npcRenderDataUnit { get; private set; } = new();

    public int npcGroupCount => gpuDrivenNpcs.Count;

    public int npcInstanceCount => npcDatasUnit.Count;

    public static Vector4 GetZBufferParams(Camera camera, out Matrix4x4 currentViewProjMat) => GpuDrivenNpc.GetZBufferParams(camera, out currentViewProjMat);

    /// <summary>
    /// Gathers the crowds on active objects. One that fails its check keeps its place; one of the last time that is hidden now
    /// will draw itself.
    /// </summary>
    public void _Awake()
    {
        // The old crowds must leave before the list is cleared, as the batch cannot reach them
        // afterwards.
        foreach (GpuDrivenNpc crowd in gpuDrivenNpcs)
            crowd.Leave(this);
        gpuDrivenNpcs.Clear();
        npcDatasUnit.Clear();
        npcsIndexOffset.Clear();
        clothColorsUnit.Clear();
        animationUVsUnit.Clear();
        gpuSkinBoneMatUnit.Clear();
        // The leading 0 gives each crowd a start and an end. Crowds of 3, 0 and 5 figures give 0,
        // 3, 3, 8: the empty one keeps its place, and the last entry equals npcInstanceCount.
        npcsIndexOffset.Add(0);
        _largestRadius = 0;
        GameObject.GetComponentsInChildren(gpuDrivenNpcs);
        foreach (GpuDrivenNpc crowd in gpuDrivenNpcs)
        {
            // Has to come before the colours are copied below. The result is not used, since
            // leaving a faulty crowd out is up to DrawCrowd.
            crowd.CheckNodeData(noLog: false); // gives it its default colours
            crowd.Join(this);
            npcDatasUnit.AddRange(crowd.npcDatas ?? []);
            npcsIndexOffset.Add(npcDatasUnit.Count);
            NPCRenderData data = crowd.npcRenderData;
            clothColorsUnit.Add([.. data.clothColors ?? []]);
            animationUVsUnit.Add([.. data.animationUVs ?? []]);
            gpuSkinBoneMatUnit.Add([.. data.gpuSkinBoneMat ?? []]);
            _largestRadius = MathF.Max(_largestRadius, GpuDrivenCulling.RadiusOf(data.mesh));
        }
        InitNameID();
    }

    /// <summary>Releases the buffers and leaves the hooks. The crowds stay silent.</summary>
    public void Clear()
    {
        npcRenderDataUnit.Release();
        SetEntries(attached: false);
    }

    public void InitNameID() => _values ??= new CrowdShaderValues();

    /// <summary>
    /// The flag is ignored here and in the other entries; they differ only in the pass.
    /// </summary>
    public void CommandExecute_DrawObject(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_Forward);

    /// <summary>Nothing to prepare, here and for the shadows: every draw culls by itself.</summary>
    public void CommandExecute_PreDraw(CommandBufferEx cmd, bool flag)
    {
    }

    public void CommandExecute_PreShadow(CommandBufferEx cmd, bool flag)
    {
    }

    public void CommandExecute_Shadow(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_Shadow);

    public void CommandExecute_DepthOnly(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_DepthOnly);

    public void CommandExecute_NPCMask(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_NPCMask);

    /// <summary>Stands on no hook.</summary>
    public void CommandExecute_PWMask(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_PWMask);

    /// <summary>Culls by the main camera and draws a pass of each crowd's material.</summary>
    /// <param name="drawObject">Has no effect.</param>
    /// <param name="skipCompute">Draws what the latest culling has found.</param>
    public void CommandExecute(CommandBufferEx cmd, int pass, bool drawObject = false, bool onlyCompute = false, bool skipCompute = false)
    {
        Camera? camera = GetCatchMainCamera();
        NPCUntiRenderData data = npcRenderDataUnit;
        // The argument buffer is the last one that OnEnable makes, so once it is there the others
        // are too. It is missing while no figures have been uploaded.
        if (camera == null || data.bufferWithArgs is null || useComputerCulling && computeShader == null)
            return;
        cmd.BeginSample(GpuDrivenCulling.SampleName);
        _values.SetFigures(cmd, isBatch: true, data.traceNodeDatasBuffer!, data.lightProbesDataBuffer!, data.npcParmDatasBuffer!, data.cullingResultBuffer!);
        cmd.SetGlobalBuffer(_values.Offsets, data.dataOffsetBuffer!);
        if (useComputerCulling && !skipCompute)
        {
            // The debug switch wins over the pass. Shadows otherwise end at 16, nearer than the 60
            // of the other passes.
            GpuDrivenCulling.SetView(cmd, computeShader!, camera, DEBUG_CullOff ? AnyDistance : pass == ShaderPass_Shadow ? ShadowDistance : FigureDistance);
            cmd.SetGlobalInt(GpuDrivenCulling.BatchCount, npcGroupCount);
            // Each pass culls anew, so the records are first reset from the copy in args;
            // otherwise the counts of one pass would add to those of the one before.
            _values.Cull(cmd, computeShader!, data.bufferWithArgs, CollectionsMarshal.AsSpan(data.args), npcInstanceCount, _largestRadius);
            if (onlyCompute)
            {
                cmd.EndSample(GpuDrivenCulling.SampleName);
                return;
            }
        }
        // A negative pass culls without drawing.
        if (pass >= 0)
        {
            cmd.SetKeyword(GpuDrivenCulling.ComputerCulling, useComputerCulling);
            for (int i = 0; i < npcGroupCount; i++)
                DrawCrowd(cmd, i, pass);
        }
        cmd.DisableKeyword(CrowdShaderValues.UnitCull);
        cmd.EndSample(GpuDrivenCulling.SampleName);
    }

    protected override void OnEnable()
    {
        // Comes first, while npcRenderDataUnit still holds the buffers of the previous enabling;
        // it is replaced below, and they could no longer be released.
        Clear();
        _Awake();
        // Follows _Awake, which creates the _values that the hooks use.
        SetEntries(attached: true);
        npcDataNativeDataUnit = NpcDataNativeData.Of(npcDatasUnit, npcUnitParmDatas);
        if (npcInstanceCount == 0)
            return;

        NPCUntiRenderData data = npcRenderDataUnit = new NPCUntiRenderData();
        data.traceNodeDatasBuffer = Upload(npcDataNativeDataUnit.traceNodeDatas, TraceNodeDataSize);
        data.lightProbesDataBuffer = Upload(npcDataNativeDataUnit.lightProbesData, LightProbesDataSize);
        data.npcParmDatasBuffer = Upload(npcUnitParmDatas, npcParmDatasBufferSize);
        // Each crowd adds one entry to every list, even if it has no figures, because DrawCrowd
        // picks them by the crowd's index.
        for (int i = 0; i < npcGroupCount; i++)
        {
            GpuDrivenNpc crowd = gpuDrivenNpcs[i];
            data.animationUVsBuffers.Add(Upload(animationUVsUnit[i], animationUVsSize));
            data.gpuSkinBoneMatBuffers.Add(Upload(gpuSkinBoneMatUnit[i], gpuSkinBoneMatBufferSize));
            data.clothColorsBuffers.Add(Upload(clothColorsUnit[i], clothColorSize));
            data.gpuDrivenBoneCount.Add(crowd.npcRenderData.gpuDrivenBoneCount);
            data.gpuDrivenAnimationTextureSize.Add(crowd.npcRenderData.gpuDrivenAnimationTextureSize);
            crowd.SetBufferWithArgsForMgr(data.args, useComputerCulling);
        }
        data.dataOffsetBuffer = Upload(npcsIndexOffset, sizeof(int));
        // One place for each figure, as all of them may be in view at once.
        data.cullingResultBuffer = Reserve(npcInstanceCount, cullingResultBufferSize);
        data.bufferWithArgs = UploadArguments(CollectionsMarshal.AsSpan(data.args));
    }

    protected override void OnDisable() => Clear();

    protected override void OnDestroy()
    {
        foreach (GpuDrivenNpc crowd in gpuDrivenNpcs)
        {
            // The crowd leaves before it builds, so that it builds as one that draws itself.
            crowd.Leave(this);
            crowd.Build();
        }
    }

    private void DrawCrowd(CommandBufferEx cmd, int index, int pass)
    {
        GpuDrivenNpc crowd = gpuDrivenNpcs[index];
        NPCRenderData own = crowd.npcRenderData;
        // A crowd that is hidden, belongs to another batch or lacks a mesh or material is passed
        // over only here. Its figures stay in the buffers, so the indices of the others do not
        // shift.
        if (!crowd.IsActiveAndEnabled || crowd.Batch != this || !CanDraw(own.mesh, own.material))
            return;
        NPCUntiRenderData data = npcRenderDataUnit;
        // Animations, bones, colours and both sizes are those uploaded at enabling, whereas turn
        // speed, mesh and material are read from the crowd at each draw. A change to the former
        // shows only after the batch is enabled again.
        _values.SetLooks(
            cmd, data.animationUVsBuffers[index], own.HasGPUSkinBoneMat() ? data.gpuSkinBoneMatBuffers[index] : null, data.clothColorsBuffers[index],
            own.TurnSpeed, data.gpuDrivenBoneCount[index], data.gpuDrivenAnimationTextureSize[index]);
        _values.SetDepthTest(cmd, onlyEqual: false);
        cmd.SetGlobalInt(GpuDrivenCulling.DrawIndex, index);
        if (debug && debugShader != null && own.material.Shader != debugShader)
            own.material.Shader = debugShader;
        // The crowd's record lies as many records in as its index: crowd 2 starts after two of
        // them.
        if (!DEBUG_OnlyCull)
            cmd.DrawMeshInstancedIndirect(own.mesh, subMeshIndex, own.material, pass, data.bufferWithArgs!, index * ArgumentSize);
    }

    private void SetEntries(bool attached)
    {
        // Delegates for the same method of the same object are equal, so detaching can pass a new
        // one and needs no stored copy.
        Utils.SetEntry(ref Utils.DrawExpand_Opaque, CommandExecute_DrawObject, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Opaque_PreDraw, CommandExecute_PreDraw, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Dynamic_PreShadow, CommandExecute_PreShadow, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Dynamic_Shadow, CommandExecute_Shadow, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Depth_Only, CommandExecute_DepthOnly, attached);
        Utils.SetEntry(ref Utils.DrawExpand_NPCMask, CommandExecute_NPCMask, attached);
    }
}
