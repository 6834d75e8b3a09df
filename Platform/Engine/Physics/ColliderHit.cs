namespace Engine;

/// <summary>A collider that was found, by its instance id; 0 for none.</summary>
public readonly record struct ColliderHit(int InstanceId)
{
    public Collider? Collider => Physics.FindCollider(InstanceId);
}
