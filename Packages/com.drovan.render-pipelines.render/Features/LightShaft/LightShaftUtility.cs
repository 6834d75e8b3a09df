/*
 * Holds the arithmetic and the blur loop that both light shaft passes share. PrepareLightShaftData
 * turns the volume's settings and the light's direction into shader vectors once per frame, and
 * RadialBlur later reads them from the same record.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public static class LightShaftUtility
{
    /// <summary>
    /// An override shorter than this counts as no direction, since normalising a zero vector gives
    /// NaN.
    /// </summary>
    private const float ShortestDirection = 0.00001f;

    internal static readonly int _LightShaftParameters = PropertyID.PropertyToID(nameof(_LightShaftParameters));
    internal static readonly int _RadialBlurParameters = PropertyID.PropertyToID(nameof(_RadialBlurParameters));
    internal static readonly int _TextureSpaceBlurOrigin = PropertyID.PropertyToID(nameof(_TextureSpaceBlurOrigin));

    /// <summary>Fills the record, which is valid afterwards when the light stands in front of the camera.</summary>
    public static void PrepareLightShaftData(LightShaft shaft, LightShaftPassData m_LightShaftParameters, RenderingData renderingData)
    {
        // Z is the number of the blur pass, which RadialBlur replaces each time round.
        m_LightShaftParameters.radialBlurParameters =
            new Vector4(shaft.lightShaftBlurNumSamples.Value, shaft.lightShaftFirstPassDistance.Value, 0, shaft.bloomMaxBrightness.Value);
        m_LightShaftParameters.bloomTintAndThreshold = shaft.bloomTint.Value.ToVector4() with { W = shaft.bloomThreshold.Value };
        m_LightShaftParameters.lightShaftParameters =
            new Vector4(1 / shaft.occlusionDepthRange.Value, shaft.bloomScale.Value, 1, shaft.occlusionMaskDarkness.Value);

        Vector3 given = shaft.lightShaftOverrideDirection.Value;
        Vector3 direction = given.Length() > ShortestDirection ? Vector3.Normalize(given) : Vector3.Zero;
        // The main light wins unless the override is on; without a main light the given direction
        // remains, which may be zero.
        if (!shaft.useOverrideDirection.Value)
            direction = ExponentialHeightFogUtils.TowardsMainLight(renderingData) ?? direction;
        CameraData cameraData = renderingData.cameraData;
        // A W of 0 makes this a direction, so the camera's position has no effect and the light is
        // endlessly far away.
        Vector4 clip = Vector4.Transform(new Vector4(direction, 0), cameraData.viewMatrix * Projections.ForDevice(cameraData.projectionMatrix));
        // A zero direction gives a W of 0 and so counts as invalid too; the origin below has a
        // meaning only when this is true.
        m_LightShaftParameters.isValid = clip.W > 0;
        // From -1..1 to 0..1: a quotient of 0.5 becomes 0.75.
        m_LightShaftParameters.textureSpaceBlurOrigin = clip.AsVector2() / clip.W * 0.5f + new Vector2(0.5f);
    }

    /// <summary>Blurs towards the light, to and fro between two textures. Gives the index of the one that holds the result.</summary>
    public static int RadialBlur(
        LightShaftPassData lightShaftParameters, TextureResource[] lightShaftTextures, CommandBufferEx cmd, Material lightShaftMaterial,
        int NumPasses, int LightShaftBlurPassID, int SourceTextureID, int RadialBlurParametersID, int TextureSpaceBlurOriginID, int prevTargetIndex)
    {
        lightShaftMaterial.SetVector(TextureSpaceBlurOriginID, new Vector4(lightShaftParameters.textureSpaceBlurOrigin, 0, 0));
        int current = prevTargetIndex;
        // From index 0, three passes write into 1, 0 and 1, and 1 is returned. With no passes the
        // start index comes back.
        for (int i = 0; i < NumPasses; i++, current = 1 - current)
        {
            cmd.SetGlobalTexture(SourceTextureID, lightShaftTextures[current]);
            cmd.SetGlobalVector(RadialBlurParametersID, lightShaftParameters.radialBlurParameters with { Z = i });
            cmd.SetScreenTarget(lightShaftTextures[1 - current], lightShaftTextures[1 - current].Size);
            cmd.DrawFullScreen(lightShaftMaterial, LightShaftBlurPassID);
        }
        return current;
    }
}
