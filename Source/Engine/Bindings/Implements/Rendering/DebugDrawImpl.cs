namespace Tulk.Impl;

public static class DebugDrawImpl
{
    public static void Bind()
    {
    }
}
