using SDL;

namespace Engine;

/// <summary>A call to the window system that failed; the message quotes the call and its reason.</summary>
public class WindowSystemException(string message) : Exception(message);

/// <summary>There is a window, but no driver that can draw into it.</summary>
public sealed class GraphicsVersionException(string message) : WindowSystemException(message);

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
