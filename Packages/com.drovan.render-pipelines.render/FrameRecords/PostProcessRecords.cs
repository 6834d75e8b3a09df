/*
 * Holds the textures and settings of the full-screen effects in records that FrameData hands out,
 * one of each class for a renderer. Only PostProcessPassData has logic: after Initialize a pass
 * reads source and writes destination, and Swap then turns that output into the next input.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Two targets between which full-screen passes go back and forth.</summary>
public sealed class PostProcessPassData : RenderPassData
{
    public readonly TextureResource?[] targets = new TextureResource?[2];
    /// <summary>
    /// Must stay 0 or 1, as it indexes targets directly.
    /// </summary>
    public int sourceIdx;

    public TextureResource? source => targets[sourceIdx];

    /// <summary>
    /// The exclusive or picks the other slot: 0 gives 1, and 1 gives 0.
    /// </summary>
    public TextureResource? destination => targets[sourceIdx ^ 1];

    /// <summary>
    /// Resets the index as well, so target0 is read first however many swaps came before.
    /// </summary>
    public void Initialize(TextureResource target0, TextureResource target1)
    {
        sourceIdx = 0;
        targets[0] = target0;
        targets[1] = target1;
    }

    /// <summary>What was written last is read next.</summary>
    public void Swap() => sourceIdx ^= 1;
}

public sealed class BloomPassData : RenderPassData
{
    public TextureResource? bloomTexture;
}

public sealed class ExposurePassData : RenderPassData
{
    public TextureResource? prevExposure;
    public TextureResource? nextExposure;
    public HistoryRTSystem? exposureTexture;
    public bool exposureOn;
}

public enum BloomType
{
    buildIn = 0,
    DualKawase = 1,
}

public sealed class UberPassData : RenderPassData
{
    public BloomType bloomType;
    public bool bloomActive;
    public Vector4 bloomParams;
    public Vector4 dirtScaleOffset;
    public float dirtIntensity;
    public Texture? dirtTexture;
    public Vector4 lutParams;
    public Vector4 userLutParams;
    public Texture? userLut;
}

public sealed class ColorGradingLutPassData : RenderPassData
{
    public TextureResource? internalLut;
}

public sealed class ColorGradingLutData : RenderPassData
{
    public TextureResource? m_InternalLut;
    public Material? material;
}

public sealed class ProFlareOcclusionData : RenderPassData
{
    public TextureResource? occlusionTex;
}
