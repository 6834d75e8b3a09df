namespace Tulk.Impl;

public static class ComImpl
{
    public static void Bind()
    {
    }
}
