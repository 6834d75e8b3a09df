namespace Tulk.Impl;

public static class SceneImpl
{
    public static void Bind()
    {
    }
}
