/*
 * Runs once a frame in LateUpdate and does nothing without a main camera. It first recomputes the
 * matrix of each mirror that has a transform, then picks the probe nearest to the camera, and last
 * passes the list of mirrors to the SSPR settings in the volume's shared profile.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Keeps the corners of mirrors and the nearest probe up to date, and hands the mirrors to its volume's settings.</summary>
public sealed class SSPRHelper : SceneComponent
{
    /// <summary>
    /// Half of the 10 unit edge, since corners are measured from the centre. With a scale of 2 the
    /// offset is 10 and the edge 20.
    /// </summary>
    private const float HalfEdge = 5;

    public Volume? volume;

    /// <summary>Only stored.</summary>
    public bool isShowGizmosAlways;

    public List<ReflectPlane?> planes = [];

    /// <summary>The one of <see cref="reflectionProbes"/> that is nearest to the main camera, seen from above.</summary>
    public ReflectionProbe? reflectionProbe;

    public List<ReflectionProbe?> reflectionProbes = [];

    /// <summary>For a mirror that has its transform.</summary>
    public static Matrix4x4 GetPlaneFourPoints(ReflectPlane plane)
    {
        // A null transform fails here, so LateUpdate tests for it before calling.
        Transform place = plane.plane!;
        Vector3 centre = place.Position;
        Vector3 right = place.Right * (HalfEdge * place.LocalScale.X);
        Vector3 forward = place.Forward * (HalfEdge * place.LocalScale.Z);
        // The corners go round the square, so neighbouring rows share an edge. The fourth column
        // carries a setting in each row; Intensity and PlaneOffsetThreshold are not packed and
        // must be read from the mirror itself.
        return Matrix4x4.Create(
            CombineV3V1(centre + right + forward, plane.Gamma),
            CombineV3V1(centre + right - forward, plane.Threshold),
            CombineV3V1(centre - right - forward, plane.DitherRange),
            CombineV3V1(centre - right + forward, plane.NearClipDistance));
    }

    public static Vector4 CombineV3V1(Vector3 v3, float v1) => new(v3, v1);

    protected override void LateUpdate()
    {
        Camera? camera = Camera.Main;
        if (camera == null)
            return;
        foreach (ReflectPlane? plane in planes)
        {
            if (plane is not null && plane.plane != null)
                plane.planeMatrix = GetPlaneFourPoints(plane);
        }
        ChooseProbe(camera.Transform.Position);
        if (volume != null && volume.SharedProfile != null && volume.SharedProfile.TryGet(out SSPR? settings)
            && settings.listReflectPlanes.Value is { } holder)
        {
            // The holder gets the list itself, not a copy, so later changes to planes show in the
            // settings at once.
            holder.reflectionPlanes = planes;
        }
    }

    private void ChooseProbe(Vector3 eye)
    {
        float nearest = float.MaxValue;
        foreach (ReflectionProbe? probe in reflectionProbes)
        {
            if (probe == null)
                continue;
            // Height is dropped before measuring: from an eye at the origin, a probe at (3, 50, 4)
            // is 5 away.
            float distance = ((probe.Transform.Position - eye) with { Y = 0 }).Length();
            // The strict test keeps the earlier probe in the list when two are equally near.
            if (distance < nearest)
                (nearest, reflectionProbe) = (distance, probe);
        }
    }
}
