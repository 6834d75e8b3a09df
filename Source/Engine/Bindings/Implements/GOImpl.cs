namespace Tulk.Impl;

public static class GOImpl
{
    public static void Bind()
    {
    }
}
