using System.Numerics;

namespace Engine.Rendering;

/// <summary>
/// Projections from a space that looks along negative z into clip space with depths from -1 to 1. Everything hands these
/// around; only what goes to the device is converted, by <see cref="ForDevice"/>.
/// </summary>
public static class Projections
{
    /// <summary>The field of view is the vertical one, in degrees.</summary>
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        float scale = 1 / MathF.Tan(fieldOfView * (MathF.PI / 360));
        return new Matrix4x4(
            scale / aspect, 0, 0, 0,
            0, scale, 0, 0,
            0, 0, (far + near) / (near - far), -1,
            0, 0, 2 * far * near / (near - far), 0);
    }

    public static Matrix4x4 Orthographic(float width, float height, float near, float far) =>
        OrthographicOffCenter(-width / 2, width / 2, -height / 2, height / 2, near, far);

    public static Matrix4x4 OrthographicOffCenter(float left, float right, float bottom, float top, float near, float far) => new(
        2 / (right - left), 0, 0, 0,
        0, 2 / (top - bottom), 0, 0,
        0, 0, 2 / (near - far), 0,
        (left + right) / (left - right), (bottom + top) / (bottom - top), (near + far) / (near - far), 1);

    /// <summary>The six planes around what a view and projection show, with normals of unit length that point inwards.</summary>
    public static void FrustumPlanes(in Matrix4x4 worldToClip, Span<Plane> planes)
    {
        Matrix4x4 columns = Matrix4x4.Transpose(worldToClip);
        for (int axis = 0; axis < 3; axis++)
        {
            planes[axis * 2] = Plane.Normalize(new Plane(columns[3] + columns[axis]));
            planes[axis * 2 + 1] = Plane.Normalize(new Plane(columns[3] - columns[axis]));
        }
    }

    /// <summary>The same projection with the depths that the device wants.</summary>
    public static Matrix4x4 ForDevice(in Matrix4x4 projection)
    {
        if (!GraphicsCapabilities.Current.ClipDepthFromZero)
            return projection;
        Matrix4x4 result = projection;
        result.M13 = (projection.M13 + projection.M14) / 2;
        result.M23 = (projection.M23 + projection.M24) / 2;
        result.M33 = (projection.M33 + projection.M34) / 2;
        result.M43 = (projection.M43 + projection.M44) / 2;
        return result;
    }
}
