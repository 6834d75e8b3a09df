namespace Tulk.Impl;

public static class LocationServiceImpl
{
    public static void Bind()
    {
    }
}
