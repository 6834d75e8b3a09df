using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

public static partial class Input
{
    private static readonly List<AccelerationEvent> Accelerations = [];
    private static float _elapsed;

    /// <summary>In units of gravity; a device that lies on its back feels (0, 0, -1).</summary>
    public static Vector3 Acceleration { get; private set; } = -Vector3.UnitZ;

    /// <summary>The measurements of this frame.</summary>
    public static ReadOnlySpan<AccelerationEvent> AccelerationEvents => CollectionsMarshal.AsSpan(Accelerations);

    /// <summary>Only stored: a desktop's screen does not turn with the device.</summary>
    public static bool CompensateSensors { get; set; } = true;

    public static Compass Compass { get; } = new();

    public static Gyroscope Gyroscope { get; } = new();

    public static LocationService Location { get; } = new();

    /// <summary>Read from the pull of gravity.</summary>
    public static DeviceOrientation DeviceOrientation
    {
        get
        {
            Vector3 pull = Vector3.Abs(Acceleration);
            if (pull == Vector3.Zero)
                return DeviceOrientation.Unknown;
            if (pull.Z >= pull.X && pull.Z >= pull.Y)
                return Acceleration.Z < 0 ? DeviceOrientation.FaceUp : DeviceOrientation.FaceDown;
            if (pull.Y >= pull.X)
                return Acceleration.Y < 0 ? DeviceOrientation.Portrait : DeviceOrientation.PortraitUpsideDown;
            return Acceleration.X < 0 ? DeviceOrientation.LandscapeLeft : DeviceOrientation.LandscapeRight;
        }
    }
}
