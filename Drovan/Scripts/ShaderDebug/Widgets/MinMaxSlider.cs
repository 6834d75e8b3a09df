/*
 * Turns presses and drags on a track into a pair of values. OnPointerDown picks a handle and
 * passes on to OnDrag, which moves it; both read the pointer through ValueUnder. Every change of
 * the values ends in SetValues, which clamps them, places the parts and then notifies.
 */
using System.Numerics;
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>Two values on a track from left to right, the lower never above the upper. A press takes the nearer handle.</summary>
public sealed class MinMaxSlider : UIComponent, IPointerDownHandler, IInitializePotentialDragHandler, IDragHandler
{
    // Children of the track.
    public RectTransform? MinHandle;
    public RectTransform? MaxHandle;
    public RectTransform? Fill;

    /// <summary>
    /// Chosen at the press and kept for the whole drag, so the handles do not swap when the pointer
    /// crosses the other one.
    /// </summary>
    private bool _holdsUpper;

    public UIEvent<(float Min, float Max)> ValueChanged { get; } = new();

    public (float Min, float Max) Limits { get; private set; } = (0, 1);

    public (float Min, float Max) Values { get; private set; } = (0, 1);

    /// <summary>The values follow when they are next set.</summary>
    public void SetLimits(float min, float max) => Limits = (Math.Min(min, max), Math.Max(min, max));

    public void SetValues(float min, float max, bool notify = true)
    {
        min = float.IsNaN(min) ? Limits.Min : Math.Clamp(min, Limits.Min, Limits.Max);
        // The upper value is clamped against the new lower one: with limits 0 to 10, (7, 3)
        // becomes (7, 7). NaN falls back to the limit on its side.
        Values = (min, float.IsNaN(max) ? Limits.Max : Math.Clamp(max, min, Limits.Max));
        Place(MinHandle, Values.Min, Values.Min);
        Place(MaxHandle, Values.Max, Values.Max);
        Place(Fill, Values.Min, Values.Max);
        if (notify)
            ValueChanged.Invoke(Values);
    }

    public void OnInitializePotentialDrag(PointerEventData data) => data.UsesDragThreshold = false;

    public void OnPointerDown(PointerEventData data)
    {
        if (ValueUnder(data) is not { } value)
            return;
        // When both values sit on the lower limit, the lower handle could not move, as the upper
        // one stops it. A press exactly there therefore takes the upper.
        _holdsUpper = value > (Values.Min + Values.Max) / 2 || Values.Max == Limits.Min;
        OnDrag(data);
    }

    public void OnDrag(PointerEventData data)
    {
        if (ValueUnder(data) is not { } value)
            return;
        if (_holdsUpper)
            SetValues(Values.Min, value);
        else
            SetValues(Math.Min(value, Values.Max), Values.Max);
    }

    /// <summary>In hundredths of the track, so that values can be read and hit again.</summary>
    private float? ValueUnder(PointerEventData data)
    {
        const int steps = 100;
        Rect track = RectTransform!.Rect;
        // The width check also keeps the division below from dividing by zero.
        if (data.Button != PointerButton.Left || track.Width <= 0 || !RectTools.TryGetLocalPoint(RectTransform, data.Position, data.PressEventCamera, out Vector2 point))
            return null;
        // On a track 200 wide, a point 33.4 from its left edge gives 0.167, rounded to 0.17;
        // limits 0 to 10 make that 1.7.
        double share = Math.Round(Math.Clamp((point.X - track.X) / track.Width, 0, 1) * steps) / steps;
        return (float)double.Lerp(Limits.Min, Limits.Max, share);
    }

    private void Place(RectTransform? part, float from, float to)
    {
        if (part != null)
            part.SetAnchors(part.AnchorMin with { X = Share(from) }, part.AnchorMax with { X = Share(to) });
    }

    /// <summary>
    /// Equal limits give 0 instead of a division by zero. With limits -20 to 20, the value 10 lies
    /// at 0.75.
    /// </summary>
    private float Share(float value) => Limits.Max > Limits.Min ? (value - Limits.Min) / (Limits.Max - Limits.Min) : 0;
}
