namespace Tulk.Impl;

public static class RaycastHitImpl
{
    public static void Bind()
    {
    }
}
