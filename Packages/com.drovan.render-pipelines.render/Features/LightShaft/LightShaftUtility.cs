using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public static class LightShaftUtility
{
    private const float ShortestDirection = 0.00001f;

    internal static readonly int _LightShaftParameters = PropertyID.PropertyToID(nameof(_LightShaftParameters));
    internal static readonly int _RadialBlurParameters = PropertyID.PropertyToID(nameof(_RadialBlurParameters));
    internal static readonly int _TextureSpaceBlurOrigin = PropertyID.PropertyToID(nameof(_TextureSpaceBlurOrigin));

    /// <summary>Fills the record, which is valid afterwards when the light stands in front of the camera.</summary>
    public static void PrepareLightShaftData(LightShaft shaft, LightShaftPassData data, RenderingData renderingData)
    {
        data.radialBlurParameters =
            new Vector4(shaft.lightShaftBlurNumSamples.Value, shaft.lightShaftFirstPassDistance.Value, 0, shaft.bloomMaxBrightness.Value);
        data.bloomTintAndThreshold = shaft.bloomTint.Value.ToVector4() with { W = shaft.bloomThreshold.Value };
        data.lightShaftParameters = new Vector4(1 / shaft.occlusionDepthRange.Value, shaft.bloomScale.Value, 1, shaft.occlusionMaskDarkness.Value);

        Vector3 given = shaft.lightShaftOverrideDirection.Value;
        Vector3 direction = given.Length() > ShortestDirection ? Vector3.Normalize(given) : Vector3.Zero;
        if (!shaft.useOverrideDirection.Value)
            direction = ExponentialHeightFogUtils.TowardsMainLight(renderingData) ?? direction;
        CameraData cameraData = renderingData.cameraData;
        Vector4 clip = Vector4.Transform(new Vector4(direction, 0), cameraData.viewMatrix * Projections.ForDevice(cameraData.projectionMatrix));
        data.isValid = clip.W > 0;
        data.textureSpaceBlurOrigin = clip.AsVector2() / clip.W * 0.5f + new Vector2(0.5f);
    }

    /// <summary>Blurs towards the light, to and fro between two textures. Gives the index of the one that holds the result.</summary>
    public static int RadialBlur(
        LightShaftPassData lightShaftParameters, TextureResource[] lightShaftTextures, CommandBufferEx cmd, Material lightShaftMaterial,
        int NumPasses, int LightShaftBlurPassID, int prevTargetIndex)
    {
        lightShaftMaterial.SetVector(_TextureSpaceBlurOrigin, new Vector4(lightShaftParameters.textureSpaceBlurOrigin, 0, 0));
        int current = prevTargetIndex;
        for (int i = 0; i < NumPasses; i++, current = 1 - current)
        {
            cmd.SetGlobalTexture(ShaderPropertyId._SourceTexture, lightShaftTextures[current]);
            cmd.SetGlobalVector(_RadialBlurParameters, lightShaftParameters.radialBlurParameters with { Z = i });
            cmd.SetScreenTarget(lightShaftTextures[1 - current], lightShaftTextures[1 - current].Size);
            cmd.DrawFullScreen(lightShaftMaterial, LightShaftBlurPassID);
        }
        return current;
    }
}
