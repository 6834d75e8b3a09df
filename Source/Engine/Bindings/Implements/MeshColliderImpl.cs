namespace Tulk.Impl;

public static class MeshColliderImpl
{
    public static void Bind()
    {
    }
}
