namespace Tulk.Impl;

public static class PhysicsImpl
{
    public static void Bind()
    {
    }
}
