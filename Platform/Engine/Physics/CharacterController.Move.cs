using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

public sealed partial class CharacterController
{
    private List<ControllerHit>? _spareHits;
    private float _fallSpeed;
    private Vector3 _lastPlace = new(float.NaN);
    private uint _timesPlaced;

    internal Pressures Pressures => field ??= new Pressures(this);

    /// <summary>How far it was put elsewhere since its last move; no number before the first.</summary>
    internal Vector3 PutBy => Transform.Position - _lastPlace;

    /// <summary>Whether it stood on the ground after its last move up or down. A script may walk and fall in two moves.</summary>
    internal bool HasFooting { get; private set; }

    /// <summary>The way that its last move was to make, if that led neither up nor down.</summary>
    internal Vector3 Walk { get; private set; }

    /// <summary>Of the last move, by the time of the frame.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Whether the last move ended on something.</summary>
    public bool IsGrounded => (CollisionFlags & CollisionFlags.Below) != 0;

    /// <summary>What the last move touched.</summary>
    public CollisionFlags CollisionFlags { get; private set; }

    /// <summary>
    /// Moves by some metres as far as the surroundings allow. The components of the object are told what was hit before
    /// this returns; they may destroy anything, the controller included.
    /// </summary>
    public CollisionFlags Move(Vector3 displacement)
    {
        if (!HasEnabled)
        {
            Log.Error($"The character controller of {Name} cannot move while it is switched off.", this);
            return CollisionFlags.None;
        }
        PhysicsWorld.Default.Synchronize();
        List<ControllerHit> hits = _spareHits ?? [];
        _spareHits = null; // a callback may move the controller again
        var move = new CharacterMove(this, hits);
        Vector3 start = move.Center;
        HasFooting &= PutBy.Y <= 0;
        move.Run(displacement);
        Vector3 moved = move.Center - start;
        CollisionFlags flags = move.Flags;
        if (moved != Vector3.Zero)
            Transform.Position += moved;
        (_lastPlace, _timesPlaced) = (Transform.Position, Transform.TimesPlaced);
        Velocity = Time.DeltaTime > 0 ? moved / Time.DeltaTime : default;
        CollisionFlags = flags;
        HasFooting = IsGrounded || displacement.Y == 0 && HasFooting;
        Walk = displacement.Y == 0 ? displacement : default;

        foreach (ControllerHit hit in hits)
            Tell(hit);
        hits.Clear();
        _spareHits = hits;
        return flags;
    }

    /// <summary>
    /// Walks at a speed in metres a second; its height does not count: the controller falls by itself. Answers whether it
    /// is on the ground. A fall ends where the controller is switched off, or put farther away than it is high.
    /// </summary>
    public bool SimpleMove(Vector3 speed)
    {
        if (Transform.TimesPlaced != _timesPlaced && PutBy.Length() > 2 * Shape.Bounds.Extents.Y)
            _fallSpeed = 0;
        float time = Time.DeltaTime;
        var side = new Vector3(speed.X, 0, speed.Z) * time;
        float fall;
        if (IsGrounded)
        {
            // Far enough down to keep contact on the steepest way downhill.
            _fallSpeed = 0;
            fall = side.Length() * MathF.Tan(Math.Clamp(SlopeLimit, 0, 60) * (MathF.PI / 180)) - Physics.Gravity.Y * time * time;
        }
        else
        {
            _fallSpeed -= Physics.Gravity.Y * time;
            fall = _fallSpeed * time;
        }
        return (Move(side - new Vector3(0, fall, 0)) & CollisionFlags.Below) != 0;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _fallSpeed = 0;
    }

    private void Tell(in ControllerHit hit)
    {
        if (IsDestroyed || GameObject.ContactListeners is not { Count: > 0 } listening)
            return;
        using var listeners = Snapshot<SceneComponent>.Of(listening);
        foreach (ContactListener listener in listeners.Items)
        {
            if (!listener.HasEnabled || (listener.ContactCallbacks & ContactCallbacks.ControllerHit) == 0)
                continue;
            try
            {
                listener.CallControllerHit(hit);
            }
            catch (Exception error)
            {
                Log.Exception(error, listener);
            }
        }
    }
}
