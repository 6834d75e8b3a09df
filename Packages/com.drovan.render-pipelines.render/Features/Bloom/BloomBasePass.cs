using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What both kinds of bloom share: they make a texture of the glow and tell the uber pass how to add it.</summary>
public abstract class BloomBasePass(BloomMode mode, string passName) : ScreenPass
{
    protected Bloom m_Bloom = null!;
    protected BloomPassData m_BloomPassData = null!;
    protected Material? m_BloomMaterial;

    public sealed override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_BloomPassData = frameData.Get<BloomPassData>();
        m_Bloom = GetSettings<Bloom>();
        if (m_Bloom.mode.Value != mode)
            return; // the record is the other pass's
        if (!m_Bloom.IsActive() || !renderingData.cameraData.postProcessEnabled)
        {
            m_BloomPassData.InValid();
            return;
        }
        TakeSettings();
        SetupUberData(frameData.Get<UberPassData>());
        AddPass(frameGraph, passName, m_BloomPassData);
    }

    protected static string[] Numbered(string name, int count) => [.. Enumerable.Range(0, count).Select(i => name + i)];

    /// <summary>The intensity, then the tint at a luminance of 1.</summary>
    protected static Vector4 BloomParams(float intensity, Color tint)
    {
        float luminance = ColorGrades.Luminance(tint);
        tint = luminance > 0 ? tint * (1 / luminance) : Color.White;
        return new Vector4(intensity, tint.R, tint.G, tint.B);
    }

    protected static Vector2 Halve(Vector2 size) => Vector2.Max(Vector2.Truncate(size / 2), Vector2.One);

    protected abstract void TakeSettings();

    protected abstract void SetupUberData(UberPassData uber);

    protected TextureResource CreateLevel(Vector2 size, string name) =>
        m_Builder.CreateTexture(Describe(size, m_RenderingData.postProcessData.defaultHDRFormat), name, optimized: false);
}
