using System.Numerics;
using Engine;

namespace Game;

internal static class MapPoses
{
    /// <summary>For entries that are known by their index, so that one without a transform cannot be left out.</summary>
    /// <param name="entry">Names it in the error.</param>
    internal static (Vector3 Position, Quaternion Rotation) PoseOrZero(Transform? transform, string entry, EngineObject? context = null)
    {
        if (transform != null)
            return (transform.Position, transform.Rotation);
        Log.Error($"{entry} has no transform.", context);
        return (Vector3.Zero, Quaternion.Identity);
    }
}
