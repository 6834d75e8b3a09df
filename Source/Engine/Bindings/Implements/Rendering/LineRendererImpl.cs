namespace Tulk.Impl;

public static class LineRendererImpl
{
    public static void Bind()
    {
    }
}
