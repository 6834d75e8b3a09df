using static SDL.SDL3;

namespace Engine;

/// <summary>Text that is copied between programs; within this one while it has no window.</summary>
public static class Clipboard
{
    private static string _own = "";

    public static string Text
    {
        get => Screen.Window is null ? _own : SDL_GetClipboardText() ?? "";
        set
        {
            if (Screen.Window is null)
                _own = value;
            else
                SdlError.LogIfFailed(SDL_SetClipboardText(value), "SDL_SetClipboardText");
        }
    }
}
