namespace Tulk.Impl;

public static class UIImpl
{
    public static void Bind()
    {
    }
}
