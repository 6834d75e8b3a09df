namespace Tulk.Impl;

public static class NavMeshPathImpl
{
    public static void Bind()
    {
    }
}
