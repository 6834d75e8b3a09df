/*
 * Gathers which pairs begin, go on or cease to touch while the step runs, and tells the listeners
 * once it is over. ReportTouch compares a pair's new state with its IsTouching and adds to
 * _events; SendEvents later goes through that list and reaches the listeners of both sides by way
 * of Tell and TellObject. Describe reads the pair's manifolds only at that moment, so a pair must
 * keep its data until its events are sent. Then the pairs in _endedPairs are emptied and go to
 * _freePairs for reuse.
 */
using System.Numerics;

namespace Engine.PhysicsCore;

internal sealed partial class PhysicsWorld
{
    private readonly List<ContactEvent> _events = [];
    private readonly List<ContactPair> _endedPairs = [];
    /// <summary>
    /// Describe fills this from the start on each call, so the Contacts of one Collision are
    /// overwritten by the next.
    /// </summary>
    private ContactPoint[] _reportedContacts = new ContactPoint[Manifold.MaximumSpots * MeshContacts.MaximumManifolds];

    /// <summary>A contact to tell about once the step is over. The pair keeps what it knows until all have been told.</summary>
    private readonly record struct ContactEvent(ContactPair Pair, ContactCallbacks Callback, Rigidbody? BodyA, Rigidbody? BodyB);

    private void ReportTouch(ContactPair pair, bool isTouching)
    {
        // EndTouch also comes here for pairs that had manifolds but did not touch: no exit without
        // an enter.
        if (!isTouching && !pair.IsTouching)
            return;
        if (isTouching && pair.IsTouching && !pair.IsTrigger && !IsSolved(pair))
            return; // all have just fallen asleep: how hard they press was not looked for
        ContactCallbacks callback = !isTouching ? ContactCallbacks.TriggerExit
            : pair.IsTouching ? ContactCallbacks.TriggerStay : ContactCallbacks.TriggerEnter;
        // Multiplying turns a trigger flag into its collision counterpart, which needs
        // TriggerEnter to be 1 and both groups to have the same order and spacing.
        if (!pair.IsTrigger)
            callback = (ContactCallbacks)((int)callback * (int)ContactCallbacks.CollisionEnter);
        // The choice above needs the former state, so it changes only here, and also when no event
        // is added.
        pair.IsTouching = isTouching;
        // Most contacts last and nobody listens.
        if ((callback & (ContactCallbacks.TriggerStay | ContactCallbacks.CollisionStay)) == 0
            || HasListeners(pair.A, pair.BodyA) || HasListeners(pair.B, pair.BodyB))
            _events.Add(new ContactEvent(pair, callback, pair.BodyA, pair.BodyB));
    }

    private static bool HasListeners(Collider collider, Rigidbody? body) =>
        collider.GameObjectOrNull!.ContactListeners is { Count: > 0 } || body?.GameObjectOrNull!.ContactListeners is { Count: > 0 };

    private void SendEvents()
    {
        // Callbacks may destroy, move or change anything; pairs stay as they are until the next step.
        for (int i = 0; i < _events.Count; i++)
        {
            ContactEvent contact = _events[i];
            // Triggers are told regardless. The switch is read for each event, so a callback can
            // turn off those that follow.
            if (contact.Callback >= ContactCallbacks.CollisionEnter && !Physics.InvokeCollisionCallbacks)
                continue;
            ContactPair pair = contact.Pair;
            Tell(contact, pair.A, contact.BodyA, pair.B, contact.BodyB, isA: true);
            Tell(contact, pair.B, contact.BodyB, pair.A, contact.BodyA, isA: false);
        }
        _events.Clear();
        // An exit still reads its pair's colliders, so these are emptied only after the loop
        // above. The pool then holds on to no collider or body.
        foreach (ContactPair pair in _endedPairs)
        {
            pair.A = null!;
            pair.B = null!;
            pair.BodyA = null;
            pair.BodyB = null;
            _freePairs.Push(pair);
        }
        _endedPairs.Clear();
    }

    /// <summary>Tells the collider's object and, when that is another one, its body's.</summary>
    private void Tell(in ContactEvent contact, Collider collider, Rigidbody? body, Collider other, Rigidbody? otherBody, bool isA)
    {
        GameObject ownObject = collider.GameObjectOrNull!;
        TellObject(contact, ownObject, body, other, otherBody, isA);
        if (body is not null && !ReferenceEquals(body.GameObjectOrNull, ownObject))
            TellObject(contact, body.GameObjectOrNull!, body, other, otherBody, isA);
    }

    private void TellObject(in ContactEvent contact, GameObject target, Rigidbody? body, Collider other, Rigidbody? otherBody, bool isA)
    {
        if (target.ContactListeners is not { Count: > 0 } listening)
            return;
        // Callbacks may change the live list, hence the loop over a snapshot.
        using var listeners = Snapshot<SceneComponent>.Of(listening);
        foreach (ContactListener listener in listeners.Items)
        {
            if (!listener.HasEnabled || (listener.ContactCallbacks & contact.Callback) == 0)
                continue;
            try
            {
                if (contact.Callback <= ContactCallbacks.TriggerExit)
                    listener.CallTrigger(contact.Callback, other);
                else
                    listener.CallCollision(contact.Callback, Describe(contact, body, other, otherBody, isA));
            }
            catch (Exception error)
            {
                Log.Exception(error, listener);
            }
        }
    }

    /// <summary>
    /// Of B, seen from A, before the step kept them apart. An impact falls between two steps: what falls is as fast as it
    /// was when the surfaces met.
    /// </summary>
    private Vector3 RelativeVelocityOf(in ContactEvent contact)
    {
        Vector3 velocity = (contact.BodyB?.VelocityBefore ?? default) - (contact.BodyA?.VelocityBefore ?? default);
        // The normal points from A to B, so this speed is positive while they come closer.
        float closing = -Vector3.Dot(velocity, contact.Pair.First.Normal);
        if (contact.Callback != ContactCallbacks.CollisionEnter || !(closing > 0))
            return velocity;
        Vector3 acceleration = (contact.BodyB?.AccelerationBefore ?? default) - (contact.BodyA?.AccelerationBefore ?? default);
        // Gap over closing speed is the time until they meet, negative when they overlap already.
        // With a gap of 0.02, a speed of 4 and an acceleration of 9.8 the same way, 0.005 seconds
        // add 0.049. The clamp keeps a slow approach from reaching beyond one step.
        return velocity + acceleration * Math.Clamp(contact.Pair.Separation() / closing, -_stepSeconds, _stepSeconds);
    }

    private Collision Describe(in ContactEvent contact, Rigidbody? body, Collider other, Rigidbody? otherBody, bool isA)
    {
        ContactPair pair = contact.Pair;
        int count = 0;
        Vector3 total = default;
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            ref readonly Manifold manifold = ref pair[i];
            // Points from the other collider to the one that is told, the way the impulse pushes
            // it.
            Vector3 towards = isA ? -manifold.Normal : manifold.Normal;
            for (int k = 0; k < manifold.Count; k++)
            {
                ref readonly Spot spot = ref manifold.Spots[k];
                Vector3 impulse = towards * spot.StepImpulse;
                total += impulse;
                _reportedContacts[count++] = new ContactPoint
                {
                    Point = spot.Point,
                    Normal = towards,
                    Impulse = impulse,
                    ThisCollider = isA ? pair.A : pair.B,
                    OtherCollider = other,
                    Separation = spot.Separation,
                };
            }
        }
        // RelativeVelocityOf sees B from A; the sign turns that into the other seen from whoever
        // is told.
        return new Collision
        {
            Body = otherBody,
            Collider = other,
            RelativeVelocity = RelativeVelocityOf(contact) * (isA ? 1 : -1),
            Impulse = total,
            Contacts = new ArraySegment<ContactPoint>(_reportedContacts, 0, count),
        };
    }
}
