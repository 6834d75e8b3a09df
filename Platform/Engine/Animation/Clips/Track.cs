using System.Numerics;

namespace Engine;

internal enum ChannelKind : byte
{
    Position,
    Rotation,
    Scale,
    Property,
}

/// <summary>One value that clips can move. Every kind is carried in a <see cref="Vector4"/>; a number in its first part.</summary>
/// <param name="Path">From the animated object down to the one that has the value.</param>
internal readonly record struct Channel(string Path, ChannelKind Kind, AnimatedProperty? Property = null);

/// <summary>The values of one channel over time.</summary>
/// <param name="axes">1 for each part of the value that it moves, 0 for those that are left to others.</param>
internal abstract class Track(Channel channel, float end, Vector4 axes)
{
    internal Channel Channel { get; } = channel;

    /// <summary>The time of the last key.</summary>
    internal float End { get; } = end;

    internal Vector4 Axes { get; private set; } = axes;

    /// <summary>What other tracks leave of it; null for nothing.</summary>
    internal Track? Without(Track[] others)
    {
        Vector4 left = Axes;
        foreach (Track other in others)
        {
            if (other.Channel == Channel)
                left = Vector4.Max(left - other.Axes, Vector4.Zero);
        }
        if (left.AsVector3() == Vector3.Zero)
            return null;
        var copy = (Track)MemberwiseClone();
        copy.Axes = left;
        return copy;
    }

    /// <param name="restAngles">Of a rotation without animation, for the axes about which the track says nothing.</param>
    /// <param name="cursor">Passed from track to track while a clip is sampled at one time.</param>
    internal abstract Vector4 Sample(float time, in Vector3 restAngles, ref KeyCursor cursor);
}

/// <summary>Where a time lies between keys. The tracks of a model mostly share their times, which are then searched once.</summary>
internal struct KeyCursor
{
    private float[]? _times;

    /// <summary>The last key that is not later than the time, or the first one.</summary>
    internal int Key { get; private set; }

    /// <summary>How much of the way to the next key is done; 0 outside the keys.</summary>
    internal float Part { get; private set; }

    internal void Seek(float[] times, float time)
    {
        if (!ReferenceEquals(times, _times))
            Search(times, time);
    }

    private void Search(float[] times, float time)
    {
        _times = times;
        int found = times.AsSpan().BinarySearch(time);
        Key = found >= 0 ? found : Math.Max(~found - 1, 0);
        bool isBetween = time > times[Key] && Key + 1 < times.Length;
        Part = isBetween ? (time - times[Key]) / (times[Key + 1] - times[Key]) : 0;
    }
}
