using System.Runtime.InteropServices;
using Drovan.Rendering;
using Engine;
using static Drovan.RenderPipeline.NPC.GpuDrivenBuffers;
using static Drovan.RenderPipeline.NPC.GPUDrivenStaticThings;

namespace Drovan.RenderPipeline.NPC;

/// <summary>
/// Merges batches of props, culls them once a frame by the main camera and draws each with one draw. Meanwhile their ordinary
/// scene objects are hidden.
/// </summary>
public sealed class GPUDrivenStaticThingsSceneMgr : SceneComponent
{
    public const int cullingKernelIndex = 0;
    public const int clearKernelIndex = 1;
    public const int DataOffsetSize = 4;

    private const float PropDistance = 30;
    private static readonly int ResultsId = Shader.PropertyToId("cullingResultBufferStatic");
    private static readonly int RadiiId = Shader.PropertyToId("cullingRadiusBuffer");

    public ComputeShader? computeShader;

    /// <summary>Off: every placement is drawn. Set it, and the list, before the manager is enabled.</summary>
    public bool useComputerCulling = true;
    public List<GPUDrivenStaticThings?>? gpuDrivenStaticThings = [];
    public bool noShadow = true;

    public readonly StaticThingsMgrRenderData staticThingsMgrRenderData = new();

    /// <summary>The list as it was when the buffers were built.</summary>
    private GPUDrivenStaticThings?[] _batches = [];
    private bool cullingOnce;

    public StaticThingsMgrNativeData staticThingsMgrNativeData { get; private set; } = new();

    /// <summary>Some build has passed the check. The last one has if there are buffers.</summary>
    public bool onChecked { get; private set; }

    public bool CheckData() => (!useComputerCulling || computeShader != null) && gpuDrivenStaticThings is { Count: > 0 };

    /// <summary>Releases the buffers. The entries stay on their hooks.</summary>
    public void Clear()
    {
        StaticThingsMgrRenderData data = staticThingsMgrRenderData;
        Release(ref data.staticThingsNodeDataBuffer);
        Release(ref data.lightProbesDataBuffer);
        Release(ref data.dataOffsetBuffer);
        Release(ref data.bufferWithArgs);
        Release(ref data.cullingResultBufferStatic);
        Release(ref data.cullingRadiusBuffer);
    }

    /// <summary>
    /// Shows or hides the ordinary scene objects of all batches, but for those that the manager lies below: they would take it
    /// along.
    /// </summary>
    public void SetStaticThingsActive(bool active)
    {
        foreach (GPUDrivenStaticThings? batch in gpuDrivenStaticThings ?? [])
        {
            if (batch != null && batch.objRoot != null && !batch.objRoot.IsEnding && !LiesBelow(batch.objRoot))
                batch.objRoot.SetActive(active);
        }
    }

    public void CommandExecute_DrawObject(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_Forward);

    public void CommandExecute_Shadow(CommandBufferEx cmd, bool flag)
    {
        if (!noShadow)
            CommandExecute(cmd, ShaderPass_Shadow);
    }

    /// <summary>Managed props take no part in the prepass.</summary>
    public void CommandExecute_DepthOnly(CommandBufferEx cmd, bool flag)
    {
    }

    /// <summary>Culls if this is the frame's first call, and draws a pass of each batch's material.</summary>
    public void CommandExecute(CommandBufferEx cmd, int pass)
    {
        StaticThingsMgrRenderData data = staticThingsMgrRenderData;
        if (data.bufferWithArgs is null)
            return;
        cmd.BeginSample(GpuDrivenCulling.SampleName);
        SetPlacements(cmd, data.staticThingsNodeDataBuffer!, data.lightProbesDataBuffer!, data.dataOffsetBuffer!, useComputerCulling);
        cmd.SetGlobalBuffer(ResultsId, data.cullingResultBufferStatic!);
        if (!useComputerCulling || !cullingOnce || Cull(cmd))
        {
            for (int i = 0; i < _batches.Length; i++)
            {
                if (_batches[i] is { IsActiveAndEnabled: true } batch)
                    batch.Draw(cmd, pass, data.bufferWithArgs, i);
            }
        }
        cmd.EndSample(GpuDrivenCulling.SampleName);
    }

    protected override void OnEnable()
    {
        Clear();
        SetEntries(attached: true);
        bool passed = CheckData();
        SetStaticThingsActive(!passed);
        if (!passed)
            return;
        onChecked = cullingOnce = true;
        _batches = [.. gpuDrivenStaticThings!];
        BuildBuffers();
    }

    protected override void Update() => cullingOnce = true;

    /// <summary>It may have come below props that it had hidden, or have left some that it had to show.</summary>
    protected override void OnTransformParentChanged()
    {
        if (staticThingsMgrRenderData.bufferWithArgs is null)
            return;
        foreach (GPUDrivenStaticThings? batch in _batches)
        {
            if (batch != null && batch.objRoot != null && LiesBelow(batch.objRoot))
                batch.objRoot.SetActive(true);
        }
        SetStaticThingsActive(false);
    }

    protected override void OnDisable()
    {
        Clear();
        SetEntries(attached: false);
        SetStaticThingsActive(true);
    }

    private bool LiesBelow(GameObject props) => Transform.IsChildOf(props.Transform);

    private void BuildBuffers()
    {
        StaticThingsMgrNativeData all = staticThingsMgrNativeData = new StaticThingsMgrNativeData();
        List<uint> args = [];
        List<float> radii = [];
        foreach (GPUDrivenStaticThings? batch in _batches)
        {
            all.dataOffset.Add(all.thingsNodeDatas.Count);
            radii.Add(batch != null ? GpuDrivenCulling.RadiusOf(batch.staticThingsRenderData.mesh) : 0);
            if (batch == null)
            {
                AppendArguments(args, null, null, 0);
                continue;
            }
            all.Append(batch);
            batch.SetBufferWithArgsForMgr(args, 0, useComputerCulling);
        }

        StaticThingsMgrRenderData data = staticThingsMgrRenderData;
        data.staticThingsNodeDataBuffer = Upload(all.thingsNodeDatas, StaticThingsNodeDatasSize);
        data.lightProbesDataBuffer = Upload(all.lightProbesData, LightProbesDataSize);
        data.dataOffsetBuffer = Upload(all.dataOffset, DataOffsetSize);
        data.bufferWithArgs = UploadArguments(CollectionsMarshal.AsSpan(args));
        data.cullingResultBufferStatic = Reserve(all.thingsNodeDatas.Count, sizeof(uint));
        data.cullingRadiusBuffer = Upload(radii, sizeof(float));
    }

    private bool Cull(CommandBufferEx cmd)
    {
        cullingOnce = false;
        Camera? camera = GpuDrivenNpc.GetCatchMainCamera();
        if (camera == null || computeShader == null)
            return false;
        int placements = staticThingsMgrNativeData.thingsNodeDatas.Count;
        GpuDrivenCulling.SetView(cmd, computeShader, camera, PropDistance);
        cmd.SetGlobalInt(GpuDrivenCulling.BatchCount, _batches.Length);
        cmd.SetGlobalInt(GpuDrivenCulling.InstanceCount, placements);
        cmd.SetGlobalBuffer(GpuDrivenCulling.Arguments, staticThingsMgrRenderData.bufferWithArgs!);
        cmd.SetGlobalBuffer(RadiiId, staticThingsMgrRenderData.cullingRadiusBuffer!);
        GpuDrivenCulling.Dispatch(cmd, computeShader, clearKernelIndex, _batches.Length);
        GpuDrivenCulling.Dispatch(cmd, computeShader, cullingKernelIndex, placements);
        return true;
    }

    private void SetEntries(bool attached)
    {
        Utils.SetEntry(ref Utils.DrawExpand_Opaque, CommandExecute_DrawObject, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Dynamic_Shadow, CommandExecute_Shadow, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Depth_Only, CommandExecute_DepthOnly, attached);
    }
}
