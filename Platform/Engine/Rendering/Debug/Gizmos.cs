using System.Numerics;

namespace Engine;

/// <summary>Simple shapes of lines for the next picture. Colour and matrix hold for what is drawn after they were set.</summary>
public static class Gizmos
{
    private const int CircleSegments = 32;

    public static Color Color { get; set; } = Color.White;

    /// <summary>From the shapes' own space into the world.</summary>
    public static Matrix4x4 Matrix { get; set; } = Matrix4x4.Identity;

    public static void DrawLine(Vector3 from, Vector3 to) =>
        DebugLines.Draw(Vector3.Transform(from, Matrix), Vector3.Transform(to, Matrix), Color);

    public static void DrawWireCube(Vector3 center, Vector3 size)
    {
        for (int corner = 0; corner < 8; corner++)
        {
            for (int axis = 1; axis < 8; axis *= 2)
            {
                if ((corner & axis) == 0)
                    DrawLine(Corner(corner), Corner(corner | axis));
            }
        }

        Vector3 Corner(int bits) => center + size * (new Vector3(bits & 1, bits >> 1 & 1, bits >> 2) - new Vector3(0.5f));
    }

    /// <summary>Three circles, one around each axis.</summary>
    public static void DrawWireSphere(Vector3 center, float radius)
    {
        for (int i = 0; i < CircleSegments; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / CircleSegments);
            (float nextSin, float nextCos) = MathF.SinCos((i + 1) * MathF.Tau / CircleSegments);
            DrawLine(center + new Vector3(cos, sin, 0) * radius, center + new Vector3(nextCos, nextSin, 0) * radius);
            DrawLine(center + new Vector3(0, cos, sin) * radius, center + new Vector3(0, nextCos, nextSin) * radius);
            DrawLine(center + new Vector3(sin, 0, cos) * radius, center + new Vector3(nextSin, 0, nextCos) * radius);
        }
    }

    /// <summary>What a camera would see that stands at a place and looks along z.</summary>
    /// <param name="fieldOfView">Vertical, in degrees.</param>
    /// <param name="aspect">Width by height.</param>
    public static void DrawFrustum(Vector3 center, float fieldOfView, float maximumRange, float minimumRange, float aspect)
    {
        float halfHeight = MathF.Tan(fieldOfView * (MathF.PI / 360));
        var corner = new Vector2(halfHeight * aspect, halfHeight);
        ReadOnlySpan<Vector2> corners = [corner, corner with { X = -corner.X }, -corner, corner with { Y = -corner.Y }];
        for (int i = 0; i < corners.Length; i++)
        {
            var here = new Vector3(corners[i], 1);
            var next = new Vector3(corners[(i + 1) % corners.Length], 1);
            DrawLine(center + here * minimumRange, center + next * minimumRange);
            DrawLine(center + here * maximumRange, center + next * maximumRange);
            DrawLine(center + here * minimumRange, center + here * maximumRange);
        }
    }
}
