namespace Tulk.Impl;

public static class AnimatorClipInfoImpl
{
    public static void Bind()
    {
    }
}
