namespace Tulk.Impl;

public static class WwiseEventImpl
{
    public static void Bind()
    {
    }
}
