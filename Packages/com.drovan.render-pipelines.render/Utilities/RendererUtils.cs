using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Prepares a camera before its passes are recorded, step by step: volumes, culling, lights, shadows, targets. Some of it
/// also serves passes while they run.
/// </summary>
public static partial class RendererUtils
{
    /// <summary>Works out the volume settings where the camera feels them and makes them the current ones.</summary>
    public static void UpdateVolume(CameraData cameraData)
    {
        Camera camera = cameraData.camera;
        camera.GetVolumeLayerMaskAndTrigger(camera.GetComponent<DrovanAdditionalCameraData>(), out int layerMask, out Transform trigger);
        VolumeStack stack = cameraData.volumeStack!;
        VolumeManager.Update(stack, trigger, layerMask);
        VolumeManager.Stack = stack;
    }

    /// <summary>False when the camera cannot draw; then the last results stay.</summary>
    public static bool Cull(FrameGraphRenderer renderer, RenderContext context, CameraData cameraData)
    {
        if (!TryGetCullingParameters(cameraData, out CullingParameters parameters))
            return false;
        SetupCullingParameters(ref parameters, renderer.renderingData);
        renderer.renderingData.cullResults = context.Cull(parameters);
        return true;
    }

    public static void PrepareLightData(ref LightData lightData, RenderingData renderingData, FrameGraphRendererData rendererAsset)
    {
        lightData.lightSource = renderingData.cullResults;
        ReadOnlySpan<VisibleLight> lights = lightData.visibleLights;
        lightData.mainLightIndex = GetMainLightIndex(lights);
        lightData.isAdditionalLightsEnabled = false;
        lightData.additionalLightsCount = 0;
        if (!rendererAsset.GetRenderFeatureData<AdditionalLightsFeature, AdditionalLightsFeatureData>(out AdditionalLightsFeatureData? data))
            return;

        AdditionalLightsUsage usage = data.additionalLightsUsage;
        lightData.isAdditionalLightsEnabled = usage switch
        {
            AdditionalLightsUsage.Disable => false,
            AdditionalLightsUsage.PerObjectLight => data.perObjectLightsCount > 0,
            _ => true,
        };
        if (!lightData.isAdditionalLightsEnabled)
            return;
        lightData.additionalLightsUsage = usage;
        lightData.asksEveryLamp = usage != AdditionalLightsUsage.PerObjectLight && !TileGrid.Fits(renderingData.cameraData.camera);
        lightData.perObjectLightsCount = data.perObjectLightsCount;
        int others = lights.Length - (lightData.mainLightIndex >= 0 ? 1 : 0);
        lightData.additionalLightsCount = Math.Min(others, DrawCameraData.MaxAdditionalLights);
    }

    /// <summary>The scene's sun if it shines here, else the brightest directional light; -1 for none.</summary>
    public static int GetMainLightIndex(ReadOnlySpan<VisibleLight> visibleLights)
    {
        Light? sun = SceneLighting.Sun;
        int brightest = -1;
        float best = 0;
        for (int i = 0; i < visibleLights.Length; i++)
        {
            Light? light = visibleLights[i].Light;
            if (light == null)
                break; // entries without a light object come last
            if (visibleLights[i].LightType != LightType.Directional)
                continue;
            if (ReferenceEquals(light, sun))
                return i;
            if (light.Intensity <= best)
                continue;
            best = light.Intensity;
            brightest = i;
        }
        return brightest;
    }

    /// <summary>Whether the camera's renderer has an active feature of exactly this class in this frame.</summary>
    public static bool GetFeatureStatus<T>(RenderingData renderingData) where T : FrameGraphRenderFeature =>
        renderingData.renderFeatureSet.Contains(typeof(T));

    public static bool GetFeatureStatus<T>(FrameGraphRendererData? rendererData) where T : FrameGraphRenderFeature =>
        rendererData != null && rendererData.GetFeatureStatus<T>();

    /// <summary>What an opaque pass clears: the sky covers the colours by itself.</summary>
    public static ClearFlags GetCameraClearFlag(CameraData cameraData)
    {
        if (cameraData.renderType == CameraRenderType.Overlay)
            return ClearFlags.DepthStencil;
        return cameraData.camera.ClearMode switch
        {
            CameraClearMode.Nothing => ClearFlags.None,
            CameraClearMode.Depth => ClearFlags.DepthStencil,
            CameraClearMode.Skybox when SceneLighting.Skybox != null => ClearFlags.DepthStencil,
            _ => ClearFlags.All,
        };
    }

    /// <summary>About pictures that are drawn; the camera data's test of the same name is about pictures that are read.</summary>
    public static bool IsCameraProjectionMatrixFlipped(Camera camera, bool renderingToBackBufferTarget) =>
        GraphicsCapabilities.Current.TextureOriginAtTop && (!renderingToBackBufferTarget || camera.TargetTexture != null);

    /// <summary>Records the camera's matrices for the draws that follow.</summary>
    public static void SetCameraViewProjMatrices(CommandBufferEx cmd, RenderingData renderingData, bool renderingToBackBufferTarget)
    {
        CameraData cameraData = renderingData.cameraData;
        bool flipped = IsCameraProjectionMatrixFlipped(cameraData.camera, renderingToBackBufferTarget);
        cmd.SetGlobalVector(ShaderPropertyId._ScaleBiasRt, flipped ? new Vector4(-1, 1, -1, 1) : new Vector4(1, 0, 1, 1));

        Matrix4x4 view = cameraData.viewMatrix;
        Matrix4x4 projection = cameraData.projectionMatrix;
        Matrix4x4 inverseView = Inverse(view);
        Matrix4x4 inverseProjection = Inverse(Projections.ForDevice(projection));
        Matrix4x4 worldToCamera = view * Matrix4x4.CreateScale(1, 1, -1);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_WorldToCamera, worldToCamera);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_CameraToWorld, Inverse(worldToCamera));
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixInvV, inverseView);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixInvP, inverseProjection);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixInvVP, inverseProjection * inverseView);

        if (UsesTemporalAA(renderingData))
            projection = cameraData.jitteredProjectionMatrix;
        cmd.SetGlobalMatrix(ShaderPropertyId._ScreenToWorld, ScreenToWorld(renderingData.rendererColorTargetDescriptor, view, projection));
        cmd.SetViewProjectionMatrices(view, projection);
    }

    /// <summary>Not an overlay: its depth and motion say nothing of the picture below it, which a second history would smear.</summary>
    internal static bool UsesTemporalAA(RenderingData renderingData) =>
        renderingData.antiAliasingMethod == AntiAliasingMethod.TAA && GetFeatureStatus<TemporalAAFeature>(renderingData)
        && renderingData.cameraData.renderType != CameraRenderType.Overlay;

    /// <summary>Zero when there is no inverse.</summary>
    internal static Matrix4x4 Inverse(in Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out Matrix4x4 inverse) ? inverse : default;

    /// <summary>The inverse of the product would lose the small numbers of the projection beside the large ones of a far place.</summary>
    internal static Matrix4x4 ClipToWorld(in Matrix4x4 view, in Matrix4x4 projection) => Inverse(projection) * Inverse(view);

    /// <summary>Goes by how the view has changed and not through the world: a camera at rest stays exactly where it is.</summary>
    internal static Matrix4x4 ClipToLastClip(in Matrix4x4 view, in Matrix4x4 projection, in Matrix4x4 lastView, in Matrix4x4 lastProjection)
    {
        Matrix4x4 viewToLastView = Matrix4x4.Identity + Inverse(view) * (lastView - view);
        return Inverse(projection) * viewToLastView * lastProjection;
    }

    private static bool TryGetCullingParameters(CameraData cameraData, out CullingParameters parameters) =>
        CullingParameters.TryGet(cameraData.camera, out parameters);

    private static void SetupCullingParameters(ref CullingParameters parameters, RenderingData renderingData) =>
        parameters.ShadowDistance = renderingData.shadowData.shadowDistance;

    /// <summary>From pixels and depth, 0 to 1, into the world.</summary>
    private static Matrix4x4 ScreenToWorld(in RenderTextureDescriptor target, in Matrix4x4 view, in Matrix4x4 projection)
    {
        float halfWidth = target.Width / 2f;
        float halfHeight = target.Height / 2f;
        var toScreen = new Matrix4x4(
            halfWidth, 0, 0, 0,
            0, halfHeight, 0, 0,
            0, 0, 1, 0,
            halfWidth, halfHeight, 0, 1);
        Matrix4x4 clip = Projections.ForDevice(projection);
        if (!GraphicsCapabilities.Current.ClipDepthFromZero)
            clip *= new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0.5f, 1);
        return ClipToWorld(view, clip * toScreen);
    }
}
