namespace Tulk.Impl;

public static class RendererImpl
{
    public static void Bind()
    {
    }
}
