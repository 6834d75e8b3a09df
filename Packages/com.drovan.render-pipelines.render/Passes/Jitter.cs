using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Moves the picture by parts of a pixel, another one each frame, for temporal anti-aliasing.</summary>
public static class Jitter
{
    private const int Period = 1024;

    /// <summary>In pixels, from -0.5 to 0.5.</summary>
    public static void CalculateJitter(int frameIndex, out Vector2 jitter)
    {
        int index = (frameIndex & (Period - 1)) + 1;
        jitter = new Vector2(Halton(index, 2) - 0.5f, Halton(index, 3) - 0.5f);
    }

    public static Matrix4x4 GetJitteredPerspectiveProjectionMatrix(Camera camera, Vector2 offset)
    {
        Matrix4x4 projection = camera.Projection;
        projection.M31 += 2 * offset.X / camera.PixelWidth;
        projection.M32 += 2 * offset.Y / camera.PixelHeight;
        return projection;
    }

    /// <summary>Moves the picture the same way as the perspective form: the sign differs since the view looks along negative z.</summary>
    public static Matrix4x4 GetJitteredOrthographicProjectionMatrix(Camera camera, Vector2 offset)
    {
        Matrix4x4 projection = camera.Projection;
        projection.M41 -= 2 * offset.X / camera.PixelWidth;
        projection.M42 -= 2 * offset.Y / camera.PixelHeight;
        return projection;
    }

    /// <summary>The digits of a number, mirrored at the point: a sequence that fills 0 to 1 evenly.</summary>
    internal static float Halton(int index, int baseNum)
    {
        float result = 0;
        float fraction = 1f / baseNum;
        for (; index > 0; index /= baseNum, fraction /= baseNum)
            result += index % baseNum * fraction;
        return result;
    }
}
