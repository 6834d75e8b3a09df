using System.Numerics;
using Engine.Navigation;
using static Tulk.Impl.ComponentCalls<Engine.Navigation.NavMeshAgent>;

namespace Tulk.Impl;

/// <summary>Agents that walk over the navigation mesh.</summary>
public static partial class NavMeshAgentImpl
{
    public static partial void Bind();

    /// handle agent -> vector
    private static void NavMeshAgent_GetDestination(MemoryStore store) => Get(store, static agent => agent.Destination);

    /// handle agent, vector
    private static void NavMeshAgent_SetDestination(MemoryStore store) => Set<Vector3>(store, static (agent, value) => agent.Destination = value);

    /// handle agent -> float
    private static void NavMeshAgent_GetStoppingDistance(MemoryStore store) => Get(store, static agent => agent.StoppingDistance);

    /// handle agent, float
    private static void NavMeshAgent_SetStoppingDistance(MemoryStore store) => Set<float>(store, static (agent, value) => agent.StoppingDistance = value);

    /// handle agent -> vector
    private static void NavMeshAgent_GetVelocity(MemoryStore store) => Get(store, static agent => agent.Velocity);

    /// handle agent, vector
    private static void NavMeshAgent_SetVelocity(MemoryStore store) => Set<Vector3>(store, static (agent, value) => agent.Velocity = value);

    /// handle agent -> vector
    private static void NavMeshAgent_GetNextPosition(MemoryStore store) => Get(store, static agent => agent.NextPosition);

    /// handle agent, vector
    private static void NavMeshAgent_SetNextPosition(MemoryStore store) => Set<Vector3>(store, static (agent, value) => agent.NextPosition = value);

    /// handle agent -> vector
    private static void NavMeshAgent_GetSteeringTarget(MemoryStore store) => Get(store, static agent => agent.SteeringTarget);

    /// handle agent -> vector
    private static void NavMeshAgent_GetDesiredVelocity(MemoryStore store) => Get(store, static agent => agent.DesiredVelocity);

    /// handle agent -> float
    private static void NavMeshAgent_GetRemainingDistance(MemoryStore store) => Get(store, static agent => agent.RemainingDistance);

    /// handle agent -> float
    private static void NavMeshAgent_GetBaseOffset(MemoryStore store) => Get(store, static agent => agent.BaseOffset);

    /// handle agent, float
    private static void NavMeshAgent_SetBaseOffset(MemoryStore store) => Set<float>(store, static (agent, value) => agent.BaseOffset = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetIsOnOffMeshLink(MemoryStore store) => Get(store, static agent => agent.IsOnOffMeshLink);

    /// handle agent -> bool
    private static void NavMeshAgent_GetAutoTraverseOffMeshLink(MemoryStore store) => Get(store, static agent => agent.AutoTraverseOffMeshLink);

    /// handle agent, bool
    private static void NavMeshAgent_SetAutoTraverseOffMeshLink(MemoryStore store) => Set<bool>(store, static (agent, value) => agent.AutoTraverseOffMeshLink = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetAutoBraking(MemoryStore store) => Get(store, static agent => agent.AutoBraking);

    /// handle agent, bool
    private static void NavMeshAgent_SetAutoBraking(MemoryStore store) => Set<bool>(store, static (agent, value) => agent.AutoBraking = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetAutoRepath(MemoryStore store) => Get(store, static agent => agent.AutoRepath);

    /// handle agent, bool
    private static void NavMeshAgent_SetAutoRepath(MemoryStore store) => Set<bool>(store, static (agent, value) => agent.AutoRepath = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetHasPath(MemoryStore store) => Get(store, static agent => agent.HasPath);

    /// handle agent -> bool
    private static void NavMeshAgent_GetPathPending(MemoryStore store) => Get(store, static agent => agent.PathPending);

    /// handle agent -> bool
    private static void NavMeshAgent_GetIsPathStale(MemoryStore store) => Get(store, static agent => agent.IsPathStale);

    /// handle agent -> int `NavMeshPathStatus`
    private static void NavMeshAgent_GetPathStatus(MemoryStore store) => Get(store, static agent => agent.PathStatus, missing: NavMeshPathStatus.Invalid);

    /// handle agent -> vector
    private static void NavMeshAgent_GetPathEndPosition(MemoryStore store) => Get(store, static agent => agent.PathEndPosition);

    /// handle agent -> bool
    private static void NavMeshAgent_GetIsStopped(MemoryStore store) => Get(store, static agent => agent.IsStopped, missing: true);

    /// handle agent, bool
    private static void NavMeshAgent_SetIsStopped(MemoryStore store) => Set<bool>(store, static (agent, value) => agent.IsStopped = value);

    /// handle agent -> twin of a new copy of its path, or 0
    private static void NavMeshAgent_GetPath(MemoryStore store) => Get(store, static agent => new NavMeshPath(agent.Path).native_token);

    /// handle agent, handle path
    private static void NavMeshAgent_SetPath(MemoryStore store) => TrySetPath(store);

    /// handle agent -> int
    private static void NavMeshAgent_GetAgentTypeID(MemoryStore store) => Get(store, static agent => agent.AgentTypeId, missing: -1);

    /// handle agent, int
    private static void NavMeshAgent_SetAgentTypeID(MemoryStore store) => Set<int>(store, static (agent, value) => agent.AgentTypeId = value);

    /// handle agent -> int
    private static void NavMeshAgent_GetAreaMask(MemoryStore store) => Get(store, static agent => agent.AreaMask, missing: -1);

    /// handle agent, int
    private static void NavMeshAgent_SetAreaMask(MemoryStore store) => Set<int>(store, static (agent, value) => agent.AreaMask = value);

    /// handle agent -> float
    private static void NavMeshAgent_GetSpeed(MemoryStore store) => Get(store, static agent => agent.Speed);

    /// handle agent, float
    private static void NavMeshAgent_SetSpeed(MemoryStore store) => Set<float>(store, static (agent, value) => agent.Speed = value);

    /// handle agent -> float
    private static void NavMeshAgent_GetAngularSpeed(MemoryStore store) => Get(store, static agent => agent.AngularSpeed);

    /// handle agent, float
    private static void NavMeshAgent_SetAngularSpeed(MemoryStore store) => Set<float>(store, static (agent, value) => agent.AngularSpeed = value);

    /// handle agent -> float
    private static void NavMeshAgent_GetAcceleration(MemoryStore store) => Get(store, static agent => agent.Acceleration);

    /// handle agent, float
    private static void NavMeshAgent_SetAcceleration(MemoryStore store) => Set<float>(store, static (agent, value) => agent.Acceleration = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetUpdatePosition(MemoryStore store) => Get(store, static agent => agent.UpdatePosition);

    /// handle agent, bool
    private static void NavMeshAgent_SetUpdatePosition(MemoryStore store) => Set<bool>(store, static (agent, value) => agent.UpdatePosition = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetUpdateRotation(MemoryStore store) => Get(store, static agent => agent.UpdateRotation);

    /// handle agent, bool
    private static void NavMeshAgent_SetUpdateRotation(MemoryStore store) => Set<bool>(store, static (agent, value) => agent.UpdateRotation = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetUpdateUpAxis(MemoryStore store) => Get(store, static agent => agent.UpdateUpAxis);

    /// handle agent, bool
    private static void NavMeshAgent_SetUpdateUpAxis(MemoryStore store) => Set<bool>(store, static (agent, value) => agent.UpdateUpAxis = value);

    /// handle agent -> float
    private static void NavMeshAgent_GetRadius(MemoryStore store) => Get(store, static agent => agent.Radius);

    /// handle agent, float
    private static void NavMeshAgent_SetRadius(MemoryStore store) => Set<float>(store, static (agent, value) => agent.Radius = value);

    /// handle agent -> float
    private static void NavMeshAgent_GetHeight(MemoryStore store) => Get(store, static agent => agent.Height);

    /// handle agent, float
    private static void NavMeshAgent_SetHeight(MemoryStore store) => Set<float>(store, static (agent, value) => agent.Height = value);

    /// handle agent -> int `ObstacleAvoidanceType`
    private static void NavMeshAgent_GetObstacleAvoidanceType(MemoryStore store) => Get(store, static agent => agent.ObstacleAvoidanceType);

    /// handle agent, byte `ObstacleAvoidanceType`
    private static void NavMeshAgent_SetObstacleAvoidanceType(MemoryStore store) =>
        Set<byte>(store, static (agent, value) => agent.ObstacleAvoidanceType = (ObstacleAvoidanceType)value);

    /// handle agent -> int
    private static void NavMeshAgent_GetAvoidancePriority(MemoryStore store) => Get(store, static agent => agent.AvoidancePriority);

    /// handle agent, int
    private static void NavMeshAgent_SetAvoidancePriority(MemoryStore store) => Set<int>(store, static (agent, value) => agent.AvoidancePriority = value);

    /// handle agent -> bool
    private static void NavMeshAgent_GetIsOnNavMesh(MemoryStore store) => Get(store, static agent => agent.IsOnNavMesh);

    /// handle agent, vector -> bool whether it is accepted
    private static void NavMeshAgent_SetDestinationWithResult(MemoryStore store) =>
        Ask(store, static (NavMeshAgent agent, Vector3 target) => agent.SetDestination(target));

    /// handle agent, vector position -> bool whether there is ground to put it on
    private static void NavMeshAgent_Wrap(MemoryStore store) => Ask(store, static (NavMeshAgent agent, Vector3 position) => agent.Warp(position));

    /// handle agent, vector offset
    private static void NavMeshAgent_Move(MemoryStore store) => Set<Vector3>(store, static (agent, offset) => agent.Move(offset));

    /// handle agent
    private static void NavMeshAgent_ResetPath(MemoryStore store) => Act(store, static agent => agent.ResetPath());

    /// handle agent, handle path -> bool whether it is accepted
    private static void NavMeshAgent_SetPathWithResult(MemoryStore store) => SharedInvokeStack.Return(TrySetPath(store));

    private static bool TrySetPath(MemoryStore store)
    {
        var agent = store.ReadUnityObject<NavMeshAgent>();
        var path = NavigationCalls.ReadPath(store);
        return agent != null && agent.SetPath(path);
    }
}
