namespace Tulk.Impl;

public static class HotfixImpl
{
    public static void Bind()
    {
    }
}
