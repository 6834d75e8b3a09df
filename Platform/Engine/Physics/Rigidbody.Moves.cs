using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

// Moves are asked for once a frame, but made in steps of another length: one step gets the way of two frames, the next
// one that of half a frame. Taken for speeds, these ways would shake off whatever a kinematic body carries. So it keeps
// the speed with which it was moved, and a step is worth more or less time to it: its pace. Its load keeps that pace in
// the movement that the two have in common.
public sealed partial class Rigidbody
{
    /// <summary>A move that is faster than the last by more metres a second is a jump: it touches nothing on the way. Rounded up a little.</summary>
    internal const float JumpSpeed = 50.01f;

    private Vector3? _targetPosition;
    private Quaternion? _targetRotation;

    /// <summary>How often the transform had been set when the body was last told to move, or was last moved by a step.</summary>
    private uint _timesPlaced;
    private uint _timesTurned;

    /// <summary>The start of the first frame whose move is still to be made.</summary>
    private double _targetSince;

    /// <summary>The time of the frames whose moves are still to be made; 0 when a step asked for the move.</summary>
    private float _targetSeconds;

    /// <summary>How many steps the frame had that began to ask for the move.</summary>
    private float _targetSteps;

    /// <summary>The part of the way to the target that the running step makes.</summary>
    private float _targetShare = 1;

    /// <summary>For how many times its length the running step moves a kinematic body on.</summary>
    internal float Pace { get; private set; } = 1;

    /// <summary>How far a kinematic body turns in the running step: the axis, as long as the angle.</summary>
    internal Vector3 Turn { get; private set; }

    internal Vector3 TurnBefore { get; private set; }

    /// <summary>Whether the running step puts a kinematic body elsewhere.</summary>
    internal bool Jumps { get; private set; }

    /// <summary>How much faster a kinematic body turns than in the step before, in radians a second.</summary>
    private Vector3 _turnsFaster;

    /// <summary>How the speed of a kinematic body changes, as its contacts see it.</summary>
    private Vector3 _acceleration;

    /// <summary>How fast it is for them when the running step begins.</summary>
    private Vector3 _velocityBefore;

    /// <summary>How long its last move takes, and for how much of that it was under way when the running step began.</summary>
    private float _moveSeconds;
    private float _secondsMade;

    /// <summary>What carries or pushes the body's island in the running step.</summary>
    internal Ride Ride { get; set; }

    private bool HasTarget => _targetPosition is not null || _targetRotation is not null;

    /// <summary>
    /// Moves there with the steps of the next frame that has any; asked within a step, or for a step on request, with that
    /// one step. A kinematic body pushes what is in its way and carries what lies on it; any other is simply put there.
    /// Switching the body off or setting its transform ends the move.
    /// </summary>
    public void MovePosition(Vector3 position)
    {
        if (!IsFinite(position))
            return;
        NoteMove();
        _targetPosition = position;
    }

    public void MoveRotation(Quaternion rotation)
    {
        NoteMove();
        _targetRotation = Engine.Rotation.Normalize(rotation);
    }

    public void Move(Vector3 position, Quaternion rotation)
    {
        MovePosition(position);
        MoveRotation(rotation);
    }

    /// <summary>How far the body goes in a step if nothing changes its speed.</summary>
    internal Vector3 WayIn(float step) => _velocity * (_isKinematic ? step * Pace : step);

    /// <summary>The shape of one of its colliders once it has made a share of its way through a step.</summary>
    internal Shape PartAt(Collider part, float share, float step)
    {
        Matrix3 axes = _isKinematic && Turn != default ? Matrix3.FromRotation(FromRotationVector(Turn * share) * _rotation) : _axes;
        return part.PartShape.At(_position + WayIn(step) * share, axes);
    }

    /// <summary>No point of the collider is farther from the place about which a kinematic body turns.</summary>
    internal static float ReachOf(Collider part) => part.PartShape.Center.Length() + part.PartShape.Half.Length() + part.PartShape.Radius;

    /// <summary>How much faster turning moves a place on a kinematic body than in the step before.</summary>
    internal float SpeedUpAt(Vector3 place) => Vector3.Cross(_turnsFaster, place - _position).Length();

    /// <summary>Adds how this kinematic body moves at the place of its load when the step ends, and since when in the step it does.</summary>
    internal Ride AddTo(Ride ride, Rigidbody load, float step, float since)
    {
        Vector3 lever = load._position + load._axes.Times(load._centerOfMass) - _position;
        lever = Vector3.Transform(lever, FromRotationVector(_angularVelocity * MathF.Max(step * ContactSolver.LastMiddle - since, 0)));
        ride.TurningVelocity = Vector3.Cross(_angularVelocity, lever);
        ride.Velocity = _velocityBefore + _acceleration * step + ride.TurningVelocity;
        ride.Velocities.Encapsulate(ride.Velocity);
        ride.Acceleration = _acceleration;
        ride.AngularVelocities.Encapsulate(_angularVelocity);
        ride.ExtraSeconds = (Pace - 1) * (step - since);
        return ride;
    }

    private void NoteMove()
    {
        bool isWaiting = HasTarget; // also one that was set back since, as a belt is in each frame
        ForgetOverruledMoves();
        if (!isWaiting)
        {
            _targetSince = Time.Now - Time.DeltaTime;
            _targetSteps = Physics.SimulationMode == SimulationMode.FixedUpdate ? MainLoop.StepsMade : 1;
        }
        _targetSeconds = MainLoop.StepsLeft > 0 ? 0 : (float)(Time.Now - _targetSince);
        WakeUp();
    }

    /// <summary>Who has set the transform since the body was told to move wants it there.</summary>
    private void ForgetOverruledMoves()
    {
        Transform transform = Transform;
        ForgetMoves(position: transform.TimesPlaced != _timesPlaced, rotation: transform.TimesTurned != _timesTurned);
        NoteTimesSet(transform);
    }

    private void NoteTimesSet(Transform transform) => (_timesPlaced, _timesTurned) = (transform.TimesPlaced, transform.TimesTurned);

    private void ForgetMoves(bool position, bool rotation)
    {
        if (position)
            _targetPosition = null;
        if (rotation)
            _targetRotation = null;
        if (HasTarget)
            return;
        _targetSeconds = 0;
        _targetShare = 1;
    }

    /// <summary>Gives a kinematic body its velocities and its pace for a step.</summary>
    private void SetOut(float step, int stepsLeft)
    {
        bool isByFrames = stepsLeft > 0 && _targetSeconds > 0;
        Jumps = Vector3.Distance(((_targetPosition ?? _position) - _position) / (isByFrames ? _targetSeconds : step), _velocity) > JumpSpeed;
        bool followsFrames = isByFrames && !Jumps;
        bool isUnderWay = followsFrames && _targetShare < 1;
        _targetShare = followsFrames ? 1f / stepsLeft : 1;
        Vector3 velocity = _targetPosition is { } place ? (place - _position) * _targetShare / step : default;
        Vector3 angular = _targetRotation is { } turn ? RotationVector(turn * Quaternion.Conjugate(_rotation)) * _targetShare / step : default;

        // Not every way is that of its frames: a script may count steps itself, or go on from where the last step has left
        // the body. Of the two speeds that it can have meant, the one nearer to the last counts. Where a frame is a step, only the
        // frames tell it, however they differ.
        if (followsFrames)
        {
            float byFrames = _targetSeconds * _targetShare / step, bySteps = _targetSteps > 0 ? _targetSteps * _targetShare : 1;
            Pace = Physics.SimulationMode == SimulationMode.Update || ChangeAt(byFrames) <= ChangeAt(bySteps) ? byFrames : bySteps;
        }
        (Vector3 last, _velocity) = (_velocity, velocity / Pace);
        if (!isUnderWay)
            SpeedUp(last, step * Pace / _targetShare);
        _velocityBefore = _velocity + _acceleration * (_secondsMade - _moveSeconds / 2);
        _secondsMade += step * Pace;
        _turnsFaster = angular / Pace - _angularVelocity;
        _angularVelocity = angular / Pace;
        (TurnBefore, Turn) = (Turn, angular * step);
        if (!IsActive && HasTarget)
            TakeTarget(); // it is there already, and takes no part in the step

        float ChangeAt(float pace) => Vector3.Distance(velocity / pace, _velocity) + Vector3.Distance(angular / pace, _angularVelocity);
    }

    /// <summary>
    /// A kinematic body makes its way evenly within a frame, and changes its speed all at once between two. Friction follows
    /// only in time, and the load of a wagon would creep outwards in every bend. So as long as friction can hold it at all,
    /// contacts see the speed change evenly, with the same way in the end. What sets out from rest does so at once, as it
    /// stops: the load of what is moved in some frames only would creep ahead.
    /// </summary>
    /// <param name="last">The speed of the move before.</param>
    /// <param name="seconds">How long the new one takes.</param>
    private void SpeedUp(Vector3 last, float seconds)
    {
        _acceleration = (_velocity - last) / ((seconds + _moveSeconds) / 2);
        if (Jumps || last == default || !(_acceleration.Length() <= ContactSolver.Friction * Physics.Gravity.Length()))
            _acceleration = default;
        _moveSeconds = seconds;
        _secondsMade = 0;
    }

    /// <summary>Ends a step of a kinematic body.</summary>
    private void ApproachTarget()
    {
        if (_targetShare == 1)
        {
            TakeTarget();
            return;
        }
        if (_targetPosition is { } place)
            _position += (place - _position) * _targetShare;
        if (_targetRotation is { } turn)
            _rotation = Engine.Rotation.Normalize(Quaternion.Slerp(_rotation, turn, _targetShare));
        _axes = Matrix3.FromRotation(_rotation);
        _targetSeconds *= 1 - _targetShare;
        _targetSteps *= 1 - _targetShare;
    }

    private void TakeTarget()
    {
        _position = _targetPosition ?? _position;
        _rotation = _targetRotation ?? _rotation;
        _axes = Matrix3.FromRotation(_rotation);
        ForgetMoves(position: true, rotation: true);
    }
}
