namespace Tulk.Impl;

public static class AnimationImpl
{
    public static void Bind()
    {
    }
}
