/*
 * Sizes and describes shadow maps, works out how far casters are moved against false
 * self-shadowing, and draws casters into one slice of an atlas. Before RenderShadowSlice, a caller
 * has to send the bias from GetShadowBias with SetupShadowCasterConstantBuffer, because the
 * drawing sets only the depth bias, the viewport and the matrices. The remaining methods turn
 * light settings into numbers for shaders. Nothing is remembered between calls apart from one fact
 * about the device.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What the passes that draw shadow maps share: the maps, the biases, the drawing of a slice.</summary>
public static partial class ShadowUtils
{
    /// <summary>Of the depth, while casters are drawn: in steps of the depth buffer, and by slope.</summary>
    internal const float CasterDepthBias = 1;
    internal const float CasterSlopeBias = 2.5f;

    /// <summary>
    /// Read once when the class is initialised. It picks point sampling on Metal devices that
    /// cannot filter shadow maps.
    /// </summary>
    private static readonly bool m_ForceShadowPointSampling =
        GraphicsCapabilities.Current is { Api: GraphicsApi.Metal, FiltersShadowMaps: false };

    /// <summary>The largest edge, by halving, at which so many squares fit.</summary>
    public static int GetMaxTileResolutionInAtlas(int atlasWidth, int atlasHeight, int tileCount)
    {
        // For four tiles in 2048 by 2048, 2048 gives 1 and 1024 gives 4, so 1024 is returned. The
        // loop also ends at 1, so that result alone does not prove that the tiles fit. An edge of
        // 0 returns 0 without dividing.
        int resolution = Math.Min(atlasWidth, atlasHeight);
        while (resolution > 1 && atlasWidth / resolution * atlasHeight / resolution < tileCount)
            resolution >>= 1;
        return resolution;
    }

    public static TextureDesc GetShadowTextureDescriptor(int width, int height, int bits)
    {
        GraphicsCapabilities device = GraphicsCapabilities.Current;
        // Comparing samplers need both the shadow map format and an API other than OpenGL ES 2;
        // otherwise shaders read plain depths.
        bool compares = RenderingUtils.SupportsRenderTextureFormat(RenderTextureFormat.Shadowmap) && device.Api != GraphicsApi.OpenGLES2;
        var descriptor = new RenderTextureDescriptor(width, height, GraphicsFormat.None)
        {
            DepthStencilFormat = bits <= 16 ? GraphicsFormat.D16UNorm : bits <= 24 ? GraphicsFormat.D24UNorm : GraphicsFormat.D32Float,
            ShadowSamplingMode = compares ? ShadowSamplingMode.CompareDepths : ShadowSamplingMode.None,
        };
        return new TextureDesc(descriptor) { filterMode = m_ForceShadowPointSampling ? FilterMode.Point : FilterMode.Bilinear };
    }

    /// <summary>How far casters are moved, in world units: along the light, and along their normals.</summary>
    public static Vector4 GetShadowBias(
        in VisibleLight shadowLight, int shadowLightIndex, in ShadowData shadowData, in Matrix4x4 lightProjectionMatrix, float shadowResolution)
    {
        // The cast turns a negative index into a huge one, so one comparison covers both ends. A
        // bad index gives a warning and unmoved casters, not an exception.
        if (shadowData.bias is null || (uint)shadowLightIndex >= (uint)shadowData.bias.Count)
        {
            Log.Warning($"{shadowLightIndex} is not a valid light index.");
            return Vector4.Zero;
        }

        Light? light = shadowLight.Light;
        bool isSoft = light != null && light.Shadows == LightShadows.Soft;
        // World size of one texel, which makes the bias settings independent of resolution. For a
        // directional light with M11 = 0.1, the map is 20 units wide, or about 0.0195 per texel at
        // 1024. Soft shadows of medium quality multiply that by 2.5, so a depth bias of 1 gives
        // about -0.049.
        float texel = GetFrustumSize(shadowLight, lightProjectionMatrix, (int)shadowResolution, isSoft) / shadowResolution;
        if (isSoft && shadowData.supportsSoftShadows)
            texel *= GetFilterRadius(light!);
        Vector4 bias = shadowData.bias[shadowLightIndex];
        // Negative values move casters away from the light and inwards along their normals. Point
        // lights get no normal bias.
        return new Vector4(-bias.X * texel, shadowLight.LightType == LightType.Point ? 0 : -bias.Y * texel, 0, 0);
    }

    public static void SetupShadowCasterConstantBuffer(CommandBufferEx cmd, in VisibleLight shadowLight, Vector4 shadowBias)
    {
        cmd.SetGlobalVector(PassShaderPropertyId._ShadowBias, shadowBias);
        SetupShadowCasterLight(cmd, shadowLight);
    }

    /// <summary>Draws the casters into a slice of the atlas that is bound.</summary>
    public static void RenderShadowSlice(
        CommandBufferEx cmd, RenderPipelineContext context, in ShadowSliceData shadowSliceData, in ShadowDrawingSettings settings,
        in Matrix4x4 proj, in Matrix4x4 view)
    {
        cmd.SetGlobalDepthBias(CasterDepthBias, CasterSlopeBias);
        cmd.SetViewport(new Rect(shadowSliceData.offsetX, shadowSliceData.offsetY, shadowSliceData.resolution, shadowSliceData.resolution));
        cmd.SetViewProjectionMatrices(view, proj);
        // The draw below goes straight to the context, so the state recorded so far has to be
        // submitted first or the slice would be drawn with older settings.
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawShadows(settings);
        cmd.DisableScissorRect();
        context.ExecuteCommandBufferAutoAsync(cmd);
        // Only recorded here: it takes effect when the caller next executes the command buffer.
        cmd.SetGlobalDepthBias(0, 0);
    }

    public static void RenderShadowSlice(
        CommandBufferEx cmd, RenderPipelineContext context, in ShadowSliceData shadowSliceData, in ShadowDrawingSettings settings) =>
        RenderShadowSlice(cmd, context, shadowSliceData, settings, shadowSliceData.projectionMatrix, shadowSliceData.viewMatrix);

    /// <summary>The softness that shaders filter with: 0 for hard shadows, else the quality.</summary>
    public static float SoftShadowQualityToShaderProperty(Light light, bool softShadowsEnabled, int pipelineQuality)
    {
        if (!softShadowsEnabled)
            return 0;
        // Without the component the result is 1, whatever the pipeline's quality. With it, the
        // result is at least 1, so that 0 keeps meaning hard shadows.
        if (!light.GameObject.TryGetComponent(out DrovanAdditionalLightData? data))
            return 1;
        return Math.Max(data.softShadowQuality == SoftShadowQuality.UsePipelineSettings ? pipelineQuality : (int)data.softShadowQuality, 1);
    }

    /// <summary>For squared distances: times the scale plus the bias they give 0 where the border begins, and 1 where it ends.</summary>
    public static void GetScaleAndBiasForLinearDistanceFade(float fadeDistance, float border, out float scale, out float bias)
    {
        const float step = 1000;
        // Hardly any border would divide by almost zero below, so a steep ramp takes its place: 0
        // at the fade distance and 1 at 0.001 beyond it.
        if (border < 0.0001f)
        {
            scale = step;
            bias = -step * fadeDistance;
            return;
        }
        // The border is a share of the plain distance, hence the square. With a squared distance
        // of 100 and a border of 0.5, near is 25, the scale 1/75 and the bias -1/3: 25 gives 0 and
        // 100 gives 1.
        float near = (1 - border) * (1 - border) * fadeDistance;
        scale = 1 / (fadeDistance - near);
        bias = -near / (fadeDistance - near);
    }

    internal static void SetupShadowCasterLight(CommandBufferEx cmd, in VisibleLight shadowLight)
    {
        // Matrices here act on row vectors, so the third row is the light's z axis in the world.
        // Negated, it points back towards the light; w is 0 for a direction and 1 for a position.
        Matrix4x4 pose = shadowLight.LocalToWorld;
        cmd.SetGlobalVector(ShaderPropertyId._LightDirection, new Vector4(-pose.M31, -pose.M32, -pose.M33, 0));
        cmd.SetGlobalVector(PassShaderPropertyId._LightPosition, new Vector4(pose.Translation, 1));
    }

    /// <summary>As shaders take the size of a map: the size of a texel, then the pixels.</summary>
    internal static Vector4 SizeOfMap(int width, int height) => new(1f / width, 1f / height, width, height);

    /// <summary>
    /// World extent that GetShadowBias divides by the resolution. Directional lights give the full
    /// width of their projection, while spot and point lights give half the width at the end of
    /// their range. Other types warn and give 0, which leaves their casters unmoved.
    /// </summary>
    private static float GetFrustumSize(in VisibleLight light, in Matrix4x4 projection, int resolution, bool isSoft)
    {
        switch (light.LightType)
        {
            case LightType.Directional:
                return 2 / projection.M11;
            case LightType.Spot:
                return MathF.Tan(float.DegreesToRadians(light.SpotAngle / 2)) * light.Range;
            case LightType.Point:
                // A cube face spans 90 degrees, and the point light pass widens it by an amount
                // that depends on resolution and softness. The bias has to count that in to match
                // the texels.
                float angle = 90 + AdditionalLightsShadowPass.GetPointLightShadowFrustumFovBiasInDegrees(resolution, isSoft);
                return MathF.Tan(float.DegreesToRadians(angle / 2)) * light.Range;
            default:
                Log.Warning("Only point, spot and directional shadow casters are supported.");
                return 0;
        }
    }

    /// <summary>In texels.</summary>
    private static float GetFilterRadius(Light light) =>
        (light.GameObject.TryGetComponent(out DrovanAdditionalLightData? data) ? data.softShadowQuality : SoftShadowQuality.Medium) switch
        {
            SoftShadowQuality.Low => 1.5f,
            SoftShadowQuality.High => 3.5f,
            _ => 2.5f,
        };
}
