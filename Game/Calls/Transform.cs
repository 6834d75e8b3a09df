using System.Numerics;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>
/// The pose of a scene object, by the object's instance id. Parents, children and path search are the host's calls and
/// take handles.
/// </summary>
internal readonly record struct Transform(int Id)
{
    public int ChildCount => Get<int>(MethodSigCS.Transform_GetChildCount);

    /// <summary>The place among the children of its parent, or among the roots of its scene.</summary>
    public int SiblingIndex
    {
        get => Get<int>(MethodSigCS.Transform_GetSiblingIndex);
        set => Set(MethodSigCS.Transform_SetSiblingIndex, value);
    }

    public Vector3 Position
    {
        get => Get<Vector3>(MethodSigCS.Transform_GetPosition);
        set => Set(MethodSigCS.Transform_SetPosition, value);
    }

    public Quaternion Rotation
    {
        get => Get<Quaternion>(MethodSigCS.Transform_GetRotation);
        set => Set(MethodSigCS.Transform_SetRotation, value);
    }

    public Vector3 LocalPosition
    {
        get => Get<Vector3>(MethodSigCS.Transform_GetLocalPosition);
        set => Set(MethodSigCS.Transform_SetLocalPosition, value);
    }

    public Quaternion LocalRotation
    {
        get => Get<Quaternion>(MethodSigCS.Transform_GetLocalRotation);
        set => Set(MethodSigCS.Transform_SetLocalRotation, value);
    }

    public Vector3 LocalScale
    {
        get => Get<Vector3>(MethodSigCS.Transform_GetLocalScale);
        set => Set(MethodSigCS.Transform_SetLocalScale, value);
    }

    /// <summary>The scale in the world, as far as three numbers can tell.</summary>
    public Vector3 LossyScale => Get<Vector3>(MethodSigCS.Transform_GetLossyScale);

    /// <summary>In one call what would take two.</summary>
    public (Vector3 Position, Quaternion Rotation) Pose
    {
        get => ReadPose(MethodSigCS.Transform_GetPositionAndRotation);
        set => Call.To(MethodSigCS.Transform_SetPositionAndRotation).With(Id).With(value.Position).With(value.Rotation).Send();
    }

    /// <inheritdoc cref="Pose"/>
    public (Vector3 Position, Quaternion Rotation) LocalPose
    {
        get => ReadPose(MethodSigCS.Transform_GetLocalPositionAndRotation);
        set => Call.To(MethodSigCS.Transform_SetLocalPositionAndRotation).With(Id).With(value.Position).With(value.Rotation).Send();
    }

    /// <summary>In one call what would take three.</summary>
    public (Vector3 Position, Quaternion Rotation, Vector3 Scale) LocalScaledPose
    {
        get => ReadScaledPose(MethodSigCS.Transform_GetLocalTRS);
        set => Call.To(MethodSigCS.Transform_SetLocalTRS).With(Id).With(value.Position).With(value.Rotation).With(value.Scale).Send();
    }

    public (Vector3 Position, Quaternion Rotation, Vector3 Scale) ScaledPose => ReadScaledPose(MethodSigCS.Transform_GetTRS);

    /// <summary>For row vectors: <c>v * M</c>.</summary>
    public Matrix4x4 LocalToWorld => Get<Matrix4x4>(MethodSigCS.Transform_GetLocalToWorldMatrix);

    /// <inheritdoc cref="LocalToWorld"/>
    public Matrix4x4 WorldToLocal => Get<Matrix4x4>(MethodSigCS.Transform_GetWorldToLocalMatrix);

    public void SetAsLastSibling() => Call.To(MethodSigCS.Transform_SetAsLastSibling).With(Id).Send();

    public void LookAt(Vector3 target, Vector3 up) => Call.To(MethodSigCS.Transform_LookAt).With(Id).With(target).With(up).Send();

    public Vector3 TransformPoint(Vector3 local) => Convert(MethodSigCS.Transform_TransformPoint, local);

    public Vector3 InverseTransformPoint(Vector3 world) => Convert(MethodSigCS.Transform_InverseTransformPoint, world);

    /// <summary>Turned, but neither moved nor scaled.</summary>
    public Vector3 TransformDirection(Vector3 local) => Convert(MethodSigCS.Transform_TransformDirection, local);

    /// <summary>Turned and scaled, but not moved.</summary>
    public Vector3 TransformVector(Vector3 local) => Convert(MethodSigCS.Transform_TransformVector, local);

    private T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Id).Send().Read<T>();

    private void Set<T>(MethodSigCS id, T value) where T : unmanaged => Call.To(id).With(Id).With(value).Send();

    private Vector3 Convert(MethodSigCS id, Vector3 value) => Call.To(id).With(Id).With(value).Send().Read<Vector3>();

    private (Vector3 Position, Quaternion Rotation) ReadPose(MethodSigCS id)
    {
        MessageReader answer = Call.To(id).With(Id).Send();
        return (answer.Read<Vector3>(), answer.Read<Quaternion>());
    }

    private (Vector3 Position, Quaternion Rotation, Vector3 Scale) ReadScaledPose(MethodSigCS id)
    {
        MessageReader answer = Call.To(id).With(Id).Send();
        return (answer.Read<Vector3>(), answer.Read<Quaternion>(), answer.Read<Vector3>());
    }
}
