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
