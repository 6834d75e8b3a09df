namespace Tulk.Impl;

public static class AnimatorImpl
{
    public static void Bind()
    {
    }
}
