namespace Tulk.Impl;

public static class SceneManagerImpl
{
    public static void Bind()
    {
    }
}
