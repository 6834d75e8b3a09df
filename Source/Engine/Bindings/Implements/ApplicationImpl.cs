namespace Tulk.Impl;

public static class ApplicationImpl
{
    public static void Bind()
    {
    }
}
