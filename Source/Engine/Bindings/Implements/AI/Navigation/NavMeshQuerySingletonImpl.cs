namespace Tulk.Impl;

public static class NavMeshQuerySingletonImpl
{
    public static void Bind()
    {
    }
}
