namespace Tulk.Impl;

public static class GizmosImpl
{
    public static void Bind()
    {
    }
}
