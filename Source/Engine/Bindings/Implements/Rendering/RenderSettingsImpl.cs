namespace Tulk.Impl;

public static class RenderSettingsImpl
{
    public static void Bind()
    {
    }
}
