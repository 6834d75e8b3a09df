using Engine.PhysicsCore;

namespace Engine;

/// <summary>A component that hears of the contacts of its object. Only the callbacks that its class overrides are called.</summary>
public abstract class ContactListener : SceneComponent
{
    internal ContactCallbacks ContactCallbacks { get; private set; }

    /// <summary>
    /// A collider begins to touch a trigger, and one of the two belongs to this component's object or body. The other
    /// collider equals null when it was destroyed since the step.
    /// </summary>
    protected virtual void OnTriggerEnter(Collider? other)
    {
    }

    /// <summary>Once a step while it lasts, except the first.</summary>
    protected virtual void OnTriggerStay(Collider? other)
    {
    }

    protected virtual void OnTriggerExit(Collider? other)
    {
    }

    protected virtual void OnCollisionEnter(Collision collision)
    {
    }

    /// <summary>Once a step while it lasts and one of the two is awake, except the first.</summary>
    protected virtual void OnCollisionStay(Collision collision)
    {
    }

    protected virtual void OnCollisionExit(Collision collision)
    {
    }

    /// <summary>The object's character controller met a collider; called during the move.</summary>
    protected virtual void OnControllerHit(ControllerHit hit)
    {
    }

    /// <summary>The object learns that this component hears of contacts, when its type does.</summary>
    internal override void StartListening()
    {
        ContactCallbacks = ContactCallbackTypes.Of(GetType());
        if (ContactCallbacks != ContactCallbacks.None)
            (GameObject.ContactListeners ??= []).Add(this);
    }

    internal override void StopListening()
    {
        if (ContactCallbacks != ContactCallbacks.None)
            GameObjectOrNull!.ContactListeners!.Remove(this);
    }

    internal void CallTrigger(ContactCallbacks callback, Collider? other)
    {
        switch (callback)
        {
            case ContactCallbacks.TriggerEnter:
                OnTriggerEnter(other);
                break;
            case ContactCallbacks.TriggerStay:
                OnTriggerStay(other);
                break;
            default:
                OnTriggerExit(other);
                break;
        }
    }

    internal void CallCollision(ContactCallbacks callback, Collision collision)
    {
        switch (callback)
        {
            case ContactCallbacks.CollisionEnter:
                OnCollisionEnter(collision);
                break;
            case ContactCallbacks.CollisionStay:
                OnCollisionStay(collision);
                break;
            default:
                OnCollisionExit(collision);
                break;
        }
    }

    internal void CallControllerHit(ControllerHit hit) => OnControllerHit(hit);
}
