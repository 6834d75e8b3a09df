namespace Tulk.Impl;

public static class ShaderImpl
{
    public static void Bind()
    {
    }
}
