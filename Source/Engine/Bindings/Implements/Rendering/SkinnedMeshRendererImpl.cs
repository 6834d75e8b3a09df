namespace Tulk.Impl;

public static class SkinnedMeshRendererImpl
{
    public static void Bind()
    {
    }
}
