using System.Numerics;

namespace Engine.UI;

public partial class ScrollRect
{
    /// <summary>Units a second; slower content stops.</summary>
    private const float RestingSpeed = 1;

    /// <summary>How long a drag's speed is remembered, so that one slow frame before the release does not spoil a throw.</summary>
    private const float SpeedMemorySeconds = 0.06f;

    /// <summary>How far content can be pulled beyond an end at most, as a part of the view.</summary>
    private const float LongestPull = 0.5f;

    private Vector2 _velocity;
    private PointerEventData? _dragger;

    /// <summary>Another finger that drags too, and has the view once the first one has let go.</summary>
    private PointerEventData? _nextDragger;
    private Vector2 _pointer;

    /// <summary>How far the content was dragged in this frame.</summary>
    private Vector2 _dragged = Vector2.Zero;

    /// <summary>Of the content, in units a second.</summary>
    public Vector2 Velocity
    {
        get => _velocity;
        set => _velocity = value;
    }

    public void StopMovement() => _velocity = Vector2.Zero;

    /// <summary>A press catches gliding content.</summary>
    public virtual void OnInitializePotentialDrag(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            StopMovement();
    }

    public virtual void OnBeginDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Left || !IsActive)
            return;
        if (_dragger is { IsDragging: true })
            _nextDragger = data;
        else
            Follow(data, data.Position - data.Delta); // from where it was a frame ago: the move that begins a drag may be all of it
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (data != _dragger || !IsActive || !RectTools.TryGetLocalPoint(View, data.Position, data.PressEventCamera, out Vector2 pointer))
            return;
        for (int axis = 0; axis < 2; axis++)
        {
            if (Scrolls(axis))
                Pull(axis, _pointer[axis] - pointer[axis]);
        }
        _pointer = pointer;
    }

    public virtual void OnEndDrag(PointerEventData data)
    {
        if (data == _nextDragger)
            _nextDragger = null;
        if (data != _dragger)
            return;
        _dragger = null;
        if (_nextDragger is { IsDragging: true } next && IsActive)
            Follow(next, next.Position);
        _nextDragger = null;
    }

    /// <summary>A view that scrolls sideways only takes the plain wheel for that.</summary>
    public virtual void OnScroll(PointerEventData data)
    {
        Vector2 way = data.ScrollDelta * ScrollSensitivity;
        if (!Vertical && way.X == 0)
            way.X = -way.Y;
        for (int axis = 0; axis < 2 && IsActive; axis++)
        {
            if (Scrolls(axis))
                ScrollWithinEnds(axis, way[axis]);
        }
    }

    private void Follow(PointerEventData data, Vector2 from)
    {
        if (RectTools.TryGetLocalPoint(View, from, data.PressEventCamera, out _pointer))
            _dragger = data;
    }

    /// <summary>Beyond an end elastic content follows the pointer less and less, and comes back along the same curve.</summary>
    private void Pull(int axis, float way)
    {
        Travel travel = Locate(axis);
        float limit = View.Rect.Size[axis] * LongestPull;
        if (MovementType == ScrollMovement.Elastic && limit > 0)
        {
            float stretch = Math.Clamp(travel.Excess / limit, -0.999f, 0.999f);
            Travel pulled = travel.After(limit * stretch / (1 - MathF.Abs(stretch)) - travel.Excess + way);
            way = pulled.Position - pulled.Excess + pulled.Excess / (1 + MathF.Abs(pulled.Excess) / limit) - travel.Position;
        }
        else if (MovementType != ScrollMovement.Unrestricted)
        {
            way -= travel.After(way).Excess;
        }
        Scroll(axis, way);
        _dragged[axis] -= way;
    }

    /// <summary>All motion is worked out in closed form, so that it is the same at every frame rate.</summary>
    private void Advance(int axis, float seconds)
    {
        float dragged = _dragged[axis];
        _dragged[axis] = 0;
        if (!(seconds > 0))
            return;
        if (!float.IsFinite(_velocity[axis]) || !Scrolls(axis))
            _velocity[axis] = 0;
        if (_dragger is not null || dragged != 0)
            _velocity[axis] = Inertia ? float.Lerp(dragged / seconds, _velocity[axis], MathF.Exp(-seconds / SpeedMemorySeconds)) : 0;
        else if (MovementType == ScrollMovement.Elastic && Scrolls(axis) && MathF.Abs(Locate(axis).Excess) > Tolerance)
            SpringBack(axis, seconds);
        else if (Scrolls(axis))
            Glide(axis, seconds);
    }

    private void Glide(int axis, float seconds)
    {
        float speed = Inertia && DecelerationRate > 0 && MathF.Abs(_velocity[axis]) >= RestingSpeed ? -_velocity[axis] : 0;
        float decay = speed != 0 ? MathF.Log(Math.Min(DecelerationRate, 1)) : 0;
        bool slowsDown = decay < -1e-3f;
        float way = speed * (slowsDown ? (MathF.Exp(decay * seconds) - 1) / decay : seconds);
        float excess = MovementType == ScrollMovement.Unrestricted ? 0 : Locate(axis).After(way).Excess;
        bool passesEnd = MathF.Abs(excess) > Tolerance;
        if (passesEnd)
            way -= excess;
        Scroll(axis, way);
        float arriving = speed + decay * way;
        _velocity[axis] = passesEnd && MovementType != ScrollMovement.Elastic ? 0 : -arriving + 0f; // never -0

        // The spring takes over at the end, not wherever the frame would have carried the content.
        if (passesEnd && MovementType == ScrollMovement.Elastic && speed != 0)
            SpringBack(axis, Math.Max(0, seconds - (slowsDown ? MathF.Log(arriving / speed) / decay : way / speed)));
    }

    /// <summary>A spring that is damped just enough not to swing.</summary>
    private void SpringBack(int axis, float seconds)
    {
        const float shortestSpring = 0.001f, restingWay = 0.05f;
        float stiffness = 2 / (Elasticity > shortestSpring ? Elasticity : shortestSpring), fade = MathF.Exp(-stiffness * seconds);
        float excess = Locate(axis).Excess, speed = -_velocity[axis], push = speed + stiffness * excess;
        float left = (excess + push * seconds) * fade;
        speed = (speed - stiffness * push * seconds) * fade;
        bool returns = left * speed < 0;
        if (returns && MathF.Abs(left) < restingWay || MathF.Abs(excess) > Tolerance && left * excess <= 0)
            left = speed = 0;
        _velocity[axis] = -speed + 0f;
        Scroll(axis, left - excess);
    }
}
