namespace Tulk.Impl;

public static class EnvironmentImpl
{
    public static void Bind()
    {
    }
}
