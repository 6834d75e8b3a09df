/*
 * Keeps a list of touches that input events change and that NextFrame ages. Take applies an event
 * at once through Begin or Change, or queues it, and NextFrame plays the queue back through Take.
 * Touches and finger sources sit in two lists that share indices, so both must grow and shrink
 * together. An ended touch stays listed until the next NextFrame removes it.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Follows the fingers from frame to frame. Every touch is seen to begin and to end: an end that comes in the frame
/// of the beginning waits for the next frame, and so does everything that this finger does after it.
/// </summary>
internal sealed class TouchTracker
{
    private const float TapSeconds = 0.4f;
    private const float TapPixels = 30;

    private readonly List<Touch> _touches = [];
    private readonly List<ulong> _sources = [];
    private readonly List<InputEvent> _waiting = [];
    private readonly List<InputEvent> _delivering = [];
    /// <summary>
    /// The huge start value keeps the very first touch from counting as a repeated tap.
    /// </summary>
    private float _sinceTap = float.MaxValue;
    private Vector2 _tapPosition;
    private int _tapCount;

    internal ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(_touches);

    internal bool AnyDown => _touches.Exists(static t => t.Phase is not (TouchPhase.Ended or TouchPhase.Canceled));

    /// <summary>
    /// Touches are appended and removed in order, so index 0 is the one that began earliest among
    /// those still listed.
    /// </summary>
    internal bool IsFirst(ulong finger) => _sources.Count > 0 && _sources[0] == finger;

    internal ulong SourceOf(int index) => _sources[index];

    internal void NextFrame(float elapsed)
    {
        _sinceTap += elapsed;
        // Runs backwards so that a removal does not shift entries still to be visited.
        for (int i = _touches.Count - 1; i >= 0; i--)
        {
            ref Touch touch = ref CollectionsMarshal.AsSpan(_touches)[i];
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                _touches.RemoveAt(i);
                _sources.RemoveAt(i);
                continue;
            }
            // Adds up while the touch rests: after a move, two frames of 0.02 s give 0.02, then
            // 0.04.
            touch.TimeDelta = touch.Phase == TouchPhase.Stationary ? touch.TimeDelta + elapsed : elapsed;
            touch.Phase = TouchPhase.Stationary;
            touch.PositionDelta = Vector2.Zero;
        }

        // Take may queue an event again, so the loop runs over a second list and leaves _waiting
        // free to grow.
        _delivering.AddRange(_waiting);
        _waiting.Clear();
        foreach (InputEvent waited in _delivering)
            Take(waited);
        _delivering.Clear();
    }

    internal void Take(in InputEvent change)
    {
        int index = _sources.IndexOf(change.Finger);
        var phase = (TouchPhase)change.Code;
        if (MustWait(change.Finger, index, phase))
            _waiting.Add(change);
        else if (phase == TouchPhase.Began && index < 0)
            Begin(change);
        else if (phase != TouchPhase.Began && index >= 0)
            Change(ref CollectionsMarshal.AsSpan(_touches)[index], change, phase);
    }

    internal void CancelAll()
    {
        _waiting.Clear();
        foreach (ref Touch touch in CollectionsMarshal.AsSpan(_touches))
            touch.Phase = TouchPhase.Canceled;
    }

    private bool MustWait(ulong finger, int index, TouchPhase phase)
    {
        // One queued event holds back all later ones of its finger, which keeps their order.
        foreach (InputEvent waiting in _waiting)
        {
            if (waiting.Finger == finger)
                return true;
        }
        if (index < 0)
            return false;
        TouchPhase current = _touches[index].Phase;
        return current is TouchPhase.Ended or TouchPhase.Canceled
            || current == TouchPhase.Began && phase is TouchPhase.Ended or TouchPhase.Canceled;
    }

    private void Begin(in InputEvent change)
    {
        // Measured from one beginning to the next, whichever finger it is: beginnings at 0, 0.3
        // and 0.6 s on one spot count 1, 2, 3; a gap of 0.5 s restarts at 1.
        bool again = _sinceTap <= TapSeconds && Vector2.Distance(change.Position, _tapPosition) <= TapPixels;
        _tapCount = again ? _tapCount + 1 : 1;
        _tapPosition = change.Position;
        _sinceTap = 0;

        _sources.Add(change.Finger);
        _touches.Add(new Touch
        {
            FingerId = LowestFreeId(),
            Position = change.Position,
            RawPosition = change.Position,
            TapCount = _tapCount,
            Phase = TouchPhase.Began,
            Pressure = change.Amount,
            MaximumPressure = 1,
            AltitudeAngle = MathF.PI / 2,
        });
    }

    private static void Change(ref Touch touch, in InputEvent change, TouchPhase phase)
    {
        // Summed, since several moves may arrive in one frame.
        touch.PositionDelta += change.Position - touch.Position;
        touch.Position = change.Position;
        touch.Pressure = change.Amount;
        // A move in the frame of the beginning updates the position but leaves Began visible.
        if (touch.Phase != TouchPhase.Began)
            touch.Phase = phase;
    }

    private int LowestFreeId()
    {
        int id = 0;
        // With ids 0 and 2 in use the result is 1; an ended touch holds its id until it is
        // removed.
        while (_touches.Exists(t => t.FingerId == id))
            id++;
        return id;
    }
}
