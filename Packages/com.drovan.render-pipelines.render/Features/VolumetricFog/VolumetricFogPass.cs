/*
 * Lights fog in a three-dimensional grid with three compute kernels and publishes the summed light
 * through VolumetricFogPassData. For each frame AddFrameGraphPass collects settings and records,
 * then either adds the pass or drops its state through Dispose. An added pass declares its
 * textures in LocalSetupFunction and records its dispatches in LocalRenderFunction. Two history
 * textures trade places each frame: one takes the new light, while the other is read as history
 * and then overwritten with the sums. The kernels therefore have a fixed order, and m_IsFirstFrame
 * keeps old light out whenever there is none to reuse.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Fills a grid along the camera's view with fog, lights each cell, mixes that with the last frame's light, and sums it
/// up from the camera on.
/// </summary>
public sealed partial class VolumetricFogPass : ScreenPass
{
    private const string m_PassName = "Volumetric Fog Pass";

    /// <summary>
    /// The field names double as shader property names through nameof, so renaming a field here
    /// also changes which property of the shader gets set.
    /// </summary>
    private static readonly int _GridSize = PropertyID.PropertyToID(nameof(_GridSize));
    private static readonly int _GridZParams = PropertyID.PropertyToID(nameof(_GridZParams));
    private static readonly int _RWVBufferA = PropertyID.PropertyToID(nameof(_RWVBufferA));
    private static readonly int _RWVBufferB = PropertyID.PropertyToID(nameof(_RWVBufferB));
    private static readonly int _VBufferA = PropertyID.PropertyToID(nameof(_VBufferA));
    private static readonly int _VBufferB = PropertyID.PropertyToID(nameof(_VBufferB));
    private static readonly int _ClipToHistoryClipMatrix = PropertyID.PropertyToID(nameof(_ClipToHistoryClipMatrix));
    private static readonly int _ClipToWorldMatrix = PropertyID.PropertyToID(nameof(_ClipToWorldMatrix));
    private static readonly int _EmissiveAndScatteringDistribution = PropertyID.PropertyToID(nameof(_EmissiveAndScatteringDistribution));
    private static readonly int _AlbedoAndExtinction = PropertyID.PropertyToID(nameof(_AlbedoAndExtinction));
    private static readonly int _HistoryWeight = PropertyID.PropertyToID(nameof(_HistoryWeight));
    private static readonly int _SuperSampleCount = PropertyID.PropertyToID(nameof(_SuperSampleCount));
    private static readonly int _FrameJitterOffsets = PropertyID.PropertyToID(nameof(_FrameJitterOffsets));
    private static readonly int _FrameCount = PropertyID.PropertyToID(nameof(_FrameCount));
    private static readonly int _BlueNoise = PropertyID.PropertyToID(nameof(_BlueNoise));
    private static readonly int _BlueNoiseParameters = PropertyID.PropertyToID(nameof(_BlueNoiseParameters));
    private static readonly int _HistoryLightScattering = PropertyID.PropertyToID(nameof(_HistoryLightScattering));
    private static readonly int _RWLightScattering = PropertyID.PropertyToID(nameof(_RWLightScattering));
    private static readonly int _LightScattering = PropertyID.PropertyToID(nameof(_LightScattering));
    private static readonly int _RWIntegratedLightScattering = PropertyID.PropertyToID(nameof(_RWIntegratedLightScattering));

    /// <summary>
    /// Two textures, since the light of the last frame has to stay readable while this frame's is
    /// written.
    /// </summary>
    private readonly HistoryRTSystem m_LightScatteringTexture = new(2);
    private readonly ObjectLighting _lighting = new();
    private readonly FogAmbient _ambient = new();

    /// <summary>This frame's light, and the last frame's, whose texture then takes the sums.</summary>
    private readonly TextureResource[] LightScattering = new TextureResource[2];

    /// <summary>
    /// The settings and records below are fetched anew in each AddFrameGraphPass and are null
    /// before the first one.
    /// </summary>
    private VolumetricFog m_VolumetricFog = null!;
    private ExponentialHeightFog m_ExponentialHeightFog = null!;
    private VolumetricFogPassData m_VolumetricFogPassData = null!;
    private ExponentialHeightFogPassData m_ExponentialHeightFogParameters = null!;
    private ComputeShader? m_VolumetricFogCS;
    /// <summary>
    /// The kernel numbers stay at -1 when the shader is missing; AddFrameGraphPass then adds no
    /// pass, so they are not used.
    /// </summary>
    private int InitializeMaterialKernelID = -1;
    private int LightScatteringKernelID = -1;
    private int FinalIntegrationKernelID = -1;
    private Vector3 InitializeMaterialKernelThreadGroupSizes;
    private Vector3 LightScatteringKernelThreadGroupSizes;
    private Vector3 FinalIntegrationKernelThreadGroupSizes;
    private TextureResource VBufferA = null!;
    private TextureResource VBufferB = null!;
    /// <summary>
    /// View and projection of the last recorded frame, which SetGrid reads and then replaces.
    /// Dispose leaves them alone, because the frame after it gives the history no weight.
    /// </summary>
    private (Matrix4x4 View, Matrix4x4 Projection) m_HistoryViewProjectionMatrix;
    /// <summary>
    /// Set by Dispose or when the history textures could not be carried over, and cleared only
    /// after a frame's commands are recorded. While it is set, ScatterLight uses a history weight
    /// of 0.
    /// </summary>
    private bool m_IsFirstFrame = true;

    /// <summary>
    /// Runs from the feature's handler after the pass is created, before the pass can be added to a
    /// graph. The kernel names must match those in the shader.
    /// </summary>
    public void SetupVolumetricFogPass()
    {
        m_VolumetricFogCS = GetComputeShader(0);
        if (m_VolumetricFogCS == null)
            return;
        InitializeMaterialKernelID = FindKernel(m_VolumetricFogCS, "InitializeMaterial", out InitializeMaterialKernelThreadGroupSizes);
        LightScatteringKernelID = FindKernel(m_VolumetricFogCS, "LightScattering", out LightScatteringKernelThreadGroupSizes);
        FinalIntegrationKernelID = FindKernel(m_VolumetricFogCS, "FinalIntegration", out FinalIntegrationKernelThreadGroupSizes);
    }

    /// <summary>
    /// The records are fetched before the decision, so that Dispose can invalidate this frame's
    /// record and its readers do not take an old texture for a new one.
    /// </summary>
    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_VolumetricFog = GetSettings<VolumetricFog>();
        m_ExponentialHeightFog = GetSettings<ExponentialHeightFog>();
        m_VolumetricFogPassData = frameData.Get<VolumetricFogPassData>();
        m_ExponentialHeightFogParameters = frameData.Get<ExponentialHeightFogPassData>();
        _lighting.Fetch(frameData);
        // The view distance must lie beyond the near end, because the slice formula divides by the
        // difference. With a start of 50 and a view distance of 10 the near end is at least
        // 50.0095, so no pass is added.
        bool hasDepth = m_VolumetricFog.viewDistance.Value > NearEnd(m_VolumetricFog.startDistance.Value, renderingData.cameraData.camera.NearClipPlane);
        if (m_VolumetricFog.enableVolumetricFog.Value && m_ExponentialHeightFog.IsActive() && hasDepth && m_VolumetricFogCS != null)
            AddPass(frameGraph, m_PassName, m_VolumetricFogPassData, FGPassFlag.AsyncCompute);
        else
            Dispose();
    }

    /// <summary>
    /// Declares the textures that LocalRenderFunction uses in the same frame. InitializeMaterial
    /// reads the layer vectors from the height fog record that is handed over here first.
    /// </summary>
    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        ExponentialHeightFogUtils.PrepareFogRenderingData(m_ExponentialHeightFog, m_ExponentialHeightFogParameters, m_RenderingData);
        _lighting.Declare(m_Builder);
        TextureDesc grid = DescribeGrid();
        // The operator does not short-circuit, so the textures are fetched even when the flag is
        // already set.
        m_IsFirstFrame |= !m_LightScatteringTexture.GrabHistoryTexturesAndReset("_LightScattering", grid);
        // These two live for one frame: InitializeMaterial writes them and ScatterLight reads
        // them.
        VBufferA = m_Builder.CreateTexture(grid, nameof(_VBufferA), optimized: false);
        VBufferB = m_Builder.CreateTexture(grid, nameof(_VBufferB), optimized: false);
        LightScattering[0] = m_Builder.ImportTexture(m_LightScatteringTexture.GetCurrentFrameRT());
        LightScattering[1] = m_Builder.ImportTexture(m_LightScatteringTexture.GetPreviousFrameRT());
        // The sums go into the texture that came in as history. They have to be read within this
        // frame, because after the swap the next frame writes its new light there.
        m_VolumetricFogPassData.IntegratedLightScattering = m_Builder.ProduceResource(LightScattering[1]);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        ComputeShader shader = m_VolumetricFogCS!;
        // Taken from the texture rather than the settings, so that the dispatches cover the grid
        // as DescribeGrid padded it.
        var cells = new Vector3(VBufferA.Size, VBufferA.descriptor.descriptor.VolumeDepth);
        _lighting.SetKeywords(cmd, shader, m_RenderingData); // in the order of the commands: all cameras share the shader
        SetGrid(cmd, shader, cells);
        InitializeMaterial(cmd, shader, cells);
        ScatterLight(cmd, shader, cells);

        cmd.SetComputeTextureParam(shader, FinalIntegrationKernelID, _LightScattering, LightScattering[0]);
        cmd.SetComputeTextureParam(shader, FinalIntegrationKernelID, _RWIntegratedLightScattering, LightScattering[1]);
        // One layer of groups is enough here, so the kernel itself has to walk through the slices
        // of each column.
        Dispatch(cmd, "Final Integration", FinalIntegrationKernelID, FinalIntegrationKernelThreadGroupSizes, cells with { Z = 1 });
        // Only now may the textures trade places: the new light, still unsummed, becomes the
        // history of the next frame.
        m_LightScatteringTexture.Swap();
        m_IsFirstFrame = false;
    }

    /// <summary>
    /// A culled pass records no commands and does not swap, so its history would no longer belong
    /// to the frame before.
    /// </summary>
    public override void OnPassCulled(RenderPipelineContext context) => Dispose();

    /// <summary>The pass can be used again afterwards.</summary>
    public override void Dispose()
    {
        m_IsFirstFrame = true;
        m_LightScatteringTexture.ReleaseHistoryFrameRT();
        // Dispose can run before any frame has fetched the record, hence the null check.
        m_VolumetricFogPassData?.InValid();
        EngineObject.Destroy(_generatedNoise);
        // With the field cleared, GetNoise builds the texture again when it is next needed.
        _generatedNoise = null;
    }

    private static int FindKernel(ComputeShader shader, string name, out Vector3 groupSizes)
    {
        int id = shader.FindKernel(name);
        (int x, int y, int z) = shader.GetGroupSize(id);
        // Kept as floats so that the division in CalculateDispatchGroupCount can round up.
        groupSizes = new Vector3(x, y, z);
        return id;
    }

    private void SetGrid(CommandBufferEx cmd, ComputeShader shader, Vector3 cells)
    {
        CameraData cameraData = m_RenderingData.cameraData;
        (float start, float end) = (m_VolumetricFog.startDistance.Value, m_VolumetricFog.viewDistance.Value);
        // With a near plane of 0.3, a start of 0, a view distance of 60, 64 slices and a scale of
        // 16, the near end is 0.3095 and the result about (0.24, 0.926, 16). Depth 0.3095 then
        // gives slice 0 and depth 60 gives slice 63.
        Vector3 slices = GetVolumetricFogGridZParams(
            start, cameraData.camera.NearClipPlane, end, (int)cells.Z, m_VolumetricFog.depthDistributionScale.Value);
        // Global, unlike the matrices below, so that other shaders can find their place in the
        // grid too. The fourth components carry the start and view distances.
        cmd.SetGlobalVector(_GridSize, new Vector4(cells, start));
        cmd.SetGlobalVector(_GridZParams, new Vector4(slices, end));

        (Matrix4x4 view, Matrix4x4 projection) = (cameraData.viewMatrix, Projections.ForDevice(cameraData.projectionMatrix));
        (Matrix4x4 lastView, Matrix4x4 lastProjection) = m_HistoryViewProjectionMatrix;
        cmd.SetComputeMatrixParam(shader, _ClipToWorldMatrix, RendererUtils.ClipToWorld(view, projection));
        // Leads from a cell's place in this frame to its place in the last one, so it must be
        // computed before the stored matrices are replaced.
        cmd.SetComputeMatrixParam(shader, _ClipToHistoryClipMatrix, RendererUtils.ClipToLastClip(view, projection, lastView, lastProjection));
        m_HistoryViewProjectionMatrix = (view, projection);

        // The global ones may still be those of a shadow map.
        cmd.SetComputeMatrixParam(shader, ShaderPropertyId.eng_MatrixV, view);
        cmd.SetComputeMatrixParam(shader, ShaderPropertyId.glstate_matrix_projection, projection);
        cmd.SetComputeMatrixParam(shader, ShaderPropertyId.eng_MatrixInvV, RendererUtils.Inverse(view));
        cmd.SetComputeMatrixParam(shader, ShaderPropertyId.eng_MatrixInvP, RendererUtils.Inverse(projection));
    }

    private void InitializeMaterial(CommandBufferEx cmd, ComputeShader shader, Vector3 cells)
    {
        ExponentialHeightFogPassData layers = m_ExponentialHeightFogParameters;
        VolumetricFog fog = m_VolumetricFog;
        cmd.SetComputeVectorParam(shader, ExponentialHeightFogUtils._ExponentialFogParameters, layers.exponentialFogParameters);
        cmd.SetComputeVectorParam(shader, ExponentialHeightFogUtils._ExponentialFogParameters2, layers.exponentialFogParameters2);
        cmd.SetComputeVectorParam(shader, ExponentialHeightFogUtils._ExponentialFogParameters3, layers.exponentialFogParameters3);
        // The colour's alpha is dropped, and its place carries the extinction scale.
        cmd.SetComputeVectorParam(shader, _AlbedoAndExtinction, fog.albedo.Value.ToVector4() with { W = fog.extinctionScale.Value });
        // Only the colour is scaled, so a white emissive arrives as 0.001 in each channel; the
        // scattering distribution is put in afterwards and stays as set.
        cmd.SetComputeVectorParam(
            shader, _EmissiveAndScatteringDistribution, (fog.emissive.Value.ToVector4() * 0.001f) with { W = fog.scatteringDistribution.Value });
        cmd.SetComputeTextureParam(shader, InitializeMaterialKernelID, _RWVBufferA, VBufferA);
        cmd.SetComputeTextureParam(shader, InitializeMaterialKernelID, _RWVBufferB, VBufferB);
        Dispatch(cmd, "Initialize Material", InitializeMaterialKernelID, InitializeMaterialKernelThreadGroupSizes, cells);
    }

    private void ScatterLight(CommandBufferEx cmd, ComputeShader shader, Vector3 cells)
    {
        VolumetricFog fog = m_VolumetricFog;
        int kernel = LightScatteringKernelID;
        cmd.SetComputeFloatParam(shader, _HistoryWeight, m_IsFirstFrame ? 0 : fog.historyWeight.Value);
        cmd.SetComputeIntParam(shader, _SuperSampleCount, fog.historyMissSampleCount.Value);
        // Wraps with the number of noise frames: frame 130 gives 2.
        cmd.SetComputeIntParam(shader, _FrameCount, Time.FrameCount % NoiseFrames);
        cmd.SetComputeVectorArrayParam(shader, _FrameJitterOffsets, frameJitterOffsets);
        cmd.SetComputeVectorParam(shader, _BlueNoiseParameters, blueNoiseParameters);
        cmd.SetComputeVectorParam(
            shader, ExponentialHeightFogUtils._AmbientLight, _ambient.Evaluate(fog.ambientLightIntensity.Value, fog.scatteringDistribution.Value));
        cmd.SetComputeTextureParam(shader, kernel, _BlueNoise, GetNoise());
        cmd.SetComputeTextureParam(shader, kernel, _VBufferA, VBufferA);
        cmd.SetComputeTextureParam(shader, kernel, _VBufferB, VBufferB);
        // Still holds the last frame's light at this point; the final integration overwrites it
        // afterwards.
        cmd.SetComputeTextureParam(shader, kernel, _HistoryLightScattering, LightScattering[1]);
        cmd.SetComputeTextureParam(shader, kernel, _RWLightScattering, LightScattering[0]);
        Dispatch(cmd, "Light Scattering", LightScatteringKernelID, LightScatteringKernelThreadGroupSizes, cells);
    }

    /// <summary>
    /// Textures and parameters must be bound before the call. Group counts are rounded up so that
    /// the edge cells are covered: 68 cells in groups of 8 need 9 groups, and the last one reaches
    /// past the grid.
    /// </summary>
    private void Dispatch(CommandBufferEx cmd, string sample, int kernel, Vector3 groupSizes, Vector3 cells)
    {
        (int x, int y, int z) = CalculateDispatchGroupCount(cells, groupSizes);
        cmd.BeginSample(sample);
        cmd.DispatchCompute(m_VolumetricFogCS!, kernel, x, y, z);
        cmd.EndSample(sample);
    }
}
