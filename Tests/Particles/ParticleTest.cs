using System.Numerics;
using Engine;
using Engine.Particles;
using Tests.Harness;

namespace Tests.Particles;

/// <summary>The base of tests of one system, which plays with a fixed seed and sends its particles from a point along z.</summary>
public abstract class ParticleTest : ScriptTest
{
    protected ParticleTest() => System = NewSystem();

    protected ParticleSystem System { get; }

    protected MainModule Main => System.Main;

    internal Particle[] Particles => System.Simulation.Particles.ToArray();

    /// <summary>Of the particles in the world, the oldest first.</summary>
    protected Vector3[] Places => [.. Particles.Select(particle => Vector3.Transform(particle.Position, System.Simulation.Space.ToWorld))];

    protected static ParticleSystem NewSystem(Transform? parent = null)
    {
        ParticleSystem system = new GameObject("particles").AddComponent<ParticleSystem>()!;
        system.Transform.SetParent(parent);
        system.RandomSeed = 7;
        system.Shape.Enabled = false;
        return system;
    }

    protected static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-3f) =>
        Xunit.Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"{expected} was expected, not {actual}.");

    /// <summary>So many at the start of each round, and no others.</summary>
    protected void EmitOnly(int count) => System.Emission = new EmissionModule { RateOverTime = 0, Bursts = [new() { Count = count }] };
}
