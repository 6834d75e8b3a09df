namespace Tulk.Impl;

public static class InputImpl
{
    public static void Bind()
    {
    }
}
