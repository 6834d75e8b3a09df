using Engine;

namespace Tulk.SDK;

/// <summary>The platform services. Without any, they are ready a frame after they were asked to start.</summary>
public static class SDKBridge
{
    public static void Bind()
    {
    }

    /// <summary>Comes back at once; <paramref name="on_success"/> runs once, later, on the main thread.</summary>
    public static void _SetupImpl(Action on_success) => MainThreadQueue.Post(on_success);
}
