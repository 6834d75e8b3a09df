namespace Tulk.Impl;

public static class MeshImpl
{
    public static void Bind()
    {
    }
}
