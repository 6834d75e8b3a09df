using System.Numerics;

namespace Engine;

/// <summary>A number, kept within limits when it has any.</summary>
public abstract class NumberParameter<T>(T value, bool isOverridden, T min, T max, bool interpolates) : VolumeParameter<T>(value, isOverridden)
    where T : INumber<T>
{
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

public class Vector2Parameter(Vector2 value, bool isOverridden = false, bool interpolates = true) : VolumeParameter<Vector2>(value, isOverridden)
{
    protected override Vector2 Blend(Vector2 from, Vector2 to, float share) =>
        interpolates ? Vector2.Lerp(from, to, share) : base.Blend(from, to, share);
}

/// <summary>From a lower number to a higher one, both within limits.</summary>
public class FloatRangeParameter(Vector2 value, float min, float max, bool isOverridden = false) : Vector2Parameter(value, isOverridden)
{
    public override Vector2 Value
    {
        get => base.Value;
        set
        {
            float from = Math.Clamp(value.X, min, max);
            base.Value = new Vector2(from, MathF.Max(from, MathF.Min(value.Y, max)));
        }
    }
}

public class Vector3Parameter(Vector3 value, bool isOverridden = false, bool interpolates = true) : VolumeParameter<Vector3>(value, isOverridden)
{
    protected override Vector3 Blend(Vector3 from, Vector3 to, float share) =>
        interpolates ? Vector3.Lerp(from, to, share) : base.Blend(from, to, share);
}

public class Vector4Parameter(Vector4 value, bool isOverridden = false) : VolumeParameter<Vector4>(value, isOverridden)
{
    protected override Vector4 Blend(Vector4 from, Vector4 to, float share) => Vector4.Lerp(from, to, share);
}

/// <summary>Textures are never mixed: the later one wins.</summary>
public class TextureParameter(Texture? value, bool isOverridden = false) : VolumeParameter<Texture?>(value, isOverridden);

/// <summary>One of a few choices, which changes half the way from one volume to the next.</summary>
public class HalfwayParameter<T>(T value, bool isOverridden = false) : VolumeParameter<T>(value, isOverridden)
{
    protected override T Blend(T from, T to, float share) => share > 0.5f ? to : from;
}

/// <summary>Curves are never mixed: the later one wins. New keys in the same curve count as a change.</summary>
public class CurveParameter(AnimationCurve value, bool isOverridden = false) : VolumeParameter<AnimationCurve?>(value, isOverridden)
{
    private Keyframe[]? _notedKeys = value.Keys;

    private protected override bool NoteChangeWithin()
    {
        bool changed = !ReferenceEquals(_notedKeys, Value?.Keys);
        _notedKeys = Value?.Keys;
        return changed;
    }
}

/// <summary>A curve from 0 to 1 that shaders read through a <see cref="Rendering.CurveTexture"/>.</summary>
/// <param name="zeroValue">What it gives while it has no keys.</param>
/// <param name="loops">Its end goes over into its beginning, as hues do.</param>
public class TextureCurveParameter(AnimationCurve value, float zeroValue, bool loops, bool isOverridden = false) : CurveParameter(value, isOverridden)
{
    public float ZeroValue => zeroValue;

    public bool Loops => loops;
}
