namespace Tulk.Impl;

public static class RtcVideoImpl
{
    public static void Bind()
    {
    }
}
