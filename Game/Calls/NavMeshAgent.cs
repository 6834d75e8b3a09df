using System.Numerics;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>An agent of the navigation mesh, by the handle of its component.</summary>
internal readonly record struct NavMeshAgent(int Handle)
{
    /// <summary>Where it is by its own account, whether it moves its object or not.</summary>
    public Vector3 NextPosition => Call.To(MethodSigCS.NavMeshAgent_GetNextPosition).With(Handle).Send().Read<Vector3>();

    /// <summary>It has a path, or waits for one.</summary>
    public bool IsUnderWay => Ask(MethodSigCS.NavMeshAgent_GetHasPath) || Ask(MethodSigCS.NavMeshAgent_GetPathPending);

    /// <summary>The nearest point of the mesh; the position itself when none lies within the distance.</summary>
    public static Vector3 Nearest(Vector3 position, float distance)
    {
        const int agentType = 0, allAreas = -1;
        return Call.To(MethodSigCS.NavMeshQuerySingleton_Sample).With(position).With(new Vector3(distance)).With(agentType).With(allAreas).Send().Read<Vector3>();
    }

    public void SetEnabled(bool enabled) => Call.To(MethodSigCS.Component_SetIsEnable).With(Handle).With(enabled).Send();

    public void SetSpeed(float speed) => Call.To(MethodSigCS.NavMeshAgent_SetSpeed).With(Handle).With(speed).Send();

    public void SetDestination(Vector3 target) => Call.To(MethodSigCS.NavMeshAgent_SetDestination).With(Handle).With(target).Send();

    public void Warp(Vector3 position) => Call.To(MethodSigCS.NavMeshAgent_Wrap).With(Handle).With(position).Send();

    public void ResetPath() => Call.To(MethodSigCS.NavMeshAgent_ResetPath).With(Handle).Send();

    private bool Ask(MethodSigCS id) => Call.To(id).With(Handle).Send().Read<bool>();
}
