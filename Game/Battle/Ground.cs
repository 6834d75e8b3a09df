using System.Numerics;
using Engine;
using Game.Calls;

namespace Game.Battle;

/// <summary>How high the ground is: feet that fall from the sky find it once, on a grid, and everyone walks on what lies between.</summary>
internal sealed class Ground
{
    public const float HalfLength = 34;
    public const float HalfWidth = 8;
    private const float Step = 0.5f;
    private const int GroundLayer = 1;
    private static readonly int s_columns = (int)(HalfLength * 2 / Step) + 1;
    private static readonly int s_rows = (int)(HalfWidth * 2 / Step) + 1;
    private readonly float[] _heights = new float[s_columns * s_rows];

    public Ground()
    {
        const float sky = 20, foot = 0.15f; // does not fall between the planks of a bridge
        for (int i = 0; i < _heights.Length; i++)
        {
            var from = new Vector3(i % s_columns * Step - HalfLength, sky, i / s_columns * Step - HalfWidth);
            if (Physics.SphereCast(from, foot, -Vector3.UnitY, out RaycastHit hit, sky * 2, GroundLayer))
                _heights[i] = hit.Point.Y;
        }
    }

    /// <summary>The nearest place that can be walked on. x runs along the lane, y across it.</summary>
    public static Vector2 Clamp(Vector2 place) => Vector2.Clamp(place, new Vector2(-HalfLength, -HalfWidth), new Vector2(HalfLength, HalfWidth));

    public Vector3 At(Vector2 place)
    {
        Vector2 cell = (Clamp(place) + new Vector2(HalfLength, HalfWidth)) / Step;
        int column = Math.Min((int)cell.X, s_columns - 2), row = Math.Min((int)cell.Y, s_rows - 2);
        float x = cell.X - column, y = cell.Y - row;
        int first = row * s_columns + column;
        float near = float.Lerp(_heights[first], _heights[first + 1], x);
        float far = float.Lerp(_heights[first + s_columns], _heights[first + s_columns + 1], x);
        return new Vector3(place.X, float.Lerp(near, far, y), place.Y);
    }

    /// <summary>Where a ray from the eye meets the ground.</summary>
    public static bool TryFind(Ray ray, out Vector2 place)
    {
        bool isHit = Physics.Raycast(ray.Origin, ray.Direction, out RaycastHit hit, 200, GroundLayer);
        place = new Vector2(hit.Point.X, hit.Point.Z);
        return isHit;
    }
}
