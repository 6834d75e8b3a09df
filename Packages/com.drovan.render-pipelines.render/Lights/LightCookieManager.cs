/*
 * Turns the light cookie keyword off for each camera through Setup and carries the settings for a
 * cookie atlas. The settings are structs, taken over once at construction.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>The pictures that lights throw. None are drawn yet: every camera gets them switched off.</summary>
public sealed class LightCookieManager(LightCookieManager.Settings settings) : IDisposable
{
    private readonly Settings m_Settings = settings;

    public struct AtlasSettings
    {
        public Vector2Int resolution;
        public GraphicsFormat format;
        public bool useMips;
    }

    public struct Settings
    {
        public AtlasSettings atlas;
        public int maxAdditionalLights;
        public float cubeOctahedralSizeScale;

        /// <summary>
        /// Mips stay off because useMips is not set here. At 4 bytes a texel, the atlas of 1024 by
        /// 1024 comes to 4 MiB.
        /// </summary>
        public static Settings Create() => new()
        {
            atlas = new AtlasSettings { resolution = new Vector2Int(1024, 1024), format = GraphicsFormat.Rgba8Srgb },
            maxAdditionalLights = DrawCameraData.MaxAdditionalLights,
            cubeOctahedralSizeScale = 2.5f,
        };
    }

    public bool IsKeywordLightCookieEnabled { get; private set; }

    internal Settings CurrentSettings => m_Settings;

    /// <summary>Once for each camera.</summary>
    public void Setup(CommandBufferEx cmd, ref LightData lightData)
    {
        // Keep this equal to the keyword set below, since readers of the property cannot see the
        // command buffer.
        IsKeywordLightCookieEnabled = false;
        cmd.SetKeyword(ShaderKeywordStrings.LightCookies, false);
    }

    public void Dispose()
    {
    }
}
