using System.Numerics;

namespace Engine.Navigation;

/// <summary>A circle on the ground. Angles are radians; a turn of 1 goes round it counter-clockwise, one of -1 clockwise.</summary>
internal readonly record struct Circle(Vector2 Centre, float Radius)
{
    /// <summary>After how many metres a line enters it and leaves it; behind the start they are below 0.</summary>
    internal bool TryCut(Vector2 start, Vector2 heading, out float entry, out float exit)
    {
        float miss = Flat.Cross(heading, Centre - start), middle = Vector2.Dot(heading, Centre - start);
        float half = MathF.Sqrt(Radius * Radius - miss * miss);
        (entry, exit) = (middle - half, middle + half);
        return half > 0;
    }

    /// <summary>From the direction of one point to that of another: between 0 and a whole turn.</summary>
    internal float AngleBetween(Vector2 from, Vector2 to, int turn)
    {
        float angle = turn * MathF.Atan2(Flat.Cross(from - Centre, to - Centre), Vector2.Dot(from - Centre, to - Centre));
        return angle < 0 ? angle + MathF.Tau : angle;
    }

    /// <summary>From the direction of a point to where the rim runs into an overlapping circle; no number when that lies within this one.</summary>
    internal float AngleInto(Circle other, Vector2 from, int turn)
    {
        float distance = Vector2.Distance(Centre, other.Centre);
        float cosine = (distance * distance + Radius * Radius - other.Radius * other.Radius) / (2 * distance * Radius);
        return MathF.Max(AngleBetween(from, other.Centre, turn) - MathF.Acos(MathF.Max(cosine, -1)), 0);
    }
}
