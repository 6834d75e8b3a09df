using System.Numerics;

namespace Engine.Rendering;

/// <summary>How far volumes are from a place. Boxes and spheres have their exact shape, others count as a point.</summary>
internal static class ColliderDistance
{
    internal static Vector3 ClosestPoint(this Collider collider, Vector3 place)
    {
        Transform transform = collider.Transform;
        Vector3 local = transform.InverseTransformPoint(place);
        switch (collider)
        {
            case BoxCollider box:
                Vector3 nearest = Vector3.Clamp(local, box.Center - box.Size / 2, box.Center + box.Size / 2);
                return nearest == local ? place : transform.TransformPoint(nearest);
            case SphereCollider sphere:
                Vector3 offset = local - sphere.Center;
                float distance = offset.Length();
                return distance <= sphere.Radius ? place : transform.TransformPoint(sphere.Center + offset * (sphere.Radius / distance));
            default:
                return transform.Position;
        }
    }
}
