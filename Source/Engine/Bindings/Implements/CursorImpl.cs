namespace Tulk.Impl;

public static class CursorImpl
{
    public static void Bind()
    {
    }
}
