using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A finger on the screen in one frame. Positions are in pixels of the picture, from its lower left corner. The
/// layout is what the script receives.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct Touch
{
    public int FingerId;
    public Vector2 Position;

    /// <summary>Where the finger came down.</summary>
    public Vector2 RawPosition;

    /// <summary>Since the last frame.</summary>
    public Vector2 PositionDelta;

    /// <summary>Seconds since the touch last changed.</summary>
    public float TimeDelta;

    /// <summary>How many times in a row the finger has come down here.</summary>
    public int TapCount;

    public TouchPhase Phase;
    public TouchType Type;
    public float Pressure;
    public float MaximumPressure;
    public float Radius;
    public float RadiusVariance;
    public float AltitudeAngle;
    public float AzimuthAngle;
}
