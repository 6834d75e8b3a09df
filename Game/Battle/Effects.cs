using System.Numerics;
using Game.Calls;
using Game.World;

namespace Game.Battle;

/// <summary>Sparks where a blow or a shot lands, and smoke where a building stood. No rule depends on them.</summary>
internal sealed class Effects
{
    /// <summary>One that has just been played does not begin again: they take turns.</summary>
    private const int Sparklers = 8;

    private readonly List<(SceneObject Body, ParticleSystem Particles)> _sparks = [];
    private readonly List<SceneObject> _smoke = [];
    private int _played;

    public void Spark(Vector3 place)
    {
        if (_sparks.Count < Sparklers)
        {
            SceneObject made = Template.Copy("Effects/Sparks");
            _sparks.Add((made, new ParticleSystem(made.Get(ComponentType.ParticleSystem).Handle)));
        }
        (SceneObject body, ParticleSystem particles) = _sparks[_played++ % Sparklers];
        body.Place(place, 0);
        particles.Seed((uint)_played);
        particles.Play();
    }

    public void Smoke(Vector3 place)
    {
        _smoke.Add(Template.Copy("Effects/Smoke"));
        _smoke[^1].Place(place, 0);
    }

    public void Clear()
    {
        _sparks.ForEach(static sparks => sparks.Body.Destroy());
        _smoke.ForEach(static smoke => smoke.Destroy());
    }
}
