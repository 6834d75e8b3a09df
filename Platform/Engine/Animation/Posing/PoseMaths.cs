using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Ways from one value of a channel to another.</summary>
internal static class PoseMaths
{
    /// <summary>Above this cosine three terms of the series are exact to the last digits of a float.</summary>
    private const float Near = 0.95f;

    /// <summary>Along the shorter arc, at an even speed.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Vector4 Slerp(Vector4 from, Vector4 to, float part)
    {
        float cosine = Vector4.Dot(from, to);
        if (cosine < Near)
            return Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), part).AsVector4();

        // Neighbouring keys are close: sin(t a) / sin(a) as a series in cos(a) - 1 needs no trigonometry.
        var t = new Vector2(1 - part, part);
        Vector2 square = t * t;
        float x = cosine - 1;
        Vector2 third = Vector2.One + (square - new Vector2(9)) * (x * (1f / 21));
        Vector2 second = Vector2.One + (square - new Vector2(4)) * (x * (1f / 10)) * third;
        Vector2 weights = t * (Vector2.One + (square - Vector2.One) * (x * (1f / 3)) * second);
        return from * weights.X + to * weights.Y;
    }

    /// <summary>Rotations blend along the chord: the speed of a blend is nobody's concern.</summary>
    /// <param name="part">For each axis; that of a rotation is the same for all.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Vector4 Blend(Vector4 from, Vector4 to, Vector4 part, ChannelKind kind)
    {
        if (Vector4.GreaterThanOrEqualAll(part, Vector4.One))
            return to;
        return kind == ChannelKind.Rotation
            ? Vector4.Normalize(Vector4.Lerp(from, Vector4.Dot(from, to) < 0 ? -to : to, part.X))
            : Vector4.ConditionalSelect(Vector4.GreaterThanOrEqual(part, Vector4.One), to, from + (to - from) * part);
    }

    /// <summary>
    /// Every rotation can be written in angles in two ways, such as 120, 0, 0 and 60, 180, 180. This is the one that tilts
    /// less: who turns one axis means the others as somebody has set them.
    /// </summary>
    /// <param name="former">Decides where both tilt alike, as do 180, 0, 0 and 0, 180, 180: the nearer one counts.</param>
    internal static Vector3 AnglesOf(Quaternion rotation, Vector3 former = default)
    {
        Vector3 angles = Engine.Rotation.ToEuler(rotation), others = new(180 - angles.X, angles.Y + 180, angles.Z + 180);
        const float rounding = 0.01f;
        return Cost(others) < Cost(angles) - rounding ? others : angles;

        float Cost(Vector3 angles)
        {
            const float change = 1e-3f;
            return Away(angles.X, 0) + Away(angles.Z, 0)
                + change * (Away(angles.X, former.X) + Away(angles.Y, former.Y) + Away(angles.Z, former.Z));
        }

        static float Away(float angle, float from) => MathF.Abs(MathF.IEEERemainder(angle - from, 360));
    }
}
