namespace Tulk.Impl;

public static class WwiseAudioManagerImpl
{
    public static void Bind()
    {
    }
}
