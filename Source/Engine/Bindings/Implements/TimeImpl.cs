namespace Tulk.Impl;

public static class TimeImpl
{
    public static void Bind()
    {
    }
}
