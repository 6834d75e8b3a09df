namespace Tulk.Impl;

public static class GradientImpl
{
    public static void Bind()
    {
    }
}
