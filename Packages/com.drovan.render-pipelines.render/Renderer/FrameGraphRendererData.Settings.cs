/*
 * Holds the renderer's switches as public fields, each paired with a property that writes through
 * Change and so marks the hash as out of date. Writing a field directly skips that mark; SetDirty
 * then has to be called before hashCode notices. UpdateHashCode mixes in only some of the
 * switches, so a new one that must rebuild renderers has to be added there as well. Two further
 * properties turn the cookie settings into the size and format that FrameGraphRenderer gives its
 * cookie manager.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// The renderer's switches. The properties notice a change; what enters the hash also makes cameras build a new renderer,
/// the rest is read every frame.
/// </summary>
public sealed partial class FrameGraphRendererData
{
    /// <summary>The renderer of the user interface.</summary>
    public bool isUIRendererAsset;

    public bool accurateGbufferNormals = true;

    /// <summary>Pixels drawn for each pixel of the camera, per axis.</summary>
    public float renderScale = 1;

    /// <summary>The colour target keeps an alpha channel.</summary>
    public bool needsAlpha;

    /// <summary>The opaque picture is copied also when no pass reads the copy.</summary>
    public bool forceRequiresOpaqueTexture;

    public Downsampling m_OpaqueDownsampling = Downsampling._2xBilinear;
    public bool forceRequiresDepthTexture;
    public Downsampling m_DepthDownsampling;
    /// <summary>
    /// Enters the hash, unlike the switches declared before it.
    /// </summary>
    public bool isPostProcessingEnable = true;
    /// <summary>
    /// Does not enter the hash; the anti-aliasing and cookie fields that follow do.
    /// </summary>
    public bool highQualityDBuffer;
    public AntiAliasingMethod antiAliasingMethod;
    public MsaaQuality m_MSAA = MsaaQuality.Disabled;
    public FxaaQuality m_FXAA;
    public bool m_SupportsLightCookies;
    public LightCookieResolution m_AdditionalLightsCookieResolution = LightCookieResolution._2048;
    public LightCookieFormat m_AdditionalLightsCookieFormat = LightCookieFormat.ColorHigh;

    /// <summary>Formats to try for the cookies' atlas, in order.</summary>
    private static readonly Dictionary<LightCookieFormat, GraphicsFormat[]> s_LightCookieFormatList = new()
    {
        [LightCookieFormat.GrayscaleLow] = [GraphicsFormat.R8UNorm],
        [LightCookieFormat.GrayscaleHigh] = [GraphicsFormat.R16UNorm],
        [LightCookieFormat.ColorLow] = [GraphicsFormat.R5G6B5UNorm, GraphicsFormat.Rgb5A1UNorm],
        [LightCookieFormat.ColorHigh] = [GraphicsFormat.Rgb10A2UNorm, GraphicsFormat.Rgba8Srgb],
        [LightCookieFormat.ColorHDR] = [GraphicsFormat.B10G11R11Float],
    };

    public float RenderScale
    {
        get => renderScale;
        set
        {
            // The tolerance grows with the larger of the two values and has a tiny floor near
            // zero. At scale 1 it is about 0.000001: setting 1.0000005 is ignored, setting 1.00001
            // is stored. NaN fails the comparison and is not stored either.
            float tolerance = MathF.Max(0.000001f * MathF.Max(MathF.Abs(value), MathF.Abs(renderScale)), 8 * float.Epsilon);
            if (MathF.Abs(value - renderScale) >= tolerance)
                Change(ref renderScale, value);
        }
    }

    public bool IsUIRendererAsset
    {
        get => isUIRendererAsset;
        set => Change(ref isUIRendererAsset, value);
    }

    public bool AccurateGbufferNormals
    {
        get => accurateGbufferNormals;
        set => Change(ref accurateGbufferNormals, value);
    }

    public bool NeedsAlpha
    {
        get => needsAlpha;
        set => Change(ref needsAlpha, value);
    }

    public bool ForceRequiresOpaqueTexture
    {
        get => forceRequiresOpaqueTexture;
        set => Change(ref forceRequiresOpaqueTexture, value);
    }

    public Downsampling OpaqueDownsampling
    {
        get => m_OpaqueDownsampling;
        set => Change(ref m_OpaqueDownsampling, value);
    }

    public bool ForceRequiresDepthTexture
    {
        get => forceRequiresDepthTexture;
        set => Change(ref forceRequiresDepthTexture, value);
    }

    public Downsampling DepthDownsampling
    {
        get => m_DepthDownsampling;
        set => Change(ref m_DepthDownsampling, value);
    }

    public bool IsPostProcessingEnable
    {
        get => isPostProcessingEnable;
        set => Change(ref isPostProcessingEnable, value);
    }

    public bool HighQualityDBuffer
    {
        get => highQualityDBuffer;
        set => Change(ref highQualityDBuffer, value);
    }

    /// <summary>
    /// Method, MSAA and FXAA quality are separate terms of the hash, so a new FXAA quality changes
    /// it whichever method is selected.
    /// </summary>
    public AntiAliasingMethod AAMethod
    {
        get => antiAliasingMethod;
        set => Change(ref antiAliasingMethod, value);
    }

    public MsaaQuality msaaSampleCount
    {
        get => m_MSAA;
        set => Change(ref m_MSAA, value);
    }

    public FxaaQuality fxaaQuality
    {
        get => m_FXAA;
        set => Change(ref m_FXAA, value);
    }

    public bool supportsLightCookies
    {
        get => m_SupportsLightCookies;
        set => Change(ref m_SupportsLightCookies, value);
    }

    /// <summary>
    /// Resolution and format count in the hash even while cookies are off, so changing them then
    /// still asks for a new renderer.
    /// </summary>
    public LightCookieResolution additionalLightsCookieResolutionEnum
    {
        get => m_AdditionalLightsCookieResolution;
        set => Change(ref m_AdditionalLightsCookieResolution, value);
    }

    public LightCookieFormat additionalLightsCookieFormatEnum
    {
        get => m_AdditionalLightsCookieFormat;
        set => Change(ref m_AdditionalLightsCookieFormat, value);
    }

    /// <summary>
    /// The atlas is square and the enum's number is the length of its side, so a new member needs
    /// that length as its value.
    /// </summary>
    public Vector2Int additionalLightsCookieResolution =>
        new((int)m_AdditionalLightsCookieResolution, (int)m_AdditionalLightsCookieResolution);

    /// <summary>The first format of the wanted kind that the device can draw to.</summary>
    public GraphicsFormat additionalLightsCookieFormat
    {
        get
        {
            // None stands for no usable candidate until the loop finds one.
            GraphicsFormat chosen = GraphicsFormat.None;
            // A kind without an entry in the table throws here, so a new LightCookieFormat needs
            // its list. ColorHigh, for instance, tries Rgb10A2UNorm and takes Rgba8Srgb only if
            // that cannot be drawn to.
            foreach (GraphicsFormat candidate in s_LightCookieFormatList[m_AdditionalLightsCookieFormat])
            {
                if (!GraphicsCapabilities.Current.SupportsFormat(candidate, FormatUsage.Render))
                    continue;
                chosen = candidate;
                break;
            }
            // Matters for ColorHigh, the only kind whose list has an sRGB format.
            if (GraphicsSettings.ColorSpace == ColorSpace.Gamma)
                chosen = chosen.ToLinear();
            if (chosen != GraphicsFormat.None)
                return chosen;
            const GraphicsFormat fallback = GraphicsFormat.Rgba8UNorm;
            // Block size is in bytes: 4 for Rgba8UNorm, times 8 gives the 32 bits of the message.
            // The warning comes with each read that falls back; a renderer reads the format once,
            // in its constructor.
            Log.Warning($"Additional Lights Cookie Format ({m_AdditionalLightsCookieFormat}) is not supported by the platform. "
                + $"Falling back to {fallback.BlockSize() * 8}-bit format ({fallback})");
            return fallback;
        }
    }

    /// <summary>
    /// Setting the value that is already there leaves the hash valid, so callers may assign every
    /// frame without forcing a new computation. A real change only sets the flag; the hash is
    /// computed at the next read of hashCode.
    /// </summary>
    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        m_IsInvalidated = true;
    }
}
