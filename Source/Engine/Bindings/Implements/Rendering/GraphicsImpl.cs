namespace Tulk.Impl;

public static class GraphicsImpl
{
    public static void Bind()
    {
    }
}
