/*
 * Sets the shader globals that do not depend on a camera: ambient light, the reflection cube map,
 * layer limits and time. Render calls SetupPerFrameShaderConstants once a frame, before any camera
 * records its passes, and the values are then in place when the frame graph runs. SetTime derives
 * the time vectors from one reading of the clock, so they agree with each other.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What holds for all cameras of a frame. Set at once, not recorded.</summary>
public sealed partial class DrovanRenderPipeline
{
    /// <summary>
    /// Shaders get this number and its reciprocal; both are derived from here and so stay a pair.
    /// </summary>
    private const int RenderingLayerMax = 255;

    private static readonly GlobalKeyword SoftShadows = new(ShaderKeywordStrings._SHADOWS_SOFT);

    private static void SetupPerFrameShaderConstants()
    {
        SphericalHarmonicsL2 probe = SceneLighting.AmbientProbe;
        // Coefficient 0 of each channel is the probe's constant term, so this is the ambient light
        // without any direction, scaled like the reflections.
        Color ambient = new Color(probe[0, 0], probe[1, 0], probe[2, 0]) * SceneLighting.ReflectionIntensity;
        Shader.SetGlobalVector(ShaderPropertyId._GlossyEnvironmentColor, (GraphicsSettings.ColorSpace == ColorSpace.Gamma ? ambient.ToSrgb() : ambient).ToVector4());
        Shader.SetGlobalVector(ShaderPropertyId._GlossyEnvironmentCubeMap_HDR, SceneLighting.ReflectionDecodeValues);
        Shader.SetGlobalTexture(ShaderPropertyId._GlossyEnvironmentCubeMap, SceneLighting.Reflection);
        SetColor(ShaderPropertyId.eng_AmbientSky, SceneLighting.AmbientSkyColor);
        SetColor(ShaderPropertyId.eng_AmbientEquator, SceneLighting.AmbientEquatorColor);
        SetColor(ShaderPropertyId.eng_AmbientGround, SceneLighting.AmbientGroundColor);
        SetColor(ShaderPropertyId._SubtractiveShadowColor, SceneLighting.SubtractiveShadowColor);
        Shader.SetGlobalVector(ShaderPropertyId._RendererColor, Vector4.One);
        Shader.SetGlobalFloat(ShaderPropertyId._RenderingLayerMaxInt, RenderingLayerMax);
        Shader.SetGlobalFloat(ShaderPropertyId._RenderingLayerRcpMaxInt, 1f / RenderingLayerMax);
        Shader.SetGlobalInteger(ShaderPropertyId._DepthDownSampleFactor, 1);
        SetTime((float)Time.Now, Time.DeltaTime, Time.SmoothDeltaTime);
    }

    private static void SetTime(float t, float delta, float smoothDelta)
    {
        // At t = 40 this holds (2, 40, 80, 120). The sines and cosines below run from the slowest
        // to the full speed instead.
        Shader.SetGlobalVector(ShaderPropertyId._Time, new Vector4(t / 20, t, t * 2, t * 3));
        Shader.SetGlobalVector(ShaderPropertyId._SinTime, new Vector4(MathF.Sin(t / 8), MathF.Sin(t / 4), MathF.Sin(t / 2), MathF.Sin(t)));
        Shader.SetGlobalVector(ShaderPropertyId._CosTime, new Vector4(MathF.Cos(t / 8), MathF.Cos(t / 4), MathF.Cos(t / 2), MathF.Cos(t)));
        // A paused frame has a delta of 0 and gets a reciprocal of 0, not infinity; a delta of
        // 0.02 gives 50.
        Shader.SetGlobalVector(ShaderPropertyId.eng_DeltaTime, new Vector4(delta, Reciprocal(delta), smoothDelta, Reciprocal(smoothDelta)));
        Shader.SetGlobalVector(ShaderPropertyId._TimeParameters, new Vector4(t, MathF.Sin(t), MathF.Cos(t), 0));
    }

    /// <summary>A time that stands still has none.</summary>
    private static float Reciprocal(float value) => value > 0 ? 1 / value : 0;

    private static void SetColor(int id, Color color) => Shader.SetGlobalVector(id, color.ToProject().ToVector4());
}
