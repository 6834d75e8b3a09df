using System.Numerics;

namespace Engine;

/// <summary>A number, kept within limits when it has any.</summary>
public abstract class NumberParameter<T>(T value, bool isOverridden, T min, T max, bool interpolates) : VolumeParameter<T>(value, isOverridden)
    where T : INumber<T>
{
    public T Min => min;

    public T Max => max;

    public override T Value
    {
        get => base.Value;
        set => base.Value = T.Clamp(value, min, max);
    }

    protected sealed override T Blend(T from, T to, float share) =>
        interpolates ? T.CreateTruncating(float.CreateTruncating(from) + float.CreateTruncating(to - from) * share) : base.Blend(from, to, share);
}

public class FloatParameter(
    float value,
    bool isOverridden = false,
    float min = float.NegativeInfinity,
    float max = float.PositiveInfinity,
    bool interpolates = true)
    : NumberParameter<float>(value, isOverridden, min, max, interpolates);

public class IntParameter(int value, bool isOverridden = false, int min = int.MinValue, int max = int.MaxValue, bool interpolates = true)
    : NumberParameter<int>(value, isOverridden, min, max, interpolates);

public class BoolParameter(bool value, bool isOverridden = false) : VolumeParameter<bool>(value, isOverridden);

public class ColorParameter(Color value, bool isOverridden = false) : VolumeParameter<Color>(value, isOverridden)
{
    protected override Color Blend(Color from, Color to, float share) => Color.Lerp(from, to, share);
}

public class Vector2Parameter(Vector2 value, bool isOverridden = false) : VolumeParameter<Vector2>(value, isOverridden)
{
    protected override Vector2 Blend(Vector2 from, Vector2 to, float share) => Vector2.Lerp(from, to, share);
}

public class Vector3Parameter(Vector3 value, bool isOverridden = false) : VolumeParameter<Vector3>(value, isOverridden)
{
    protected override Vector3 Blend(Vector3 from, Vector3 to, float share) => Vector3.Lerp(from, to, share);
}

public class Vector4Parameter(Vector4 value, bool isOverridden = false) : VolumeParameter<Vector4>(value, isOverridden)
{
    protected override Vector4 Blend(Vector4 from, Vector4 to, float share) => Vector4.Lerp(from, to, share);
}

/// <summary>Textures are never mixed: the later one wins.</summary>
public class TextureParameter(Texture? value, bool isOverridden = false) : VolumeParameter<Texture?>(value, isOverridden);
