namespace Engine;

public abstract partial class SceneComponent
{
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
}
