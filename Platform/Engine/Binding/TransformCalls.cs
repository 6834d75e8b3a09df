/*
 * Registers the handlers through which the script reads, moves and converts with transforms. Get,
 * Set and Convert each wrap a small lambda into an EngineCalls handler, which first finds the
 * transform through ReadTransform, then reads any further argument, and then applies the lambda or
 * answers with its result. Values that belong together cross in one call as the small record
 * structs declared at the top.
 */
using System.Numerics;
using Tulk;

namespace Engine;

/// <summary>Poses and matrices. The script names a transform by the instance id of its scene object.</summary>
internal static class TransformCalls
{
    /// <summary>
    /// Passes through a call as one unmanaged value: three floats of position, then four of
    /// rotation, 28 bytes in all. The order and types of the fields are therefore part of the
    /// agreement with the script; the same goes for the two structs below.
    /// </summary>
    private record struct Pose(Vector3 Position, Quaternion Rotation);

    /// <summary>
    /// Ten floats, 40 bytes: a Pose followed by the scale.
    /// </summary>
    private record struct ScaledPose(Vector3 Position, Quaternion Rotation, Vector3 Scale);

    /// <summary>
    /// Only read, never answered: the point to look at, then the up direction.
    /// </summary>
    private record struct Look(Vector3 Target, Vector3 Up);

    internal static void Add()
    {
        Get(MethodSigCS.Transform_GetChildCount, static t => t.ChildCount);
        Get(MethodSigCS.Transform_GetSiblingIndex, static t => t.SiblingIndex);
        Get(MethodSigCS.Transform_GetLocalPosition, static t => t.LocalPosition);
        Get(MethodSigCS.Transform_GetLocalRotation, static t => t.LocalRotation);
        Get(MethodSigCS.Transform_GetLocalScale, static t => t.LocalScale);
        Get(MethodSigCS.Transform_GetLocalPositionAndRotation, static t => new Pose(t.LocalPosition, t.LocalRotation));
        Get(MethodSigCS.Transform_GetLocalTRS, static t => new ScaledPose(t.LocalPosition, t.LocalRotation, t.LocalScale));
        Get(MethodSigCS.Transform_GetPosition, static t => t.Position);
        Get(MethodSigCS.Transform_GetRotation, static t => t.Rotation);
        Get(MethodSigCS.Transform_GetLossyScale, static t => t.LossyScale);
        Get(MethodSigCS.Transform_GetPositionAndRotation, static t => new Pose(t.Position, t.Rotation));
        // The scale is LossyScale, the one in the world, where the local variant above gives
        // LocalScale. No call here sets it, so this one has no setter to match.
        Get(MethodSigCS.Transform_GetTRS, static t => new ScaledPose(t.Position, t.Rotation, t.LossyScale));
        Get(MethodSigCS.Transform_GetLocalToWorldMatrix, static t => t.LocalToWorld);
        Get(MethodSigCS.Transform_GetWorldToLocalMatrix, static t => t.WorldToLocal);

        Set<int>(MethodSigCS.Transform_SetSiblingIndex, static (t, index) => t.SiblingIndex = index);
        Set<Vector3>(MethodSigCS.Transform_SetLocalPosition, static (t, position) => t.LocalPosition = position);
        Set<Quaternion>(MethodSigCS.Transform_SetLocalRotation, static (t, rotation) => t.LocalRotation = rotation);
        Set<Vector3>(MethodSigCS.Transform_SetLocalScale, static (t, scale) => t.LocalScale = scale);
        Set<Pose>(MethodSigCS.Transform_SetLocalPositionAndRotation, static (t, pose) => t.SetLocalPose(pose.Position, pose.Rotation));
        Set<ScaledPose>(MethodSigCS.Transform_SetLocalTRS, static (t, pose) =>
        {
            // SetLocalPose takes no scale, so the scale follows as a step of its own.
            t.SetLocalPose(pose.Position, pose.Rotation);
            t.LocalScale = pose.Scale;
        });
        Set<Vector3>(MethodSigCS.Transform_SetPosition, static (t, position) => t.Position = position);
        Set<Quaternion>(MethodSigCS.Transform_SetRotation, static (t, rotation) => t.Rotation = rotation);
        Set<Pose>(MethodSigCS.Transform_SetPositionAndRotation, static (t, pose) => t.SetPose(pose.Position, pose.Rotation));
        Set<Look>(MethodSigCS.Transform_LookAt, static (t, look) => t.LookAt(look.Target, look.Up));
        // This call and the next carry no value after the object, so they are added directly
        // instead of through Set, which would try to read one.
        EngineCalls.Add(MethodSigCS.Transform_SetAsFirstSibling, static (ref EngineCall call) => ReadTransform(ref call).SiblingIndex = 0);
        // The largest int stands for the end without asking how many siblings there are. It relies
        // on the SiblingIndex setter to take an index beyond the last place as the last.
        EngineCalls.Add(MethodSigCS.Transform_SetAsLastSibling, static (ref EngineCall call) => ReadTransform(ref call).SiblingIndex = int.MaxValue);

        Convert(MethodSigCS.Transform_TransformDirection, static (t, v) => t.TransformDirection(v));
        Convert(MethodSigCS.Transform_TransformVector, static (t, v) => t.TransformVector(v));
        Convert(MethodSigCS.Transform_TransformPoint, static (t, v) => t.TransformPoint(v));
        Convert(MethodSigCS.Transform_InverseTransformDirection, static (t, v) => t.InverseTransformDirection(v));
        Convert(MethodSigCS.Transform_InverseTransformVector, static (t, v) => t.InverseTransformVector(v));
        Convert(MethodSigCS.Transform_InverseTransformPoint, static (t, v) => t.InverseTransformPoint(v));
    }

    /// <summary>
    /// The lambda captures get, so it cannot be static like those passed in. T must be unmanaged,
    /// as the answer is handed over as a plain value.
    /// </summary>
    private static void Get<T>(MethodSigCS id, Func<Transform, T> get) where T : unmanaged =>
        EngineCalls.Add(id, (ref EngineCall call) => call.Answer(get(ReadTransform(ref call))));

    private static void Set<T>(MethodSigCS id, Action<Transform, T> set) where T : unmanaged =>
        EngineCalls.Add(id, (ref EngineCall call) =>
        {
            // The object's id stands before the value in the call, so the transform has to be read
            // first; swapping the two reads would take the id for the value.
            Transform transform = ReadTransform(ref call);
            set(transform, call.Read<T>());
        });

    private static void Convert(MethodSigCS id, Func<Transform, Vector3, Vector3> convert) =>
        EngineCalls.Add(id, (ref EngineCall call) =>
        {
            // The same reading order as in Set, but the converted vector goes back as the answer
            // and the transform is only asked.
            Transform transform = ReadTransform(ref call);
            call.Answer(convert(transform, call.Read<Vector3>()));
        });

    /// <summary>
    /// The id names a GameObject, so it is read as one and its Transform taken from there. The call
    /// goes by ref so that the caller's next Read continues behind the id.
    /// </summary>
    private static Transform ReadTransform(ref EngineCall call) => call.ReadObject<GameObject>().Transform;
}
