namespace Tulk.Impl;

public static class LightmapSettingsImpl
{
    public static void Bind()
    {
    }
}
