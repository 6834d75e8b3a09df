namespace Tulk.Impl;

public static class MeshFilterImpl
{
    public static void Bind()
    {
    }
}
