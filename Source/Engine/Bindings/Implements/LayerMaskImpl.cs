namespace Tulk.Impl;

public static class LayerMaskImpl
{
    public static void Bind()
    {
    }
}
