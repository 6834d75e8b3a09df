namespace Tulk.Impl;

public static class GyroscopeImpl
{
    public static void Bind()
    {
    }
}
