namespace Tulk.Impl;

public static class MaterialImpl
{
    public static void Bind()
    {
    }
}
