namespace Tulk.Impl;

public static class PhysicsSceneImpl
{
    public static void Bind()
    {
    }
}
