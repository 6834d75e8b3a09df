/*
 * Draws many placements of one mesh with indirect instancing, each placement with its own light
 * probe data. When enabled without a manager, the component checks its data, hooks its three draw
 * methods into the pipeline's expansion points and uploads its buffers; the hooks then all run
 * through CommandExecute, which binds the buffers and calls Draw. With a manager set it creates no
 * buffers and no hooks. SetPlacements and Draw are separate so that buffers can be bound once and
 * several batches drawn from them by index. Disabling undoes both the hooks and the buffers.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using static Drovan.RenderPipeline.NPC.GpuDrivenBuffers;

namespace Drovan.RenderPipeline.NPC;

/// <summary>
/// One mesh in many places, each with its baked light. A manager culls and draws it; without one it draws all its placements
/// itself.
/// </summary>
public sealed class GPUDrivenStaticThings : SceneComponent
{
    /// <summary>
    /// Only this submesh is drawn, with the one material; further submeshes of the mesh do not
    /// appear.
    /// </summary>
    public const int subMeshIndex = 0;
    /// <summary>
    /// The element size given to Upload for the placements, so it must change together with the
    /// layout of StaticThingsNodeData.
    /// </summary>
    public const int StaticThingsNodeDatasSize = 64;
    public const int LightProbesDataSize = GpuDrivenNpc.LightProbesDataSize;
    /// <summary>
    /// These three numbers are passed on as the material's pass index, so the passes of the shader
    /// must stand in this order.
    /// </summary>
    public const int ShaderPass_Forward = 0;
    public const int ShaderPass_Shadow = 1;
    public const int ShaderPass_DepthOnly = 2;

    private static readonly int PlacementsId = Shader.PropertyToId("staticThingsNodeDataBuffer");
    private static readonly int OffsetsId = Shader.PropertyToId("dataOffsetBuffer");

    public GPUDrivenStaticThingsSceneMgr? gpuDrivenStaticThingsSceneMgr;
    public List<StaticThingsNodeData> staticThingsNodeDatas = [];

    /// <summary>One for each placement.</summary>
    public List<LightProbesData> lightProbesData = [];
    public StaticThingsRenderData staticThingsRenderData = new();

    /// <summary>The same props as ordinary scene objects, which a manager hides while it draws the batch.</summary>
    public GameObject? objRoot;

    /// <summary>Only stored.</summary>
    public ComputeShader? computeShader;

    /// <summary>
    /// Refilled at each build. SetBufferWithArgsForMgr has a parameter of the same name that hides
    /// it and writes to the caller's list instead.
    /// </summary>
    private readonly uint[] args = new uint[ArgumentWords];
    private StaticThingsNativeData? staticThingsNativeData;
    private GraphicsBuffer? bufferWithArgs;

    /// <summary>To the shaders the batch is the first of its own list.</summary>
    private GraphicsBuffer? _zeroOffset;

    /// <summary>Some build without a manager has passed the check.</summary>
    public bool onChecked { get; private set; }

    /// <summary>
    /// Placements and light entries are parallel lists, so unequal lengths are refused, as is an
    /// empty batch.
    /// </summary>
    public bool CheckData() =>
        staticThingsNodeDatas.Count > 0 && lightProbesData.Count == staticThingsNodeDatas.Count
        && CanDraw(staticThingsRenderData.mesh, staticThingsRenderData.material);

    /// <summary>Releases the buffers and leaves the hooks.</summary>
    public void Clear()
    {
        Release(ref staticThingsRenderData.staticThingsNodeDataBuffer);
        Release(ref staticThingsRenderData.lightProbesDataBuffer);
        Release(ref bufferWithArgs);
        Release(ref _zeroOffset);
        SetEntries(attached: false);
    }

    /// <summary>Appends the batch's argument record; culling counts the instances itself. The offset has no effect.</summary>
    public void SetBufferWithArgsForMgr(List<uint> args, int offset, bool useComputerCulling) =>
        AppendArguments(args, staticThingsRenderData.mesh, staticThingsRenderData.material, useComputerCulling ? 0 : staticThingsNodeDatas.Count);

    /// <summary>
    /// This and the next two differ only in the pass; their signature is the one the hooks in
    /// SetEntries expect.
    /// </summary>
    public void CommandExecute_DrawObject(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_Forward);

    public void CommandExecute_Shadow(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_Shadow);

    public void CommandExecute_DepthOnly(CommandBufferEx cmd, bool flag) => CommandExecute(cmd, ShaderPass_DepthOnly);

    public void CommandExecute(CommandBufferEx cmd, int pass)
    {
        // Serves as the sign that the batch is built: OnEnable assigns this buffer last, so the
        // three buffers used with ! below exist once it is set.
        if (bufferWithArgs is null)
            return;
        cmd.BeginSample(GpuDrivenCulling.SampleName);
        SetPlacements(cmd, staticThingsRenderData.staticThingsNodeDataBuffer!, staticThingsRenderData.lightProbesDataBuffer!, _zeroOffset!, areCulled: false);
        Draw(cmd, pass, bufferWithArgs, 0);
        cmd.EndSample(GpuDrivenCulling.SampleName);
    }

    /// <summary>
    /// All of this is global shader state that stays until it is set again, so it has to be
    /// recorded before the draws that use it. The keyword is written for both cases, or a culled
    /// batch would leave it on for one that is not.
    /// </summary>
    internal static void SetPlacements(CommandBufferEx cmd, GraphicsBuffer placements, GraphicsBuffer lights, GraphicsBuffer offsets, bool areCulled)
    {
        cmd.SetGlobalBuffer(PlacementsId, placements);
        cmd.SetGlobalBuffer(GpuDrivenCulling.Lights, lights);
        cmd.SetGlobalBuffer(OffsetsId, offsets);
        cmd.SetKeyword(GpuDrivenCulling.ComputerCulling, areCulled);
    }

    /// <param name="index">Of the batch's offset and argument record.</param>
    internal void Draw(CommandBufferEx cmd, int pass, GraphicsBuffer arguments, int index)
    {
        StaticThingsRenderData data = staticThingsRenderData;
        // Checked again at each draw, since mesh and material are public data and can be taken
        // away after the build.
        if (!CanDraw(data.mesh, data.material))
            return;
        cmd.SetGlobalInt(GpuDrivenCulling.DrawIndex, index);
        // The offset is in bytes: record 2 starts at 2 * ArgumentSize. DrawIndex carries the same
        // index to the shaders, so both must refer to one batch.
        cmd.DrawMeshInstancedIndirect(data.mesh, subMeshIndex, data.material, pass, arguments, index * ArgumentSize);
    }

    protected override void OnEnable()
    {
        // Releases what an earlier build left before the fields are overwritten, and drops old
        // hooks if a manager has been set since.
        Clear();
        if (gpuDrivenStaticThingsSceneMgr != null || !CheckData())
            return;
        onChecked = true;
        // The hooks are in place before the buffers; a call in between would find no argument
        // buffer and draw nothing.
        SetEntries(attached: true);

        StaticThingsRenderData data = staticThingsRenderData;
        staticThingsNativeData = new StaticThingsNativeData();
        staticThingsNativeData.Append(this);
        data.staticThingsNodeDataBuffer = Upload(staticThingsNativeData.thingsNodeDatas, StaticThingsNodeDatasSize);
        data.lightProbesDataBuffer = Upload(staticThingsNativeData.lightProbesData, LightProbesDataSize);
        _zeroOffset = Reserve(1, sizeof(int));
        WriteArguments(args, data.mesh, data.material, staticThingsNodeDatas.Count);
        // Has to stay the last assignment, because CommandExecute takes this buffer as proof of
        // the others.
        bufferWithArgs = UploadArguments(args);
    }

    protected override void OnDisable() => Clear();

    /// <summary>
    /// Attaching and detaching share one list of hooks, so a hook added here is also removed by
    /// Clear.
    /// </summary>
    private void SetEntries(bool attached)
    {
        Utils.SetEntry(ref Utils.DrawExpand_Opaque, CommandExecute_DrawObject, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Dynamic_Shadow, CommandExecute_Shadow, attached);
        Utils.SetEntry(ref Utils.DrawExpand_Depth_Only, CommandExecute_DepthOnly, attached);
    }
}
