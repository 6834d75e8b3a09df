namespace Tulk.Impl;

public static class SystemInfoImpl
{
    public static void Bind()
    {
    }
}
