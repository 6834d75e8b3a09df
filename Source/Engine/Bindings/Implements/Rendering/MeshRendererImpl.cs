namespace Tulk.Impl;

public static class MeshRendererImpl
{
    public static void Bind()
    {
    }
}
