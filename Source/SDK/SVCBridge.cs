namespace Tulk.SDK;

/// <summary>The script's way to the shader warm-up service.</summary>
public static class SVCBridge
{
    public static void Bind()
    {
    }
}
