namespace Tulk.Impl;

public static class CompassImpl
{
    public static void Bind()
    {
    }
}
