namespace Tulk.Impl;

public static class BoxColliderImpl
{
    public static void Bind()
    {
    }
}
