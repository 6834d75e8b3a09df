/*
 * Samples keyed vectors or rotations: the shared cursor finds the key for a time and the fraction
 * of the way to the next, and the interpolation decides how the values around that key are joined.
 */
using System.Numerics;

namespace Engine;

internal enum KeyInterpolation
{
    Linear,
    Step,

    /// <summary>Each key has three values: the slope that arrives, the value, the slope that leaves.</summary>
    Cubic,
}

/// <summary>A track of a model: whole vectors or rotations at rising times.</summary>
internal sealed class KeyTrack(Channel channel, float[] times, Vector4[] values, KeyInterpolation interpolation)
    : Track(channel, times[^1], Vector4.One)
{
    private readonly bool _isRotation = channel.Kind == ChannelKind.Rotation;

    internal long ByteSize => sizeof(float) * (times.Length + 4L * values.Length) + sizeof(char) * Channel.Path.Length;

    internal override Vector4 Sample(float time, in Vector3 restAngles, ref KeyCursor cursor)
    {
        cursor.Seek(times, time);
        (int key, float part) = (cursor.Key, cursor.Part);
        // The fraction is 0 at the last key and outside the keys, so key + 1 is read only where it
        // exists.
        if (interpolation == KeyInterpolation.Cubic)
            return part == 0 ? values[3 * key + 1] : SampleCubic(key, part);
        if (part == 0 || interpolation == KeyInterpolation.Step)
            return values[key];
        return _isRotation ? PoseMaths.Slerp(values[key], values[key + 1], part) : Vector4.Lerp(values[key], values[key + 1], part);
    }

    private Vector4 SampleCubic(int key, float t)
    {
        // Slopes are per second, hence the factor of the gap between the keys. At t = 0.5 each
        // value weighs 0.5 and each slope 0.125 times that gap, the arriving one subtracted.
        float seconds = times[key + 1] - times[key], s = 1 - t;
        Vector4 value = values[3 * key + 1] * (s * s * (1 + 2 * t)) + values[3 * key + 2] * (seconds * t * s * s)
            + values[3 * key + 4] * (t * t * (3 - 2 * t)) - values[3 * key + 3] * (seconds * t * t * s);
        // A weighted sum of quaternions is in general not of unit length.
        return _isRotation ? Rotation.Normalize(value.AsQuaternion()).AsVector4() : value;
    }
}
