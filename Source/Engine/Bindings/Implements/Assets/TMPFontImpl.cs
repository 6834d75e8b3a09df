namespace Tulk.Impl;

/// <summary>The script gets distance-field fonts only to pass them on: they have no calls of their own.</summary>
public static class TMPFontImpl
{
    public static void Bind()
    {
    }
}
