/*
 * Renders shadow maps for spot and point lights and hands shaders what they need to sample them.
 * AddFrameGraphPass registers the pass only when lamp shadows are enabled and there are lamps.
 * LocalSetupFunction maps lights to slots, lets ShadowAtlasLayout place squares, extracts a view
 * for each and declares the texture. LocalRenderFunction draws from the lists that setup left
 * behind, then publishes the constants. Three kinds of index meet here and must not be mixed: the
 * visible light, the lamp's slot in shader arrays, and the slice in the atlas.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws the shadows of lamps into one atlas, a slice for a spot light and six for a point light.</summary>
public sealed partial class AdditionalLightsShadowPass : RendererBasePass
{
    private const string m_PassName = "AdditionalLightsShadowPass";
    /// <summary>
    /// Serves both as the texture's name in the frame graph and as the global property under which
    /// shaders find it.
    /// </summary>
    private const string k_AdditionalLightShadowMapTextureName = "_AdditionalLightsShadowmapTexture";
    private const int k_ShadowmapBufferBits = 16;
    private const float LightTypeIdentifierInShadowParams_Spot = 0;
    private const float LightTypeIdentifierInShadowParams_Point = 1;

    /// <summary>Of a lamp without a shadow.</summary>
    private static readonly Vector4 c_DefaultShadowParams = new(0, 0, 0, -1);

    private static readonly int m_AdditionalLightsShadowmapID = PropertyID.PropertyToID(k_AdditionalLightShadowMapTextureName);

    /// <summary>
    /// Holds the squares of the current camera from CollectRequests on; setup reads them until the
    /// slices have been moved into the atlas.
    /// </summary>
    private readonly ShadowAtlasLayout _layout = new();

    // One entry for each slice that is drawn, in order of the lamps.
    private readonly List<ShadowSliceData> m_AdditionalLightsShadowSlices = [];
    /// <summary>
    /// The slot of the lamp that owns the slice, not its visible index; VisibleLightOfSlice makes
    /// the second step.
    /// </summary>
    private readonly List<int> m_ShadowSliceToAdditionalLightIndex = [];
    /// <summary>
    /// The slice's number within its lamp: 0 for a spot light, the cube face for a point light. It
    /// selects the matching square in ShadowAtlasLayout.SlicesOf.
    /// </summary>
    private readonly List<int> m_GlobalShadowSliceIndexToPerLightShadowSliceIndex = [];
    /// <summary>
    /// Rebuilt by MoveSlicesIntoAtlas, so unlike the three lists above it is not cut by
    /// DropSlicesFrom.
    /// </summary>
    private readonly List<Matrix4x4> m_AdditionalLightShadowSliceIndexTo_WorldShadowMatrix = new(256);

    /// <summary>
    /// The inverse of the map below. MapLights overwrites only the slots in use, so other entries
    /// may stem from an earlier camera.
    /// </summary>
    private readonly int[] m_AdditionalLightIndexToVisibleLightIndex = new int[DrawCameraData.MaxAdditionalLights];

    /// <summary>A light's slot in the shaders' arrays; -1 for the main light and for those beyond the last slot.</summary>
    private int[] m_VisibleLightIndexToAdditionalLightIndex = new int[ShadowAtlasLayout.UsualVisibleLights];

    /// <summary>By a lamp's slot: strength, softness, the kind of light, its first slice.</summary>
    private readonly Vector4[] m_AdditionalLightIndexToShadowParams = new Vector4[DrawCameraData.MaxAdditionalLights];

    private AdditionalLightsShadowPassData m_AdditionalLightsShadowPassData = null!;

    // Where shadows end, and the share of the way over which they fade.
    private float m_MaxShadowDistanceSq;
    /// <summary>
    /// Copied from the main light's cascade border, so lamps fade over the same share as the main
    /// light.
    /// </summary>
    private float m_CascadeBorder;

    // No larger than the slices need.
    private int renderTargetWidth;
    private int renderTargetHeight;

    /// <summary>
    /// Other kinds of light get 0, and so ShadowAtlasLayout.Request adds nothing for them.
    /// </summary>
    public static int GetPunctualLightShadowSlicesCount(LightType lightType) => lightType switch
    {
        LightType.Spot => 1,
        LightType.Point => ShadowAtlasLayout.CubeFaces,
        _ => 0,
    };

    /// <summary>
    /// The index must lie within visibleLights, as it is used before any test. In C# float.Epsilon
    /// is the smallest positive float, about 1.4e-45, so the last condition rejects only a strength
    /// that is practically zero.
    /// </summary>
    public static bool IsValidShadowCastingLight(in LightData lightData, int i)
    {
        Light? light = lightData.visibleLights[i].Light;
        return i != lightData.mainLightIndex && lightData.visibleLights[i].LightType != LightType.Directional
            && light != null && light.Shadows != LightShadows.None && MathF.Abs(light.ShadowStrength) >= 8 * float.Epsilon;
    }

    /// <summary>
    /// Gives 9 to 12 for the four listed widths and 8 for others; less 8, that is 0 to 4, which
    /// fits the lowest three bits of the hash.
    /// </summary>
    public static int ResolutionLog2ForHash(int resolution) => resolution is 512 or 1024 or 2048 or 4096 ? int.Log2(resolution) : 8;

    /// <summary>Counts what the lamps ask for, each kind in bits of its own: equal values need equal atlases.</summary>
    public static ulong ComputeShadowRequestHash(RenderingData renderingData)
    {
        ReadOnlySpan<VisibleLight> lights = renderingData.lightData.visibleLights;
        // Bits 0 to 2 hold the width, and counters start at bits 3, 11, 19, 27, 35, 43, 50 and 57.
        // The first five have eight bits and count to 255, the last three have seven and count to
        // 127. For a 2048 atlas with one soft point light at 512 the sum is 3 + 8 + 2048 + 2^35.
        ulong hash = (ulong)(ResolutionLog2ForHash(renderingData.shadowData.additionalLightsShadowmapWidth) - 8);
        for (int i = 0; i < lights.Length; i++)
        {
            if (!IsValidShadowCastingLight(renderingData.lightData, i))
                continue;
            hash += lights[i].LightType == LightType.Point ? 1ul << 3 : 0;
            hash += lights[i].Light!.Shadows == LightShadows.Soft ? 1ul << 11 : 0;
            // A light past the end of the list reads as 0 and, like any resolution not listed
            // here, adds nothing in this step.
            hash += renderingData.shadowData.resolution!.ElementAtOrDefault(i) switch
            {
                128 => 1ul << 19,
                256 => 1ul << 27,
                512 => 1ul << 35,
                1024 => 1ul << 43,
                2048 => 1ul << 50,
                4096 => 1ul << 57,
                _ => 0,
            };
        }
        return hash;
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_AdditionalLightsShadowPassData = frameData.Get<AdditionalLightsShadowPassData>();
        // Either reason leaves the frame without this pass, so the record is invalidated for
        // whoever reads it later.
        if (renderingData.shadowData is not { supportsAdditionalLightShadows: true, shadowDistance: > 0 }
            || renderingData.lightData.additionalLightsCount == 0)
        {
            m_AdditionalLightsShadowPassData.InValid();
            return;
        }
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, m_AdditionalLightsShadowPassData, hasSample: true, supportRenderPass: false, this);
    }

    /// <summary>
    /// The order matters: requests need the slots, placing needs the requests, extraction needs the
    /// placed squares, and the final matrices need the measured atlas. The lists and sizes found
    /// here stay in fields for LocalRenderFunction.
    /// </summary>
    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        ref ShadowData shadowData = ref m_RenderingData.shadowData;
        MapLights();
        CollectRequests();
        _layout.Place(shadowData.additionalLightsShadowmapWidth);

        DropSlicesFrom(0);
        // Lamps that AddLight skips or gives up keep this default, whose first slice of -1 marks
        // them as having no shadow.
        m_AdditionalLightIndexToShadowParams.AsSpan().Fill(c_DefaultShadowParams);
        for (int i = 0; i < m_RenderingData.lightData.visibleLights.Length; i++)
            AddLight(i);
        // Placed squares may still yield no slice, when culling finds no casters or extraction
        // fails. The setup then ends before a texture is declared.
        if (m_AdditionalLightsShadowSlices.Count == 0)
        {
            m_AdditionalLightsShadowPassData.InValid();
            return;
        }
        MeasureAtlas();
        MoveSlicesIntoAtlas();
        // Squared because the distance fade in SetReceiverConstants is computed from the squared
        // distance.
        m_MaxShadowDistanceSq = shadowData.shadowDistance * shadowData.shadowDistance;
        m_CascadeBorder = shadowData.mainLightShadowCascadeBorder;
        TextureDesc atlas = ShadowUtils.GetShadowTextureDescriptor(renderTargetWidth, renderTargetHeight, k_ShadowmapBufferBits);
        m_AdditionalLightsShadowPassData.additionalLightsShadowmap =
            m_Builder.ProduceResource(m_Builder.CreateTexture(atlas, k_AdditionalLightShadowMapTextureName, optimized: false));
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        ref ShadowData shadowData = ref m_RenderingData.shadowData;
        ReadOnlySpan<VisibleLight> lights = m_RenderingData.lightData.visibleLights;
        int main = m_RenderingData.lightData.mainLightIndex;
        // Softness of the main light counts too, as it is the starting value for the lamps below.
        // Testing main >= 0 first avoids indexing with a missing main light.
        bool anyIsSoft = main >= 0 && shadowData.supportsMainLightShadows && lights[main].Light!.Shadows == LightShadows.Soft;

        cmd.SetRenderTarget(m_AdditionalLightsShadowPassData.additionalLightsShadowmap!);
        // Cleared once before the loop: the slices share this target, and a clear between them
        // would erase those already drawn.
        cmd.ClearRenderTarget(ClearFlags.All, default);
        cmd.EnableShaderKeyword(ShaderKeywordStrings.CastingPunctualLightShadow);
        for (int i = 0; i < m_AdditionalLightsShadowSlices.Count; i++)
        {
            ShadowSliceData slice = m_AdditionalLightsShadowSlices[i];
            // The loop counts slices, while culling results and bias go by visible light; a point
            // light thus comes up six times with the same index.
            int index = VisibleLightOfSlice(i);
            // The resolution is that of the square really given, set in MoveSlicesIntoAtlas, not
            // the one requested, so the bias follows any halving.
            Vector4 bias = ShadowUtils.GetShadowBias(lights[index], index, shadowData, slice.projectionMatrix, slice.resolution);
            ShadowUtils.SetupShadowCasterConstantBuffer(cmd, lights[index], bias);
            ShadowUtils.RenderShadowSlice(cmd, context, slice, new ShadowDrawingSettings(m_RenderingData.cullResults, index) { Split = slice.splitData });
            anyIsSoft |= lights[index].Light!.Shadows == LightShadows.Soft;
        }
        cmd.EnableShaderKeyword(ShaderKeywordStrings.AdditionalLightShadows);
        SetReceiverConstants(cmd, anyIsSoft && shadowData.supportsSoftShadows);
    }

    /// <summary>
    /// Goes from slice to slot to visible light. If slice 7 belongs to slot 2, and slot 2 to
    /// visible light 3, the result is 3. The slot is never -1 here, since CollectRequests passes
    /// over lights without one.
    /// </summary>
    private int VisibleLightOfSlice(int slice) => m_AdditionalLightIndexToVisibleLightIndex[m_ShadowSliceToAdditionalLightIndex[slice]];

    private void MapLights()
    {
        ref LightData lightData = ref m_RenderingData.lightData;
        // Grows only, so entries past the current lights may be old; the loop rewrites those in
        // use.
        if (m_VisibleLightIndexToAdditionalLightIndex.Length < lightData.visibleLights.Length)
            m_VisibleLightIndexToAdditionalLightIndex = new int[lightData.visibleLights.Length];
        for (int i = 0; i < lightData.visibleLights.Length; i++)
        {
            int slot = lightData.SlotOf(i);
            // Lights whose slot lies beyond the shader arrays get -1 and throw no shadow, instead
            // of writing outside the fixed array.
            bool hasSlot = i != lightData.mainLightIndex && slot < m_AdditionalLightIndexToVisibleLightIndex.Length;
            m_VisibleLightIndexToAdditionalLightIndex[i] = hasSlot ? slot : -1;
            if (hasSlot)
                m_AdditionalLightIndexToVisibleLightIndex[slot] = i;
        }
    }

    private void CollectRequests()
    {
        ref LightData lightData = ref m_RenderingData.lightData;
        Vector3 camera = m_RenderingData.cameraData.camera.Transform.Position;
        List<int> resolutions = m_RenderingData.shadowData.resolution!;
        // Sized by the visible lights rather than the requests, because AddLight later asks
        // SlicesOf about lights that requested nothing.
        _layout.Begin(lightData.visibleLights.Length);
        // Position i in the resolutions belongs to visible light i, so the list must not be longer
        // than visibleLights. Lights beyond its end make no request.
        for (int i = 0; i < resolutions.Count; i++)
        {
            if (m_VisibleLightIndexToAdditionalLightIndex[i] < 0 || !IsValidShadowCastingLight(lightData, i))
                continue;
            ref readonly VisibleLight lamp = ref lightData.visibleLights[i];
            // Used only for ranking, where the nearer of two otherwise equal lamps goes first; the
            // square orders them alike without a root.
            float squareDistance = Vector3.DistanceSquared(lamp.LocalToWorld.Translation, camera);
            _layout.Request(i, lamp.LightType, resolutions[i], lamp.Light!.Shadows == LightShadows.Soft, squareDistance);
        }
    }

    private void MeasureAtlas()
    {
        (int right, int top) = (0, 0);
        // Takes in placed squares of lamps that AddLight left out as well, since the others keep
        // their positions. Three squares of 512 in a 2048 atlas lie at x = 0, 512 and 1024: right
        // is 1536 and top 512, giving a texture of 2048 x 512. At least one square exists here, so
        // neither edge is 0.
        foreach (ShadowResolutionRequest request in _layout.Placed)
        {
            right = Math.Max(right, request.offsetX + request.allocatedResolution);
            top = Math.Max(top, request.offsetY + request.allocatedResolution);
        }
        renderTargetWidth = (int)BitOperations.RoundUpToPowerOf2((uint)right);
        renderTargetHeight = (int)BitOperations.RoundUpToPowerOf2((uint)top);
    }

    /// <summary>A lamp gets all its slices or none: shaders find a face by counting from the first.</summary>
    private void AddLight(int index)
    {
        // Empty for a light that made no request or found no room. The second test skips lights
        // for which culling reports no caster bounds.
        ReadOnlySpan<ShadowResolutionRequest> requests = _layout.SlicesOf(index);
        if (requests.IsEmpty || !m_RenderingData.cullResults.TryGetShadowCasterBounds(index, out _))
            return;
        int slot = m_VisibleLightIndexToAdditionalLightIndex[index];
        int firstSlice = m_AdditionalLightsShadowSlices.Count;
        foreach (ref readonly ShadowResolutionRequest request in requests)
        {
            if (!TryExtractSlice(request, out ShadowSliceData slice))
            {
                // Takes back the faces already added. If a point light starts at slice 5 and its
                // fourth face fails, slices 5 to 7 go and the next lamp starts at 5 again.
                DropSlicesFrom(firstSlice);
                return;
            }
            // The three lists grow together, so that one index names the same slice in them.
            m_AdditionalLightsShadowSlices.Add(slice);
            m_ShadowSliceToAdditionalLightIndex.Add(slot);
            m_GlobalShadowSliceIndexToPerLightShadowSliceIndex.Add(request.perLightShadowSliceIndex);
        }

        ref ShadowData shadowData = ref m_RenderingData.shadowData;
        Light light = m_RenderingData.lightData.visibleLights[index].Light!;
        // Written only after the loop, when the slices are complete. Softness and kind can be read
        // from the first request because Request gives them alike to a lamp's slices. The last
        // component is the index of its first matrix in the array sent to shaders.
        m_AdditionalLightIndexToShadowParams[slot] = new Vector4(
            light.ShadowStrength,
            ShadowUtils.SoftShadowQualityToShaderProperty(light, shadowData.supportsSoftShadows && requests[0].softShadow, shadowData.softShadowQuality),
            requests[0].pointLightShadow ? LightTypeIdentifierInShadowParams_Point : LightTypeIdentifierInShadowParams_Spot,
            firstSlice);
    }

    /// <summary>
    /// Only ever shortens the lists: SetCount with a larger number would expose entries that were
    /// never written. With 0 it empties them and keeps their memory.
    /// </summary>
    private void DropSlicesFrom(int first)
    {
        CollectionsMarshal.SetCount(m_AdditionalLightsShadowSlices, first);
        CollectionsMarshal.SetCount(m_ShadowSliceToAdditionalLightIndex, first);
        CollectionsMarshal.SetCount(m_GlobalShadowSliceIndexToPerLightShadowSliceIndex, first);
    }

    /// <summary>
    /// Requires MeasureAtlas to have run, because the transform depends on the texture's final size
    /// and not on the larger square that the layout worked in.
    /// </summary>
    private void MoveSlicesIntoAtlas()
    {
        m_AdditionalLightShadowSliceIndexTo_WorldShadowMatrix.Clear();
        // A span over the list's own storage, so the changes below reach the stored structs. The
        // list must not grow or shrink while it is in use.
        Span<ShadowSliceData> slices = CollectionsMarshal.AsSpan(m_AdditionalLightsShadowSlices);
        for (int i = 0; i < slices.Length; i++)
        {
            ShadowResolutionRequest square = _layout.SlicesOf(VisibleLightOfSlice(i))[m_GlobalShadowSliceIndexToPerLightShadowSliceIndex[i]];
            (slices[i].offsetX, slices[i].offsetY, slices[i].resolution) = (square.offsetX, square.offsetY, square.allocatedResolution);
            // Comes after the offsets and resolution are set, as the slice is passed with its
            // square. The matrix is copied to the list only once this has changed it.
            ShadowUtils.ApplySliceTransform(ref slices[i], renderTargetWidth, renderTargetHeight);
            m_AdditionalLightShadowSliceIndexTo_WorldShadowMatrix.Add(slices[i].shadowTransform);
        }
    }

    /// <summary>
    /// Returns false if no view can be made, on which AddLight drops the lamp. Offsets and
    /// resolution stay 0 until MoveSlicesIntoAtlas. The widening of a cube face follows the
    /// allocated edge: a soft light in a 512 square gets 1 + 0.39 = 1.39 degrees, after halving to
    /// 256 it gets 2.03 + 0.85 = 2.88.
    /// </summary>
    private bool TryExtractSlice(in ShadowResolutionRequest request, out ShadowSliceData slice)
    {
        slice = default;
        return request.pointLightShadow
            ? ShadowUtils.ExtractPointLightMatrix(
                m_RenderingData.cullResults, m_RenderingData.shadowData, request.visibleLightIndex, (CubemapFace)request.perLightShadowSliceIndex,
                GetPointLightShadowFrustumFovBiasInDegrees(request.allocatedResolution, request.softShadow),
                out slice.shadowTransform, out slice.viewMatrix, out slice.projectionMatrix, out slice.splitData)
            : ShadowUtils.ExtractSpotLightMatrix(
                m_RenderingData.cullResults, m_RenderingData.shadowData, request.visibleLightIndex,
                out slice.shadowTransform, out slice.viewMatrix, out slice.projectionMatrix, out slice.splitData);
    }

    private void SetReceiverConstants(CommandBufferEx cmd, bool isSoft)
    {
        ShadowUtils.GetScaleAndBiasForLinearDistanceFade(m_MaxShadowDistanceSq, m_CascadeBorder, out float scale, out float bias);
        cmd.SetGlobalTexture(m_AdditionalLightsShadowmapID, m_AdditionalLightsShadowPassData.additionalLightsShadowmap!);
        // Sent in full, with the defaults of slots that have no shadow, so that values of an
        // earlier camera do not linger. The matrices below cover just the drawn slices.
        cmd.SetGlobalVectorArray(AdditionalShadowsConstantBuffer._AdditionalShadowParams, m_AdditionalLightIndexToShadowParams);
        cmd.SetGlobalMatrixArray(
            AdditionalShadowsConstantBuffer._AdditionalLightsWorldToShadow, CollectionsMarshal.AsSpan(m_AdditionalLightShadowSliceIndexTo_WorldShadowMatrix));
        cmd.SetGlobalVector(AdditionalShadowsConstantBuffer._AdditionalShadowFadeParams, new Vector4(scale, bias, 0, 0));
        // The rest serves soft filtering only; for hard shadows these globals keep whatever they
        // held before.
        if (!isSoft)
            return;
        Vector4 size = ShadowUtils.SizeOfMap(renderTargetWidth, renderTargetHeight);
        (float x, float y) = (size.X / 2, size.Y / 2);
        // Two offsets share a vector, so the pair of vectors holds the four corners (-x, -y), (x,
        // -y), (-x, y) and (x, y) around a sample.
        cmd.SetGlobalVector(AdditionalShadowsConstantBuffer._AdditionalShadowOffset0, new Vector4(-x, -y, x, -y));
        cmd.SetGlobalVector(AdditionalShadowsConstantBuffer._AdditionalShadowOffset1, new Vector4(-x, y, x, y));
        cmd.SetGlobalVector(AdditionalShadowsConstantBuffer._AdditionalShadowmapSize, size);
    }

    /// <summary>
    /// The field names double as shader property names through nameof, so renaming a field here
    /// breaks the link to the shaders.
    /// </summary>
    private static class AdditionalShadowsConstantBuffer
    {
        internal static readonly int _AdditionalLightsWorldToShadow = PropertyID.PropertyToID(nameof(_AdditionalLightsWorldToShadow));
        internal static readonly int _AdditionalShadowParams = PropertyID.PropertyToID(nameof(_AdditionalShadowParams));
        internal static readonly int _AdditionalShadowOffset0 = PropertyID.PropertyToID(nameof(_AdditionalShadowOffset0));
        internal static readonly int _AdditionalShadowOffset1 = PropertyID.PropertyToID(nameof(_AdditionalShadowOffset1));
        internal static readonly int _AdditionalShadowFadeParams = PropertyID.PropertyToID(nameof(_AdditionalShadowFadeParams));
        internal static readonly int _AdditionalShadowmapSize = PropertyID.PropertyToID(nameof(_AdditionalShadowmapSize));
    }
}
