/*
 * Drops objects that lie wholly beyond their layer's own far distance, measured along the camera's
 * line of sight and not as a radius.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>A camera's cull distances by layer, for one culling: each is a far plane of its own.</summary>
internal readonly ref struct LayerReach
{
    private readonly ReadOnlySpan<float> _distances;
    private readonly Vector3 _origin;
    private readonly Vector3 _forward;

    internal LayerReach(in CullingParameters parameters)
    {
        if (parameters.Camera == null || parameters.Camera.OwnCullDistances.IsEmpty)
            return;
        Matrix4x4 toWorld = parameters.Camera.CameraToWorld;
        _distances = parameters.Camera.OwnCullDistances;
        _origin = parameters.Origin;
        _forward = Vector3.Normalize(-new Vector3(toWorld.M31, toWorld.M32, toWorld.M33));
    }

    internal bool Excludes(in CullingRecord record)
    {
        if (_distances.IsEmpty)
            return false;
        float limit = _distances[BitOperations.TrailingZeroCount(record.LayerBit)];
        // Compares the box's nearest depth: a centre 60 ahead with a reach of 8 gives 52, past a
        // limit of 50, while a reach of 12 gives 48 and stays. Zero sets no limit.
        return limit > 0 && Vector3.Dot(record.Center - _origin, _forward) - Vector3.Dot(record.Extents, Vector3.Abs(_forward)) > limit;
    }
}
