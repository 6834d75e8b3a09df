using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What a pen did; the layout is what the script receives.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct PenEvent
{
    /// <summary>In pixels of the picture, from its lower left corner.</summary>
    public Vector2 Position;

    /// <summary>Left and right, near and far, each -1 to 1.</summary>
    public Vector2 Tilt;

    public PenStatus Status;

    /// <summary>Turn around its own axis, in degrees.</summary>
    public float Twist;

    public float Pressure;
    public PenContact Contact;
    public Vector2 PositionDelta;
}
