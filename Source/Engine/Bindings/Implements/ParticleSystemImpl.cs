/*
 * Offers a particle system Bind that does nothing when called.
 */
namespace Tulk.Impl;

public static class ParticleSystemImpl
{
    public static void Bind()
    {
    }
}
