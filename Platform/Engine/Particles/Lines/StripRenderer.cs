using System.Numerics;
using Engine.Particles;

namespace Engine;

/// <summary>
/// The base of lines and trails: a flat strip through points. Width and colour run over its length from 0 to 1, in a trail
/// with gaps over that of each piece. Widths are metres of the world, whatever the object's scale.
/// </summary>
public abstract class StripRenderer : EffectRenderer
{
    public const int MostPositions = 65_536;

    private static readonly StripBuilder Builder = new();
    private static Material? s_plain;

    [Serialized] private AnimationCurve _widthCurve = EvenWidth();
    [Serialized] private Gradient _colorGradient = new();

    private protected StripRenderer()
    {
    }

    /// <summary>A copy in both directions. None, or one without keys, is 1 all along.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public AnimationCurve WidthCurve
    {
        get => _widthCurve.Copy();
        set => _widthCurve = value is { Keys.Length: > 0 } ? value.Copy() : EvenWidth();
    }

    [field: Serialized]
    public float WidthMultiplier { get; set; } = 1;

    /// <summary>As it is drawn, with the multiplier.</summary>
    public float StartWidth
    {
        get => WidthAt(0);
        set => SetWidthAtEnd(0, value);
    }

    public float EndWidth
    {
        get => WidthAt(1);
        set => SetWidthAtEnd(1, value);
    }

    /// <summary>A copy in both directions. None is white.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public Gradient ColorGradient
    {
        get => _colorGradient.Copy();
        set => _colorGradient = value?.Copy() ?? new Gradient();
    }

    public Color StartColor
    {
        get => ColorAt(0);
        set => SetEndColors(value, EndColor);
    }

    public Color EndColor
    {
        get => ColorAt(1);
        set => SetEndColors(StartColor, value);
    }

    /// <summary>Round the outside of each corner; with none it is pointed. Up to 16 are drawn.</summary>
    [field: Serialized]
    public int CornerVertices { get; set; }

    /// <summary>Round each side of both ends; with none they are cut straight. Up to 16 are drawn.</summary>
    [field: Serialized]
    public int CapVertices { get; set; }

    [field: Serialized]
    public LineAlignment Alignment { get; set; }

    [field: Serialized]
    public LineTextureMode TextureMode { get; set; }

    /// <summary>Along the strip and across it.</summary>
    [field: Serialized]
    public Vector2 TextureScale { get; set; } = Vector2.One;

    /// <summary>Only stored.</summary>
    [field: Serialized]
    public float ShadowBias { get; set; } = 0.5f;

    /// <summary>The strip gets normals and tangents, without which a lit material shows ambient light alone.</summary>
    [field: Serialized]
    public bool GenerateLightingData { get; set; }

    internal override Material? FallbackMaterial => PlainMaterial(ref s_plain, isRound: false);

    internal float WidthAt(float share) => _widthCurve.Evaluate(share) * WidthMultiplier;

    internal Color ColorAt(float share) => _colorGradient.Evaluate(share);

    /// <summary>Gives the builder the points in the world, from the start to the end.</summary>
    private protected abstract void Trace(StripBuilder strip);

    private protected sealed override Bounds ComputeBounds()
    {
        Builder.Begin();
        Trace(Builder);
        return Builder.Measure(this) ?? new Bounds(Transform.Position, Vector3.Zero);
    }

    private protected sealed override void Build(Mesh mesh, in EffectView view)
    {
        Builder.Begin();
        Trace(Builder);
        Builder.Build(this, mesh, Alignment == LineAlignment.TransformZ ? view with { Forward = Transform.Forward, IsOrthographic = true } : view);
    }

    private static AnimationCurve EvenWidth() => AnimationCurve.Linear(0, 1, 1, 1);

    /// <summary>The other end keeps its width. Between two keys the width changes evenly.</summary>
    private void SetWidthAtEnd(float end, float width)
    {
        if (WidthMultiplier == 0)
            (_widthCurve, WidthMultiplier) = (AnimationCurve.Linear(0, 0, 1, 0), 1);
        float value = width / WidthMultiplier;
        if (_widthCurve.Evaluate(end) == value)
            return;
        _widthCurve.AddKey(new Keyframe(1 - end, _widthCurve.Evaluate(1 - end)));
        _widthCurve.AddKey(new Keyframe(end, value));
        Keyframe[] keys = [.. _widthCurve.Keys];
        keys[Array.FindLastIndex(keys, key => key.Time == end)].Value = value; // of a step's two keys the last one counts
        _widthCurve.Keys = keys;
        if (keys.Length > 2)
            return;
        _widthCurve.SmoothTangents(0, 0);
        _widthCurve.SmoothTangents(1, 0);
    }

    private void SetEndColors(Color start, Color end)
    {
        if (start == StartColor && end == EndColor)
            return;
        _colorGradient.ColorKeys =
            [new(start with { A = 1 }, 0), .. _colorGradient.ColorKeys.Where(static key => key.Time is > 0 and < 1), new(end with { A = 1 }, 1)];
        _colorGradient.AlphaKeys = [new(start.A, 0), .. _colorGradient.AlphaKeys.Where(static key => key.Time is > 0 and < 1), new(end.A, 1)];
    }
}
