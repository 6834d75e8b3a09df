namespace Tulk.Impl;

public static class NavMeshAgentImpl
{
    public static void Bind()
    {
    }
}
