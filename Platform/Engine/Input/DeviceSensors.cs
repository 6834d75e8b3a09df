using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A position on the earth; the layout is what the script receives, its last 4 bytes carry nothing.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct LocationFix
{
    /// <summary>Seconds since 1970.</summary>
    public double Timestamp;

    /// <summary>Degrees.</summary>
    public float Latitude;
    public float Longitude;

    /// <summary>Metres.</summary>
    public float Altitude;
    public float HorizontalAccuracy;
    public float VerticalAccuracy;
}

/// <summary>Headings in degrees from north, clockwise; the raw vector in microteslas.</summary>
public readonly record struct CompassReading(
    float MagneticHeading, float TrueHeading, float Accuracy, Vector3 RawVector, double Timestamp);

/// <summary>Rates in radians a second, forces in units of gravity.</summary>
public readonly record struct MotionReading(
    Vector3 RotationRate, Vector3 RotationRateUnbiased, Quaternion Attitude, Vector3 Gravity, Vector3 UserAcceleration)
{
    /// <summary>Lying on its back.</summary>
    public static MotionReading AtRest { get; } =
        new(Vector3.Zero, Vector3.Zero, Quaternion.Identity, -Vector3.UnitZ, Vector3.Zero);
}

/// <summary>
/// What the device's sensors measure. A desktop has none of them: whoever plays a device sets the values.
/// </summary>
public static class DeviceSensors
{
    public static bool HasGyroscope { get; set; }

    public static MotionReading Motion { get; set; } = MotionReading.AtRest;

    public static CompassReading Compass { get; set; }

    /// <summary>Null while the user does not let the program know the place.</summary>
    public static LocationFix? Location { get; set; }
}

/// <summary>The device has one compass: all instances read and switch the same. While it is off, all values are 0.</summary>
public sealed class Compass
{
    private static bool _enabled;

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public float MagneticHeading => Reading.MagneticHeading;

    public float TrueHeading => Reading.TrueHeading;

    public float HeadingAccuracy => Reading.Accuracy;

    public Vector3 RawVector => Reading.RawVector;

    public double Timestamp => Reading.Timestamp;

    private CompassReading Reading => Enabled ? DeviceSensors.Compass : default;
}

/// <summary>The device's gyroscope. While it is off, it reports a device at rest.</summary>
public sealed class Gyroscope
{
    internal Gyroscope()
    {
    }

    public bool Enabled { get; set; }

    /// <summary>In seconds. Only stored: every read sees the newest values.</summary>
    public float UpdateInterval { get; set; } = 1f / 60;

    public Vector3 RotationRate => Reading.RotationRate;

    public Vector3 RotationRateUnbiased => Reading.RotationRateUnbiased;

    public Quaternion Attitude => Reading.Attitude;

    public Vector3 Gravity => Reading.Gravity;

    public Vector3 UserAcceleration => Reading.UserAcceleration;

    private MotionReading Reading => Enabled ? DeviceSensors.Motion : MotionReading.AtRest;
}
