namespace Tulk.Impl;

public static class RigidbodyImpl
{
    public static void Bind()
    {
    }
}
