using System.Numerics;

namespace Engine.Navigation;

public sealed partial class NavMeshAgent
{
    /// <summary>In metres: so near to its end it has arrived, and pushed so far from there it walks back.</summary>
    private const float Arrived = 0.02f;
    private const float PushedAway = 0.2f;

    /// <summary>Seconds without progress until a crowded end counts as reached.</summary>
    private const float Patience = 0.5f;

    private Arrival _arrival;

    /// <summary>The least distance to this end so far, and the seconds since it last shrank.</summary>
    private Vector3 _watchedEnd;
    private float _nearest;
    private float _stalled;
    private bool _isHeldUp;

    private enum Arrival
    {
        UnderWay,
        AtEnd,

        /// <summary>It has given up getting nearer to an end that others want too.</summary>
        Content,

        /// <summary>It was sent again to where others keep it from, and goes when they let it.</summary>
        Waiting,
    }

    /// <summary>It rests at the end of its path, or as near as others let it. The path stays, to lead it back when it is pushed.</summary>
    private bool HasArrived => _arrival != Arrival.UnderWay;

    /// <summary>In metres: an end that has moved further is another, whoever stands there.</summary>
    private float SameEnd => 4 * Radius + PushedAway;

    private float BrakingWay => Speed * Speed / (2 * Acceleration);

    private void SetOff() => (_arrival, _watchedEnd, _nearest) = (Arrival.UnderWay, _corridor.End, float.MaxValue);

    /// <summary>A new path to about the former end does not begin the struggle for it anew, or who follow someone would never rest.</summary>
    private void CarryOn(Vector3 formerEnd)
    {
        float moved = Vector3.Distance(formerEnd, _corridor.End);
        bool hasRunOut = !AutoBraking && Vector3.Distance(_watchedEnd, _corridor.End) < PushedAway
            && Vector3.Distance(_spot.Position, _corridor.End) < StoppingDistance + BrakingWay + PushedAway;
        if (moved > SameEnd)
            SetOff();
        else if (!HasArrived || _arrival == Arrival.AtEnd && hasRunOut)
            return;
        else if (_isHeldUp && !IsStopped)
            _arrival = Arrival.Waiting;
        else
            SetOff();
    }

    /// <summary>Where the end is taken, it rests among those who came first. One that had its place walks back to it.</summary>
    private void WatchEnd(in Walker walker, float seconds)
    {
        _isHeldUp = walker.IsHeldUp;
        if (Vector3.Distance(_watchedEnd, _corridor.End) > PushedAway)
        {
            // An end that goes with one who rests has only been pushed along with him.
            _watchedEnd = _corridor.End;
            if (!Crowd.IsTaken(walker.End, Index, within: PushedAway))
                SetOff();
        }

        float distance = Vector3.Distance(_spot.Position, _corridor.End);
        if (HasArrived)
        {
            bool isPushedAway = _arrival == Arrival.AtEnd && AutoBraking && distance > StoppingDistance + PushedAway;
            if (isPushedAway && !Crowd.IsTaken(walker.End, Index) || _arrival == Arrival.Waiting && !_isHeldUp)
                SetOff();
            return;
        }
        _stalled = distance < _nearest - Arrived ? 0 : _stalled + seconds;
        if (_stalled == 0)
            _nearest = distance;
        else if (_stalled > Patience && walker.TouchesRival && TryArrive(Arrival.Content))
            _steered = default;
    }

    /// <summary>False while another path is to come.</summary>
    private bool TryArrive(Arrival arrival)
    {
        SearchOnward();
        if (!PathPending)
            _arrival = arrival;
        return HasArrived;
    }
}
