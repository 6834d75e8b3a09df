/*
 * Records what shaders need to know of one camera: its lights, projection, screen sizes and
 * dynamic resolution, and the keywords its passes build on. SetupPreCameraConstants is the entry
 * for the constants and calls the light methods, SetPerCameraShaderVariables and
 * SetDynamicResStatus in turn; SetupPreCameraKeyword stands apart and touches keywords alone. The
 * values go into a command buffer and so take effect in the order of recording, whereas
 * SetupCamera is called on the render context directly.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What holds for one camera. Recorded by the camera's first pass.</summary>
public sealed partial class DrovanRenderPipeline
{
    /// <summary>Below this a distance has no reciprocal.</summary>
    private const float SmallestDistance = 8 * float.Epsilon;

    public static void SetupPreCameraConstants(RenderPipelineContext renderContext, RenderingData renderingData, DrawCameraData drawCameraData)
    {
        renderContext.Context.SetupCamera(renderingData.cameraData.camera);
        CommandBufferEx cmd = renderContext.CurrentCommandBufferEX;
        SetupMainLightConstants(cmd, renderingData, drawCameraData);
        SetupAdditionalLightConstants(cmd, renderingData, drawCameraData);
        SetPerCameraShaderVariables(cmd, renderingData);
        SetDynamicResStatus(cmd, drawCameraData);
        // Comes after the lights because Setup receives lightData, in which
        // SetupAdditionalLightConstants may just have stored its arrays. Without a manager the
        // keyword is switched off, so that one left on by an earlier camera does not last.
        if (renderingData.lightCookieManager is { } cookies)
            cookies.Setup(cmd, ref renderingData.lightData);
        else
            cmd.SetKeyword(ShaderKeywordStrings.LightCookies, false);
    }

    /// <summary>Everything that single passes switch on begins switched off.</summary>
    public static void SetupPreCameraKeyword(RenderPipelineContext context, RenderingData renderingData)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        // Without an asset of this pipeline the layers count as off. Both layer keywords below
        // follow this one answer.
        bool layers = asset is { } settings && settings.EnableRenderingLayerMasks();
        cmd.DisableShaderKeyword(ShaderKeywordStrings.EXPOSURE_ON);
        cmd.SetKeyword(ShaderKeywordStrings._GBUFFER_NORMALS_OCT, renderingData.accurateGbufferNormals);
        cmd.SetKeyword(ShaderKeywordStrings._RENDER_PASS_ENABLED, renderingData.useRenderPass);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.DBufferMRT3);
        cmd.DisableShaderKeyword(PassKeywordStrings._DEPTH_PREPASS);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.ScreenSpaceOcclusion);
        cmd.SetKeyword(ShaderKeywordStrings.LightLayers, layers);
        cmd.SetKeyword(ShaderKeywordStrings.WriteRenderingLayers, layers);
        cmd.DisableShaderKeyword(ShaderKeywordStrings._MAIN_LIGHT_SHADOWS);
        cmd.DisableShaderKeyword(ShaderKeywordStrings._MAIN_LIGHT_SHADOWS_CASCADE);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.AdditionalLightShadows);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.CastingPunctualLightShadow);
        cmd.DisableShaderKeyword(ShaderKeywordStrings._INSET_SHADOW_MAP);
        cmd.DisableShaderKeyword(ShaderKeywordStrings._CLUSTERED_RENDERING);
    }

    public static void SetPerCameraShaderVariables(CommandBufferEx cmd, RenderingData renderingData)
    {
        CameraData cameraData = renderingData.cameraData;
        Camera camera = cameraData.camera;
        GraphicsCapabilities device = GraphicsCapabilities.Current;
        float width = cameraData.pixelViewport.Width;
        float height = cameraData.pixelViewport.Height;
        // The scene view is drawn at full size whatever the render scale, so its scaled size
        // equals its viewport.
        float scale = cameraData.cameraType == CameraType.SceneView ? 1 : renderingData.renderScale;
        float scaledWidth = width * scale;
        float scaledHeight = height * scale;
        float near = camera.NearClipPlane;
        float far = camera.FarClipPlane;
        // A near plane at 0 gives 0 here instead of infinity, which would otherwise spread into
        // _ZBufferParams.
        float inverseNear = MathF.Abs(near) < SmallestDistance ? 0 : 1 / near;
        float inverseFar = MathF.Abs(far) < SmallestDistance ? 0 : 1 / far;
        // The sign turns negative only when both hold: the camera draws into a texture, and the
        // device counts texture rows from the top.
        float flip = camera.TargetTexture != null && device.TextureOriginAtTop ? -1 : 1;

        cmd.SetGlobalVector(ShaderPropertyId._ProjectionParams, new Vector4(flip, near, far, inverseFar));
        cmd.SetGlobalVector(ShaderPropertyId._WorldSpaceCameraPos, new Vector4(camera.Transform.Position, 0));
        cmd.SetGlobalVector(ShaderPropertyId._ScreenParams, new Vector4(width, height, 1 + 1 / width, 1 + 1 / height));
        cmd.SetGlobalVector(
            ShaderPropertyId._ScaledScreenParams, new Vector4(scaledWidth, scaledHeight, 1 + 1 / scaledWidth, 1 + 1 / scaledHeight));
        // With near 0.5 and far 100 the first two arguments are -199 and 200. Unreversed, the
        // result is (-199, 200, -1.99, 2): 1 / (z * depth + w) gives 0.5 at depth 0 and 100 at
        // depth 1.
        cmd.SetGlobalVector(ShaderPropertyId._ZBufferParams, GetZBufferParams(1 - far * inverseNear, far * inverseNear, inverseFar, device.ReversedDepth));
        cmd.SetGlobalVector(
            ShaderPropertyId.eng_OrthoParams,
            new Vector4(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize, 0, camera.Orthographic ? 1 : 0));
        cmd.SetGlobalVector(ShaderPropertyId._ScreenSize, new Vector4(width, height, 1 / width, 1 / height));
        // Half scale gives -log2(2) = -1 and a factor of 0.5, which selects sharper mips. A scale
        // above 1 would give a positive bias; Min holds it at 0, with a factor of 1.
        float mipBias = MathF.Min(-MathF.Log2(width / scaledWidth), 0);
        cmd.SetGlobalVector(ShaderPropertyId._GlobalMipBias, new Vector4(mipBias, MathF.Pow(2, mipBias), 0, 0));
    }

    public static void SetDynamicResStatus(CommandBufferEx cmd, DrawCameraData drawCameraData)
    {
        Vector2Int size = drawCameraData.currentDrsScreenSize;
        cmd.SetGlobalFloat(ShaderPropertyId._currentDrsScale, drawCameraData.currentDrsScale);
        // The sides are integers, so the float literal is needed: 1 / size.X would be cut to 0 for
        // any side above 1.
        cmd.SetGlobalVector(ShaderPropertyId._currentDrsScreenSize, new Vector4(size.X, size.Y, 1f / size.X, 1f / size.Y));
    }

    /// <summary>The numbers by which shaders turn a stored depth into a distance.</summary>
    private static Vector4 GetZBufferParams(float z0, float z1, float inverseFar, bool reversed)
    {
        // Reversed depth is 1 at the near plane, so the pair must change with it: -199 and 200
        // become 199 and 1. The tuple reads both old values before it writes; two separate
        // assignments would add the already negated z0.
        if (reversed)
            (z0, z1) = (-z0, z1 + z0);
        return new Vector4(z0, z1, z0 * inverseFar, z1 * inverseFar);
    }
}
