using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>The strength of the sharpener. In stops, 0 is the strongest and each stop halves it; linear, 1 is the strongest.</summary>
public static class RCAS
{
    public const float kMaxSharpnessStops = 2.5f;
    public const float kDefaultSharpnessStops = 0.2f;
    public const float kDefaultSharpnessLinear = 0.92f;

    private static readonly int _FsrRcasConstants = PropertyID.PropertyToID(nameof(_FsrRcasConstants));

    public static void SetRcasConstants(CommandBufferEx cmd, float sharpnessStops = kDefaultSharpnessStops)
    {
        float strength = MathF.Pow(2, -sharpnessStops);
        cmd.SetGlobalVector(_FsrRcasConstants, new Vector4(strength, BitConverter.UInt32BitsToSingle(HalfTwice(strength)), 0, 0));
    }

    public static void SetRcasConstantsLinear(CommandBufferEx cmd, float sharpnessLinear = kDefaultSharpnessLinear) =>
        SetRcasConstants(cmd, (1 - sharpnessLinear) * kMaxSharpnessStops);

    /// <summary>A number at half precision in both halves of a word. One that lies midway is rounded away from 0.</summary>
    internal static uint HalfTwice(float value)
    {
        float offTheMiddle = float.IsNormal(value) ? BitConverter.UInt32BitsToSingle(BitConverter.SingleToUInt32Bits(value) | 1) : value;
        return BitConverter.HalfToUInt16Bits((Half)offTheMiddle) * 0x10001u;
    }
}
