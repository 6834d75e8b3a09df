namespace Tulk.Impl;

public static class DynamicGIImpl
{
    public static void Bind()
    {
    }
}
