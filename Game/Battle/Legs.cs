using System.Numerics;
using Game.Calls;
using Game.World;

namespace Game.Battle;

/// <summary>Finds a fighter's way around trees, buildings, the river and the others. Its mesh is flat: heights are the ground's business.</summary>
internal sealed class Legs
{
    /// <summary>A goal that moves gets a new path when it has come so many metres, or after so many seconds.</summary>
    private const float NewGoal = 1;
    private const float ThinkPause = 0.5f;

    private readonly NavMeshAgent _agent;
    private Vector2? _goal;
    private float _untilThought;

    public Legs(SceneObject body, float speed)
    {
        _agent = new NavMeshAgent(body.Get(ComponentType.NavMeshAgent).Handle);
        _agent.SetSpeed(speed);
    }

    public Vector2 Place
    {
        get
        {
            Vector3 place = _agent.NextPosition;
            return new Vector2(place.X, place.Z);
        }
    }

    /// <summary>At the goal, or as near as it can be.</summary>
    public bool HasArrived => _goal != null && !_agent.IsUnderWay;

    public void StandAt(Vector2 place)
    {
        const float widestObstacle = 5;
        _goal = null;
        _agent.SetEnabled(true);
        _agent.Warp(NavMeshAgent.Nearest(new Vector3(place.X, 0, place.Y), widestObstacle));
    }

    public void Walk(Vector2 goal, float seconds)
    {
        _untilThought -= seconds;
        if (_goal is { } known && _untilThought > 0 && Vector2.Distance(known, goal) < NewGoal)
            return;
        (_goal, _untilThought) = (goal, ThinkPause);
        _agent.SetDestination(new Vector3(goal.X, 0, goal.Y));
    }

    public void Stop()
    {
        if (_goal != null)
            _agent.ResetPath();
        _goal = null;
    }

    /// <summary>The others walk over one who lies.</summary>
    public void GiveWay() => _agent.SetEnabled(false);
}
