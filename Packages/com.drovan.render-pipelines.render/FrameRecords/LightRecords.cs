using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The atlas of the characters' own shadows.</summary>
public sealed class InsetShadowCasterPassData : RenderPassData
{
    public TextureResource? insetShadowMap;
}

/// <summary>The main light's cascades.</summary>
public sealed class ShadowPassData : RenderPassData
{
    public TextureResource? shadowMap;
    public TextureResource? blurredShadowMap;
    public readonly ShadowParameters shadowParameters = new();
    public bool IfClearColorDepth;
}

/// <summary>How the main light's shadow map was drawn.</summary>
public sealed class ShadowParameters
{
    /// <summary>Among the visible lights.</summary>
    public int shadowLightIndex;

    public VisibleLight shadowLight;

    /// <summary>Edge length of a cascade's tile in pixels.</summary>
    public int shadowResolution;

    public int renderTargetWidth;
    public int renderTargetHeight;
    public int m_ShadowCasterCascadesCount;

    /// <summary>Centre and radius of each cascade's sphere.</summary>
    public Vector4[]? m_CascadeSplitDistances;

    public Matrix4x4[]? m_MainLightShadowMatrices;
    public float maxShadowDistanceSq;

    /// <summary>The share of the last cascade over which shadows fade.</summary>
    public float cascadeBorder;

    public Light? light;
}

public sealed class AdditionalLightsShadowPassData : RenderPassData
{
    public TextureResource? additionalLightsShadowmap;
}

/// <summary>Which lights reach which part of the view, built on the device or (j_...) by worker jobs.</summary>
public sealed class LightClusterData : RenderPassData
{
    public bool hasClusterLight;
    public ComputeBufferResource? lightBuffer;
    public ComputeBufferResource? minMaxZs;
    public ComputeBufferResource? meanZs;
    public ComputeBufferResource? zBinningBuffer;
    public ComputeBufferResource? sliceCullingBuffer;
    public ComputeBufferResource? lightIndexBuffer;
    public ComputeBufferResource? j_zBinningBuffer;
    public ComputeBufferResource? j_sliceCullingBuffer;
    public ComputeBufferResource? j_lightIndexBuffer;
    public int directionalLightCount;
    public Vector2 _AdditionalLightsTileScale;
    public int _AdditionalLightsTileCountX;
    public int _AdditionalLightsZBinOffset;
    public float _AdditionalLightsZBinScale;
}

public sealed class SSAOPassData : RenderPassData
{
    public TextureResource? m_SSAOTextureFinalTarget;
    public TextureResource? m_SSAOBentNormalTextureFinalTarget;
}

public sealed class GTAOPassData : RenderPassData
{
    public TextureResource? ambientOcclusionTexture;
}

public sealed class SSPRPassData : RenderPassData
{
    public TextureResource? SSPRResult;
}

public sealed class AtmospherePassData : RenderPassData
{
    public TextureResource? skyViewLut;
}

public sealed class ExponentialHeightFogPassData : RenderPassData
{
    public Vector4 exponentialFogParameters;
    public Vector4 exponentialFogParameters2;
    public Vector4 exponentialFogParameters3;
    public Vector4 exponentialFogColorParameters;
    public Vector4 inscatteringLightDirection;
    public Vector4 directionalInscatteringColor;
}

public sealed class VolumetricFogPassData : RenderPassData
{
    public TextureResource? IntegratedLightScattering;
}

public sealed class LightShaftPassData : RenderPassData
{
    public Vector4 lightShaftParameters;
    public Vector4 bloomTintAndThreshold;
    public Vector4 radialBlurParameters;
    public Vector2 textureSpaceBlurOrigin;
    public TextureResource? lightShaftOcclusion;
}
