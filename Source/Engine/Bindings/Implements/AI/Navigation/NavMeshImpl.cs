namespace Tulk.Impl;

public static class NavMeshImpl
{
    public static void Bind()
    {
    }
}
