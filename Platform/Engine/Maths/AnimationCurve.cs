using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A point of a curve, with the slopes at which the curve arrives and leaves.</summary>
/// <remarks>The script gets this record byte for byte: 28 bytes.</remarks>
[StructLayout(LayoutKind.Sequential)]
public record struct Keyframe(float Time, float Value, float InTangent = 0, float OutTangent = 0)
{
    public TangentWeights WeightedTangents;

    /// <summary>How far the tangent reaches, as a part of the way to the key before.</summary>
    public float InWeight;
    public float OutWeight;
}

/// <summary>A value over time, given by keys.</summary>
[Serializable]
public sealed class AnimationCurve
{
    private const float UnweightedReach = 1f / 3;
    [Serialized] private Keyframe[] _keys = [];

    public AnimationCurve()
    {
    }

    public AnimationCurve(params ReadOnlySpan<Keyframe> keys) => Keys = keys.ToArray();

    /// <summary>In order of time. The array is the curve's own: set a new one to change the curve.</summary>
    public Keyframe[] Keys
    {
        get => _keys;
        set => _keys = [.. value.OrderBy(static key => key.Time)];
    }

    [field: Serialized]
    public CurveWrapMode PreWrapMode { get; set; }

    [field: Serialized]
    public CurveWrapMode PostWrapMode { get; set; }

    /// <summary>A straight line between two points.</summary>
    public static AnimationCurve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        float slope = startTime == endTime ? 0 : (endValue - startValue) / (endTime - startTime);
        return new AnimationCurve(new Keyframe(startTime, startValue, slope, slope), new Keyframe(endTime, endValue, slope, slope));
    }

    /// <summary>Changes of either leave the other as it is.</summary>
    public AnimationCurve Copy() => (AnimationCurve)MemberwiseClone(); // an array of keys is replaced, never changed

    /// <returns>The key's index; -1 when its time is taken or is no number.</returns>
    public int AddKey(Keyframe key)
    {
        int index = 0;
        while (index < _keys.Length && _keys[index].Time < key.Time)
            index++;
        if (!float.IsFinite(key.Time) || index < _keys.Length && _keys[index].Time == key.Time)
            return -1;
        _keys = [.. _keys.AsSpan(0, index), key, .. _keys.AsSpan(index)];
        return index;
    }

    /// <summary>Puts a key in the place of another one.</summary>
    /// <returns>Its index; -1 when a third key has its time, and then nothing has changed.</returns>
    public int MoveKey(int index, Keyframe key)
    {
        Keyframe[] before = _keys;
        RemoveKey(index);
        int moved = AddKey(key);
        if (moved < 0)
            _keys = before;
        return moved;
    }

    public Keyframe GetKey(int index) => _keys[Checked(index)];

    public void RemoveKey(int index) => _keys = [.. _keys.AsSpan(0, Checked(index)), .. _keys.AsSpan(index + 1)];

    public void ClearKeys() => _keys = [];

    /// <summary>Gives a key one slope on both sides, between those of the straight lines to its neighbours.</summary>
    /// <param name="weight">-1 takes the line from the key before, 1 the line to the next, 0 their mean.</param>
    public void SmoothTangents(int index, float weight)
    {
        Keyframe key = GetKey(index);
        float? arriving = index > 0 ? Slope(_keys[index - 1], key) : null;
        float? leaving = index < _keys.Length - 1 ? Slope(key, _keys[index + 1]) : null;
        float share = float.IsNaN(weight) ? 0.5f : (Math.Clamp(weight, -1, 1) + 1) / 2;
        float slope = float.Lerp(arriving ?? leaving ?? 0, leaving ?? arriving ?? 0, share);
        _keys = [.. _keys];
        _keys[index] = key with { InTangent = slope, OutTangent = slope };
    }

    /// <summary>0 for a curve without keys.</summary>
    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
            return 0;
        time = Wrap(time);
        int next = 0;
        while (next < _keys.Length && _keys[next].Time <= time)
            next++;
        if (next == 0)
            return _keys[0].Value;
        return next == _keys.Length ? _keys[^1].Value : Between(_keys[next - 1], _keys[next], time);
    }

    private static float Slope(in Keyframe from, in Keyframe to) => from.Time == to.Time ? 0 : (to.Value - from.Value) / (to.Time - from.Time);

    private int Checked(int index) =>
        (uint)index < (uint)_keys.Length ? index : throw new ArgumentOutOfRangeException(nameof(index), index, $"The curve has {_keys.Length} keys.");

    private float Wrap(float time)
    {
        float start = _keys[0].Time;
        float length = _keys[^1].Time - start;
        CurveWrapMode mode = time < start ? PreWrapMode : time > start + length ? PostWrapMode : CurveWrapMode.Clamp;
        if (length <= 0 || mode is not (CurveWrapMode.Loop or CurveWrapMode.PingPong))
            return time;

        float rounds = (time - start) / length;
        float whole = MathF.Floor(rounds);
        float part = rounds - whole;
        bool back = mode == CurveWrapMode.PingPong && whole % 2 != 0;
        return start + (back ? 1 - part : part) * length;
    }

    private static float Between(in Keyframe from, in Keyframe to, float time)
    {
        if (!float.IsFinite(from.OutTangent) || !float.IsFinite(to.InTangent))
            return from.Value; // a step

        float length = to.Time - from.Time;
        float x = (time - from.Time) / length;
        float outReach = (from.WeightedTangents & TangentWeights.Out) != 0 ? from.OutWeight : UnweightedReach;
        float inReach = (to.WeightedTangents & TangentWeights.In) != 0 ? to.InWeight : UnweightedReach;
        float u = outReach == UnweightedReach && inReach == UnweightedReach ? x : FindParameter(x, outReach, 1 - inReach);
        float rise = to.Value - from.Value; // so that a level stretch gives its value without a tremble
        return from.Value + Bezier(u, 0, from.OutTangent * outReach * length, rise - to.InTangent * inReach * length, rise);
    }

    /// <summary>Where a Bezier curve from 0 to 1 has reached x. It only rises, so halving finds it.</summary>
    private static float FindParameter(float x, float first, float second)
    {
        float low = 0, high = 1;
        for (int i = 0; i < 24; i++)
        {
            float middle = (low + high) / 2;
            if (Bezier(middle, 0, first, second, 1) < x)
                low = middle;
            else
                high = middle;
        }
        return (low + high) / 2;
    }

    private static float Bezier(float t, float a, float b, float c, float d)
    {
        float s = 1 - t;
        return s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
    }
}
