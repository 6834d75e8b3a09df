namespace Tulk.Impl;

public static class ColliderImpl
{
    public static void Bind()
    {
    }
}
