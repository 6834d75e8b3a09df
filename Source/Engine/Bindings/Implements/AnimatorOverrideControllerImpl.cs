namespace Tulk.Impl;

public static class AnimatorOverrideControllerImpl
{
    public static void Bind()
    {
    }
}
