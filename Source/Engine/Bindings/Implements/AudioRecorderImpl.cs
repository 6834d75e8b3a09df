namespace Tulk.Impl;

public static class AudioRecorderImpl
{
    public static void Bind()
    {
    }
}
