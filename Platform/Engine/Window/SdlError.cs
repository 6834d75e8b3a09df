using SDL;

namespace Engine;

/// <summary>A call to the window system that failed; the message quotes the call and its reason.</summary>
public sealed class WindowSystemException(string message) : Exception(message);

internal static class SdlError
{
    internal static void ThrowIfFailed(bool succeeded, string call)
    {
        if (!succeeded)
            throw new WindowSystemException($"{call} failed: {SDL3.SDL_GetError()}");
    }

    internal static void LogIfFailed(bool succeeded, string call)
    {
        if (!succeeded)
            Log.Error($"{call} failed: {SDL3.SDL_GetError()}");
    }
}
