using System.Numerics;

namespace Engine;

public sealed partial class Camera
{
    private Vector3? _lastPosition;

    /// <summary>How the camera moved between the last two frames, in units of the world a second.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Once a frame, when everything stands where it is drawn.</summary>
    internal static void TrackMotion(float elapsed)
    {
        foreach (Camera camera in Active)
        {
            Vector3 position = camera.Transform.Position;
            camera.Velocity = elapsed > 0 && camera._lastPosition is { } last ? (position - last) / elapsed : Vector3.Zero;
            camera._lastPosition = position;
        }
    }
}
