namespace Tulk.Impl;

public static class TouchScreenKeyboardImpl
{
    public static void Bind()
    {
    }
}
