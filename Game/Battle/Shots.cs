/*
 * Fire puts a shot into the flying list, with a body from its team's stack or a new copy of the
 * template. Update moves each shot towards where its target is now, and on arrival deals the
 * damage and puts the body back on the stack.
 */
using System.Numerics;
using Game.World;

namespace Game.Battle;

/// <summary>The towers' shots: each follows its target and hits when it arrives. Their objects are used again.</summary>
internal sealed class Shots
{
    private const float Speed = 15;
    /// <summary>
    /// One stack for each team, indexed by the enum's value, because the teams' bodies come from
    /// different templates.
    /// </summary>
    private readonly Stack<SceneObject>[] _free = [new(), new()];
    private readonly List<Shot> _flying = [];

    private sealed record Shot(Team Team, SceneObject Body, Unit Target, float Damage)
    {
        public Vector3 Position { get; set; }
    }

    public void Fire(Team team, Vector3 from, Unit target, float damage)
    {
        if (_free[(int)team].TryPop(out SceneObject? body))
            body.SetActive(true);
        else
            body = Template.Copy("Effects/Shot" + team);
        _flying.Add(new Shot(team, body, target, damage) { Position = from });
    }

    public void Update(Effects effects, float seconds)
    {
        // Backwards, so that RemoveAt does not shift a shot that is still to be visited.
        for (int i = _flying.Count - 1; i >= 0; i--)
        {
            Shot shot = _flying[i];
            Vector3 way = shot.Target.Top - new Vector3(0, 0.6f, 0) - shot.Position;
            float distance = way.Length(), step = Speed * seconds;
            // At 0.02 seconds the step is 0.3 metres: a shot that near or nearer hits instead of
            // overshooting. A distance of zero also ends up there, so the division below never
            // meets it.
            if (distance > step)
            {
                shot.Position += way / distance * step;
                shot.Body.Place(shot.Position, 0);
                continue;
            }
            effects.Spark(shot.Position);
            // A target already defeated ignores this, so a late shot sparks without harm.
            shot.Target.Suffer(shot.Damage);
            shot.Body.SetActive(false);
            _free[(int)shot.Team].Push(shot.Body);
            _flying.RemoveAt(i);
        }
    }

    public void Clear()
    {
        foreach (Shot shot in _flying)
            shot.Body.Destroy();
        foreach (SceneObject body in _free.SelectMany(static f => f))
            body.Destroy();
        _flying.Clear();
    }
}
