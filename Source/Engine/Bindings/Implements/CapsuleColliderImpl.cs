namespace Tulk.Impl;

public static class CapsuleColliderImpl
{
    public static void Bind()
    {
    }
}
