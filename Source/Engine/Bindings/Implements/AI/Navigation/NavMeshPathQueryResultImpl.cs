namespace Tulk.Impl;

public static class NavMeshPathQueryResultImpl
{
    public static void Bind()
    {
    }
}
