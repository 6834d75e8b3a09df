/*
 * Turns the visible lights into constants and records them for a camera's shaders. The main light
 * fills single vectors, the additional lights fill parallel arrays in drawCameraData, and both go
 * through InitializeLightConstants_Common, which leaves distance and cone fading to
 * GetLightAttenuationAndSpotDirection. The additional arrays leave out the main light, so
 * SetupPerObjectLightIndices has to renumber the culling results in the same way. The two
 * numberings must be changed together.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The lights as shaders see them.</summary>
public sealed partial class DrovanRenderPipeline
{
    /// <summary>Without a light the defaults are recorded, so that the last light that goes out leaves no trace.</summary>
    public static void SetupMainLightConstants(CommandBufferEx cmd, RenderingData renderingData, DrawCameraData drawCameraData)
    {
        // All six results are written even without a main light, because a negative index returns
        // the defaults. Attenuation and spot direction are only kept in drawCameraData, not
        // recorded below.
        InitializeLightConstants_Common(
            renderingData.lightData.visibleLights, renderingData.lightData.mainLightIndex,
            out drawCameraData.lightPos, out drawCameraData.lightColor, out drawCameraData.lightAttenuation,
            out drawCameraData.lightSpotDir, out drawCameraData.lightOcclusionChannel, out uint layerMask);
        cmd.SetGlobalVector(ShaderPropertyId._MainLightPosition, drawCameraData.lightPos);
        cmd.SetGlobalVector(ShaderPropertyId._MainLightColor, drawCameraData.lightColor);
        cmd.SetGlobalVector(ShaderPropertyId._MainLightOcclusionProbes, drawCameraData.lightOcclusionChannel);
        cmd.SetGlobalInt(ShaderPropertyId._MainLightLayerMask, (int)layerMask);
    }

    public static void SetupAdditionalLightConstants(CommandBufferEx cmd, RenderingData renderingData, DrawCameraData drawCameraData)
    {
        ref LightData lightData = ref renderingData.lightData;
        ReadOnlySpan<VisibleLight> lights = lightData.visibleLights;
        // Only the counts are recorded here. The arrays keep their old contents, which a count of
        // 0 tells shaders not to read.
        if (lights.IsEmpty || lightData.additionalLightsCount == 0)
        {
            cmd.SetGlobalVector(PassShaderPropertyId._AdditionalLightsCount, Vector4.Zero);
            cmd.SetGlobalInteger(PassShaderPropertyId._AdditionalLightsInUse, 0);
            return;
        }

        int count = 0;
        // i walks the visible lights and count the filled places, so the arrays have no gap: with
        // four lights and the main one at 1, lights 0, 2 and 3 land in 0, 1 and 2. Places from
        // count on are not cleared and may hold lights of an earlier call.
        for (int i = 0; i < lights.Length && count < DrawCameraData.MaxAdditionalLights; i++)
        {
            if (i == lightData.mainLightIndex)
                continue;
            InitializeLightConstants_Common(
                lights, i,
                out drawCameraData.m_AdditionalLightPositions[count], out drawCameraData.m_AdditionalLightColors[count],
                out drawCameraData.m_AdditionalLightAttenuations[count], out drawCameraData.m_AdditionalLightSpotDirections[count],
                out drawCameraData.m_AdditionalLightOcclusionProbeChannels[count], out uint layerMask);
            // Keeps the bits and not the number, since the array holds floats: mask 1 becomes
            // about 1.4e-45, not 1.0. A numeric conversion would round masks that need more than
            // 24 bits.
            drawCameraData.m_AdditionalLightRenderingLayerMasks[count] = BitConverter.UInt32BitsToSingle(layerMask);
            count++;
        }
        // Whoever reads lightData later gets the same values as the shaders. Layer masks and probe
        // channels are not handed on.
        lightData.m_AdditionalLightPositions = drawCameraData.m_AdditionalLightPositions;
        lightData.m_AdditionalLightColors = drawCameraData.m_AdditionalLightColors;
        lightData.m_AdditionalLightAttenuations = drawCameraData.m_AdditionalLightAttenuations;
        lightData.m_AdditionalLightSpotDirections = drawCameraData.m_AdditionalLightSpotDirections;

        cmd.SetGlobalVectorArray(ShaderPropertyId._AdditionalLightsPosition, drawCameraData.m_AdditionalLightPositions);
        cmd.SetGlobalVectorArray(ShaderPropertyId._AdditionalLightsColor, drawCameraData.m_AdditionalLightColors);
        cmd.SetGlobalVectorArray(ShaderPropertyId._AdditionalLightsAttenuation, drawCameraData.m_AdditionalLightAttenuations);
        cmd.SetGlobalVectorArray(ShaderPropertyId._AdditionalLightsSpotDir, drawCameraData.m_AdditionalLightSpotDirections);
        cmd.SetGlobalFloatArray(ShaderPropertyId._AdditionalLightsLayerMasks, drawCameraData.m_AdditionalLightRenderingLayerMasks);
        int mostForPixel = lightData.asksEveryLamp ? lightData.additionalLightsCount : lightData.perObjectLightsCount;
        cmd.SetGlobalVector(PassShaderPropertyId._AdditionalLightsCount, new Vector4(mostForPixel, 0, 0, 0));
        // The call does more than count: with object lights it also rewrites the light index map
        // of the culling results.
        cmd.SetGlobalInteger(PassShaderPropertyId._AdditionalLightsInUse, SetupPerObjectLightIndices(renderingData));
        cmd.SetGlobalInteger(PassShaderPropertyId._AdditionalLightsByObject, lightData.usesObjectLights ? 1 : 0);
    }

    /// <summary>
    /// Makes objects' light lists name lights by their place in the arrays above, where the main light is left out.
    /// Gives the number of lights that can be named.
    /// </summary>
    public static int SetupPerObjectLightIndices(RenderingData renderingData)
    {
        ref LightData lightData = ref renderingData.lightData;
        // Without object lights the map is left as culling made it.
        if (!lightData.usesObjectLights)
            return lightData.additionalLightsCount;

        Span<int> map = renderingData.cullResults.LightIndexMap;
        int skipped = 0;
        int mapped = 0;
        for (int i = 0; i < map.Length; i++)
        {
            // From the place itself and not from the entry: a camera that is drawn twice would be mapped twice.
            bool isMain = i == lightData.mainLightIndex;
            // Lights beyond the smaller of the two limits are dropped, in the order of the map.
            bool isNamed = !isMain && mapped < Math.Min(lightData.perObjectLightsCount, lightData.additionalLightsCount);
            // With the main light at 1 and a limit of 2, a map of four becomes 0, -1, 1, -1: light
            // 2 moves down by the skipped place, and light 3 is over the limit. Without a main
            // light nothing is skipped.
            map[i] = isNamed ? i - skipped : -1;
            skipped += isMain ? 1 : 0;
            mapped += isNamed ? 1 : 0;
        }
        return mapped;
    }

    /// <summary>The constants of one light; an index below 0 gives the defaults.</summary>
    public static void InitializeLightConstants_Common(
        ReadOnlySpan<VisibleLight> lights, int lightIndex,
        out Vector4 lightPos, out Vector4 lightColor, out Vector4 lightAttenuation, out Vector4 lightSpotDir,
        out Vector4 lightOcclusionProbeChannel, out uint renderingLayerMask)
    {
        // The defaults come first because both early returns below rely on them.
        lightPos = k_DefaultLightPosition;
        lightColor = k_DefaultLightColor;
        lightAttenuation = k_DefaultLightAttenuation;
        lightSpotDir = k_DefaultLightSpotDirection;
        lightOcclusionProbeChannel = k_DefaultLightsProbeChannel;
        renderingLayerMask = 0;
        if (lightIndex < 0)
            return;

        ref readonly VisibleLight visible = ref lights[lightIndex];
        Matrix4x4 pose = visible.LocalToWorld;
        // w tells the two kinds apart: 0 marks a direction towards the light, 1 a position.
        lightPos = visible.LightType == LightType.Directional ? AgainstForward(pose) : new Vector4(pose.Translation, 1);
        lightColor = visible.FinalColor.ToVector4();
        Light? light = visible.Light;
        GetLightAttenuationAndSpotDirection(
            visible.LightType, visible.Range, pose, visible.SpotAngle, light != null ? light.InnerSpotAngle : null,
            out lightAttenuation, out lightSpotDir);
        // A visible light without a Light component keeps its place, colour and fading, but has
        // layer mask 0 and no probe channel.
        if (light == null)
            return;
        // Channel 2 gives (0, 0, 1, 0). Lights that are not mixed, or whose channel is outside 0
        // to 3, keep the default.
        if (light.IsMixed && light.OcclusionMaskChannel is >= 0 and < 4)
            lightOcclusionProbeChannel[light.OcclusionMaskChannel] = 1;
        renderingLayerMask = light.GetDrovanAdditionalLightData().m_RenderingLayers;
    }

    /// <summary>
    /// How a light fades: x and y with distance, over the last fifth of its range; z and w towards the edge of a spot light.
    /// Angles are in degrees.
    /// </summary>
    public static void GetLightAttenuationAndSpotDirection(
        LightType lightType, float lightRange, in Matrix4x4 lightLocalToWorldMatrix, float spotAngle, float? innerSpotAngle,
        out Vector4 lightAttenuation, out Vector4 lightSpotDir)
    {
        lightAttenuation = k_DefaultLightAttenuation;
        lightSpotDir = k_DefaultLightSpotDirection;
        if (lightType == LightType.Directional)
            return;

        const float fadeStart = 0.8f * 0.8f;
        float range = lightRange * lightRange;
        // Works on squared distances, which spares shaders a root. For range 10, X is 0.01 and Y
        // is 100 / 36, about 2.78: (1 - d² * X) * Y is 1 at distance 8 and 0 at 10. Z and W keep 0
        // and 1 for a point light, so the angle has no influence.
        lightAttenuation.X = 1 / MathF.Max(range, 0.0001f);
        lightAttenuation.Y = -range / (fadeStart * range - range);
        if (lightType != LightType.Spot)
            return;

        lightSpotDir = AgainstForward(lightLocalToWorldMatrix);
        float halfOuter = spotAngle / 2 * (MathF.PI / 180);
        // Without an inner angle the inner cone is derived from the outer one: an outer angle of
        // 60 degrees has a half of 30 and gives an inner half of about 22.5.
        float halfInner = innerSpotAngle is { } inner ? inner / 2 * (MathF.PI / 180) : MathF.Atan(MathF.Tan(halfOuter) * 46 / 64);
        float cosOuter = MathF.Cos(halfOuter);
        // The floor limits the factor to 1000 when both angles are equal. For angles of 60 and 30
        // degrees Z is about 10.01 and W about -8.67, so cos * Z + W is 0 at the outer edge and 1
        // at the inner.
        float inverseSpread = 1 / MathF.Max(MathF.Cos(halfInner) - cosOuter, 0.001f);
        lightAttenuation.Z = inverseSpread;
        lightAttenuation.W = -cosOuter * inverseSpread;
    }

    /// <summary>
    /// The third row of the matrix is the local z axis. It is negated but not normalised, so a
    /// scale in the pose would carry over.
    /// </summary>
    private static Vector4 AgainstForward(in Matrix4x4 pose) => new(-pose.M31, -pose.M32, -pose.M33, 0);
}
