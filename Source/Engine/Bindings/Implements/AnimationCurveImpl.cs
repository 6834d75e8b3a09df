namespace Tulk.Impl;

public static class AnimationCurveImpl
{
    public static void Bind()
    {
    }
}
