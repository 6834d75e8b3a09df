using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Which channels of a cookie shaders use.</summary>
public enum LightCookieShaderFormat
{
    None = -1,
    RGB = 0,
    Alpha = 1,
    Red = 2,
}

/// <summary>A lamp with a cookie: its place among the visible lights, and its slot in the shaders' arrays.</summary>
public readonly record struct LightCookieMapping(ushort visibleLightIndex, ushort lightBufferIndex, Light light)
{
    /// <summary>Large cookies first; lamps with the same one stand together.</summary>
    public static readonly Comparison<LightCookieMapping> s_CompareByCookieSize = static (a, b) =>
        a.PixelCount != b.PixelCount ? b.PixelCount.CompareTo(a.PixelCount) : a.Cookie.InstanceId.CompareTo(b.Cookie.InstanceId);

    public static readonly Comparison<LightCookieMapping> s_CompareByBufferIndex = static (a, b) => a.lightBufferIndex - b.lightBufferIndex;

    internal Texture Cookie => light.Cookie!;

    internal int PixelCount => Cookie.Width * Cookie.Height;
}

/// <summary>The cookie manager's lists, kept from frame to frame. They are equally long.</summary>
public sealed class WorkMemory
{
    public LightCookieMapping[] lightMappings { get; private set; } = [];

    public Vector4[] uvRects { get; private set; } = [];

    /// <summary>They grow in steps of 16, and lose what they held.</summary>
    public void Resize(int size)
    {
        if (lightMappings.Length >= size)
            return;
        lightMappings = new LightCookieMapping[(size + 15) & ~15];
        uvRects = new Vector4[lightMappings.Length];
    }
}

/// <summary>What shaders need to find each lamp's cookie, by the lamp's slot.</summary>
public sealed class LightCookieShaderData
{
    private ShaderBitArray m_CookieEnableBitsCpuData;

    public LightCookieShaderData(int size) => Resize(size);

    public Matrix4x4[] worldToLights { get; private set; } = [];

    /// <summary>Scale and offset.</summary>
    public Vector4[] atlasUVRects { get; private set; } = [];

    public float[] lightTypes { get; private set; } = [];

    public ShaderBitArray cookieEnableBits => m_CookieEnableBitsCpuData;

    public bool isUploaded { get; private set; }

    /// <summary>It only grows; the arrays lose what they held.</summary>
    public void Resize(int size)
    {
        if (worldToLights.Length >= size)
            return;
        worldToLights = new Matrix4x4[size];
        atlasUVRects = new Vector4[size];
        lightTypes = new float[size];
        m_CookieEnableBitsCpuData.Resize(size);
    }

    public void Upload(CommandBufferEx cmd)
    {
        cmd.SetGlobalMatrixArray(LightCookieManager.ShaderProperty.additionalLightsWorldToLights, worldToLights);
        cmd.SetGlobalVectorArray(LightCookieManager.ShaderProperty.additionalLightsCookieAtlasUVRects, atlasUVRects);
        cmd.SetGlobalFloatArray(LightCookieManager.ShaderProperty.additionalLightsLightTypes, lightTypes);
        cmd.SetGlobalFloatArray(LightCookieManager.ShaderProperty.additionalLightsCookieEnableBits, cookieEnableBits.data);
        isUploaded = true;
    }

    /// <summary>Switches off the cookies that were uploaded.</summary>
    public void Clear(CommandBufferEx cmd)
    {
        if (!isUploaded)
            return;
        cookieEnableBits.Clear();
        cmd.SetGlobalFloatArray(LightCookieManager.ShaderProperty.additionalLightsCookieEnableBits, cookieEnableBits.data);
        isUploaded = false;
    }
}
