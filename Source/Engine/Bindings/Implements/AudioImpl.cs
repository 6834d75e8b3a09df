namespace Tulk.Impl;

public static class AudioImpl
{
    public static void Bind()
    {
    }
}
