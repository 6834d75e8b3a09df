using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>Physics of the whole world. Distances are in metres; layer masks have a bit for each layer.</summary>
internal static unsafe class Physics
{
    public const int AllLayers = -1;

    /// <summary>What the calls on a physics scene take first.</summary>
    public static int DefaultScene => Call.To(MethodSigCS.Physics_GetDefaultPhysicsScene).Send().Read<int>();

    public static bool Raycast(Vector3 origin, Vector3 direction, out RaycastHit hit, float maximumDistance = float.PositiveInfinity,
        int layerMask = AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        ReadHit(Cast(MethodSigCS.Physics_Raycast, origin, direction, maximumDistance, layerMask, triggers), out hit);

    /// <summary>One hit for each collider on the way, unsorted.</summary>
    public static RaycastHit[] RaycastAll(Vector3 origin, Vector3 direction, float maximumDistance = float.PositiveInfinity,
        int layerMask = AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        Cast(MethodSigCS.Physics_RaycastAll, origin, direction, maximumDistance, layerMask, triggers).Send().ReadArray<RaycastHit>()!;

    public static bool SphereCast(Vector3 origin, float radius, Vector3 direction, out RaycastHit hit, float maximumDistance = float.PositiveInfinity,
        int layerMask = AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        ReadHit(Cast(MethodSigCS.Physics_SphereCast, new Vector4(origin, radius), direction, maximumDistance, layerMask, triggers), out hit);

    /// <summary>Rules out, or allows again, that things on two layers meet.</summary>
    public static void IgnoreLayerCollision(int layerA, int layerB, bool ignore = true) =>
        Call.To(MethodSigCS.Physics_IgnoreLayerCollision).With(layerA).With(layerB).With(ignore).Send();

    private static Call Cast<TShape>(MethodSigCS id, TShape shape, Vector3 direction, float maximumDistance, int layerMask, TriggerMode triggers)
        where TShape : unmanaged =>
        Call.To(id).With(shape).With(direction).With(maximumDistance).With(layerMask).With((byte)triggers);

    private static bool ReadHit(Call cast, out RaycastHit hit)
    {
        MessageReader answer = cast.Send();
        hit = answer.Read<RaycastHit>();
        return answer.Read<bool>();
    }
}
