namespace Tulk.Impl;

public static class TransformImpl
{
    public static void Bind()
    {
    }
}
