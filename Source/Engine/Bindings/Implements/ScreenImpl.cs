namespace Tulk.Impl;

public static class ScreenImpl
{
    public static void Bind()
    {
    }
}
