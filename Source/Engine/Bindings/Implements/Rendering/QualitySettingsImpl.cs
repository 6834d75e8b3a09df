namespace Tulk.Impl;

public static class QualitySettingsImpl
{
    public static void Bind()
    {
    }
}
