namespace Tulk.Impl;

public static class MaterialPropertyBlockImpl
{
    public static void Bind()
    {
    }
}
