namespace Tulk.Impl;

public static class GraphicsSettingsImpl
{
    public static void Bind()
    {
    }
}
