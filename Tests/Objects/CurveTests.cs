/*
 * Checks how curves and gradients are evaluated between their keys, on them and outside them, with
 * expected values worked out by hand.
 */
using Engine;
using Xunit;

namespace Tests.Objects;

public sealed class CurveTests
{
    [Theory]
    [InlineData(CurveWrapMode.Clamp, -1, 0)]
    [InlineData(CurveWrapMode.Clamp, 0.5f, 1)]
    [InlineData(CurveWrapMode.Clamp, 1, 2)]
    [InlineData(CurveWrapMode.Clamp, 5, 2)]
    [InlineData(CurveWrapMode.Loop, 1.25f, 0.5f)]
    [InlineData(CurveWrapMode.Loop, -0.25f, 1.5f)]
    [InlineData(CurveWrapMode.PingPong, 1.25f, 1.5f)]
    [InlineData(CurveWrapMode.PingPong, 2.25f, 0.5f)]
    public void Continues_outside_its_keys(CurveWrapMode mode, float time, float expected)
    {
        // The line runs from 0 to 2 within one second. Loop takes 1.25 to 0.25, hence 0.5;
        // PingPong runs back from the end to 0.75, hence 1.5.
        Engine.AnimationCurve curve = Engine.AnimationCurve.Linear(0, 0, 1, 2);
        curve.PreWrapMode = curve.PostWrapMode = mode;
        Assert.Equal(expected, curve.Evaluate(time), 1e-5);
    }

    [Fact]
    public void Tangents_shape_the_way_between_keys()
    {
        // The keys come out of order and have to be sorted by time. The infinite tangent makes a
        // step: the value stays 1 until time 3.
        var curve = new Engine.AnimationCurve(new Keyframe(2, 1), new Keyframe(0, 0), new Keyframe(3, 5, float.PositiveInfinity));
        Assert.Equal(0.15625f, curve.Evaluate(0.5f), 1e-5); // 3x² - 2x³ at a quarter of the way
        Assert.Equal(1, curve.Evaluate(2.9f));
        Assert.Equal(5, curve.Evaluate(3));

        // With these weights the time is 1 - (1 - t)³, which is 0.875 at t = 0.5, where the value
        // is halfway.
        var late = new Engine.AnimationCurve(
            new Keyframe(0, 0) { WeightedTangents = TangentWeights.Out, OutWeight = 1 },
            new Keyframe(1, 1) { WeightedTangents = TangentWeights.In, InWeight = 0 });
        Assert.Equal(0.5f, late.Evaluate(0.875f), 1e-5); // 7/8 of the time pass on the first half of the way
    }

    [Fact]
    public void A_gradient_has_keys_for_colour_and_alpha()
    {
        var gradient = new Engine.Gradient
        {
            ColorKeys = [new(new Color(0, 0, 1), 1), new(new Color(1, 0, 0), 0.5f)],
            AlphaKeys = [new(0, 0), new(1, 1)],
        };
        // Time 0.25 lies before the first colour key, so red holds there while alpha is already
        // blended.
        Assert.Equal(new Color(1, 0, 0, 0.25f), gradient.Evaluate(0.25f));
        Assert.Equal(new Color(0.5f, 0, 0.5f, 0.75f), gradient.Evaluate(0.75f));
        // Fixed takes the next key instead of blending: at 0.75 that is the key at 1, for colour
        // and alpha alike.
        gradient.Mode = GradientMode.Fixed;
        Assert.Equal(new Color(0, 0, 1, 1), gradient.Evaluate(0.75f));
    }
}
