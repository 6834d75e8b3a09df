namespace Tulk.Impl;

public static class SphereColliderImpl
{
    public static void Bind()
    {
    }
}
