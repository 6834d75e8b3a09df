using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>How a particle's look changes over its life, from 0 to 1. Set a new curve or gradient to change it.</summary>
[Serializable]
public sealed class LifetimeModule
{
    private const int Steps = 64;

    /// <summary>Both at even steps, since looking them up is many times faster than working them out.</summary>
    private (Vector4 Color, float Size)[]? _table;
    private float _largestSize;

    /// <summary>Times the colour at birth.</summary>
    [field: Serialized]
    public Gradient? Color { get; set => (field, _table) = (value?.Copy(), null); }

    /// <summary>Times the size at birth.</summary>
    [field: Serialized]
    public AnimationCurve? Size { get; set => (field, _table) = (value?.Copy(), null); }

    internal float LargestSize
    {
        get
        {
            _table ??= BuildTable();
            return _largestSize;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal (Vector4 Color, float Size) At(float age)
    {
        (Vector4 Color, float Size)[] table = _table ??= BuildTable();
        float place = age * Steps;
        int step = Math.Clamp(float.ConvertToIntegerNative<int>(place), 0, Steps - 1);
        place -= step;
        return (Vector4.Lerp(table[step].Color, table[step + 1].Color, place), float.Lerp(table[step].Size, table[step + 1].Size, place));
    }

    private (Vector4, float)[] BuildTable()
    {
        var table = new (Vector4 Color, float Size)[Steps + 1];
        _largestSize = 0;
        for (int i = 0; i <= Steps; i++)
        {
            float age = (float)i / Steps;
            table[i] = (Color?.Evaluate(age).ToVector4() ?? Vector4.One, Size?.Evaluate(age) ?? 1);
            _largestSize = MathF.Max(_largestSize, MathF.Abs(table[i].Size));
        }
        return table;
    }
}
