namespace Tulk.Impl;

public static class CameraImpl
{
    public static void Bind()
    {
    }
}
