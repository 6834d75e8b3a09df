namespace Tulk.Impl;

public static class VideoPlayerImpl
{
    public static void Bind()
    {
    }
}
