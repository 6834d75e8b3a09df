using System.Numerics;

namespace Engine.Particles;

/// <summary>Random numbers that depend on their seed alone: a counter whose bits are stirred.</summary>
internal struct ParticleRandom(uint seed)
{
    private ulong _state = seed;

    internal uint NextBits()
    {
        ulong bits = _state += 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return (uint)(bits >> 32);
    }

    /// <summary>From 0 up to, but never, 1.</summary>
    internal float Next() => (NextBits() >> 8) * (1f / (1 << 24));

    /// <summary>From -1 to 1.</summary>
    internal float NextSigned() => Next() * 2 - 1;

    /// <summary>Of unit length, all ways equally often.</summary>
    internal Vector3 NextDirection() => NextDirection(Next() * MathF.Tau);

    /// <summary>The same among those at an angle about z, in radians.</summary>
    internal Vector3 NextDirection(float angle)
    {
        float z = NextSigned(), ring = MathF.Sqrt(1 - z * z);
        (float sin, float cos) = MathF.SinCos(angle);
        return new Vector3(cos * ring, sin * ring, z);
    }
}
