using Engine;

namespace Drovan.Rendering;

/// <summary>Gives the share of the allowed range, 0 to 1, at which to draw.</summary>
public delegate float PerformDynamicRes(DynamicResolutionScaler? scaler);

/// <summary>
/// The dynamic resolution of the camera that is being recorded, set up or executed. Each camera's first pass brings
/// back the state that was current when the camera was recorded.
/// </summary>
public sealed class CustomDynamicResolutionHandler
{
    private const float SmallestFraction = 0.1f;

    private bool m_Enabled;
    private bool m_UseMipBias;
    private float m_MinScreenFraction = 1;
    private float m_MaxScreenFraction = 1;
    private float m_CurrentFraction = 1;
    private bool m_ForcingRes;

    /// <summary>The upscale pass has not run yet: passes draw at the scaled size.</summary>
    private bool m_IsBeforeUpscale = true;

    private Vector2Int m_ScaledViewportSize;
    private Vector2Int m_FinalViewportSize;
    private PerformDynamicRes? method;
    private DynamicResolutionScaler? scaler;

    public static CustomDynamicResolutionHandler instance { get; } = new();

    public DynamicResUpscaleFilter filter { get; set; } = DynamicResUpscaleFilter.CatmullRom;

    private bool IsActive => m_Enabled && m_IsBeforeUpscale;

    /// <summary>Takes over a camera's settings and its size in pixels. Only base cameras scale.</summary>
    public void Update(in DynamicResolutionSettings settings, Vector2Int originalSize, bool isBase)
    {
        bool on = settings.enabled && (App.IsPlaying || settings.forceResolution);
        m_FinalViewportSize = originalSize;
        m_Enabled = on && isBase;
        m_UseMipBias = settings.useMipBias;
        m_MinScreenFraction = Math.Clamp(settings.minPercentage / 100, SmallestFraction, 1);
        m_MaxScreenFraction = Math.Clamp(settings.maxPercentage / 100, m_MinScreenFraction, 1);
        filter = settings.upsampleFilter;
        m_IsBeforeUpscale = true;
        m_ForcingRes = settings.forceResolution;
        m_CurrentFraction = ChooseFraction(settings);
        m_ScaledViewportSize = ApplyScalesOnSize(originalSize, m_CurrentFraction);
    }

    public float GetCurrentScale() => IsActive ? m_CurrentFraction : 1;

    public Vector2Int GetCurrentViewportSize() => IsActive ? m_ScaledViewportSize : m_FinalViewportSize;

    public Vector2Int ApplyScalesOnSize(Vector2Int size) => ApplyScalesOnSize(size, GetCurrentScale());

    public Vector2Int ApplyScalesOnSize(Vector2Int size, float scale) => new(
        Math.Min((int)MathF.Ceiling(size.X * scale), size.X),
        Math.Min((int)MathF.Ceiling(size.Y * scale), size.Y));

    /// <summary>The mip level offset that keeps textures as sharp as they were at the final size.</summary>
    public float CalculateMipBias(Vector2Int inputResolution, Vector2Int outputResolution, bool forceApply = false) =>
        m_UseMipBias || forceApply ? MathF.Log2((float)inputResolution.X / outputResolution.X) : 0;

    public void SetDynamicResScaler(DynamicResolutionScaler? scaler, PerformDynamicRes? function)
    {
        this.scaler = scaler;
        method = function;
    }

    public bool DynamicResolutionEnabled() => m_Enabled;

    public bool GetUpscaleStatue() => m_IsBeforeUpscale;

    public void ChangeUpscaleStatus(bool isBeforeUpscale) => m_IsBeforeUpscale = isBeforeUpscale;

    public void Reset()
    {
        CopyStateFrom(new CustomDynamicResolutionHandler());
        method = null;
        scaler = null;
    }

    /// <summary>Takes over everything but the scaler and its callback.</summary>
    internal void CopyStateFrom(CustomDynamicResolutionHandler other)
    {
        m_Enabled = other.m_Enabled;
        m_UseMipBias = other.m_UseMipBias;
        m_MinScreenFraction = other.m_MinScreenFraction;
        m_MaxScreenFraction = other.m_MaxScreenFraction;
        m_CurrentFraction = other.m_CurrentFraction;
        m_ForcingRes = other.m_ForcingRes;
        m_IsBeforeUpscale = other.m_IsBeforeUpscale;
        m_ScaledViewportSize = other.m_ScaledViewportSize;
        m_FinalViewportSize = other.m_FinalViewportSize;
        filter = other.filter;
    }

    private float ChooseFraction(in DynamicResolutionSettings settings)
    {
        if (!m_Enabled)
            return 1;
        if (settings.forceResolution)
            return Math.Clamp(settings.forcedPercentage / 100, SmallestFraction, 1);
        float share = method is null ? 1 : Math.Clamp(method(scaler), 0, 1);
        return m_MinScreenFraction + share * (m_MaxScreenFraction - m_MinScreenFraction);
    }
}
