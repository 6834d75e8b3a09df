namespace Tulk.Impl;

public static class TrailRendererImpl
{
    public static void Bind()
    {
    }
}
