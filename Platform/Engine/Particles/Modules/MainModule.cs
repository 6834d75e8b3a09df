using System.Numerics;

namespace Engine;

/// <summary>
/// How a particle system runs and what its particles begin with. Curves run over the system's duration. Seconds, metres
/// and degrees. Every value is kept as it is given; the simulation makes the best of those that make no sense.
/// </summary>
[Serializable]
public sealed class MainModule
{
    public float Duration = 5;
    public bool Loop = true;

    /// <summary>A looping system begins as if one round had passed, without its delay.</summary>
    public bool Prewarm;

    /// <summary>It plays each time that its object becomes active.</summary>
    public bool PlayOnAwake = true;
    public ParticleCurve StartDelay = 0;
    public ParticleCurve StartLifetime = 5;
    public ParticleCurve StartSpeed = 5;

    /// <summary>Without it, the size on x counts for all axes.</summary>
    public bool StartSize3D;
    public ParticleCurve StartSizeX = 1;
    public ParticleCurve StartSizeY = 1;

    /// <summary>A billboard has no depth: this shows only in the radius with which it collides.</summary>
    public ParticleCurve StartSizeZ = 1;

    /// <summary>Without it, only the rotation about z counts, which turns a billboard clockwise in the picture.</summary>
    public bool StartRotation3D;
    public ParticleCurve StartRotationX = 0;
    public ParticleCurve StartRotationY = 0;
    public ParticleCurve StartRotationZ = 0;

    /// <summary>The share of particles that are turned the other way.</summary>
    public float FlipRotation;
    public ParticleColor StartColor = Color.White;

    /// <summary>Times the gravity of physics.</summary>
    public ParticleCurve GravityModifier = 0;
    public ParticleSimulationSpace SimulationSpace;

    /// <summary>While it is missing, the custom space is the local one.</summary>
    public Transform? CustomSimulationSpace;
    public float SimulationSpeed = 1;
    public bool UseUnscaledTime;
    public ParticleScalingMode ScalingMode;

    /// <summary>More than <see cref="ParticleSystem.MostParticles"/> never live.</summary>
    public int MaxParticles = 1000;
    public ParticleStopAction StopAction;
    public ParticleRingBufferMode RingBufferMode;

    /// <summary>The part of a life, between 0 and 1, that is repeated.</summary>
    public Vector2 RingBufferLoopRange = new(0, 1);
    public ParticleCullingMode CullingMode;

    /// <summary>Only stored, as are the two settings below.</summary>
    public ParticleGravitySource GravitySource;
    public Vector3 EmitterVelocity;
    public ParticleEmitterVelocityMode EmitterVelocityMode;

    public ParticleCurve StartSize
    {
        get => StartSizeX;
        set => StartSizeX = value;
    }

    public ParticleCurve StartRotation
    {
        get => StartRotationZ;
        set => StartRotationZ = value;
    }
}
