/*
 * Turns SDL's display ids and modes into DisplayInfo and Resolution records, and finds the id for
 * a record again. AppendAll and TryFind both build on Describe, which takes size and rate from
 * CurrentMode. Nothing is cached, so each call sees the displays as they are then.
 */
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Asks the window system about the displays. It must be up.</summary>
internal static unsafe class Displays
{
    internal static void AppendAll(List<DisplayInfo> results)
    {
        using SDLArray<SDL_DisplayID>? displays = SDL_GetDisplays();
        // Adds to what the list already holds. When SDL gives no array, nothing is added.
        for (int i = 0; i < (displays?.Count ?? 0); i++)
            results.Add(Describe(displays![i]));
    }

    internal static DisplayInfo Describe(SDL_DisplayID display)
    {
        Resolution mode = CurrentMode(display);
        SDL_Rect area;
        SdlError.LogIfFailed(SDL_GetDisplayUsableBounds(display, &area), "SDL_GetDisplayUsableBounds");
        return new DisplayInfo
        {
            Handle = (ulong)display,
            Width = mode.Width,
            Height = mode.Height,
            RefreshRate = mode.RefreshRate,
            WorkArea = new RectInt(area.x, area.y, area.w, area.h),
            Name = SDL_GetDisplayName(display) ?? "",
        };
    }

    internal static Resolution CurrentMode(SDL_DisplayID display)
    {
        // The mode belongs to SDL and is not freed here, only turned into a record. Without one
        // the result is 0 by 0 at 0/0.
        SDL_DisplayMode* mode = SDL_GetCurrentDisplayMode(display);
        SdlError.LogIfFailed(mode != null, "SDL_GetCurrentDisplayMode");
        return mode != null ? ToResolution(*mode) : default;
    }

    /// <summary>What the display can switch to, largest first.</summary>
    internal static Resolution[] Modes(SDL_DisplayID display)
    {
        using SDLPointerArray<SDL_DisplayMode>? modes = SDL_GetFullscreenDisplayModes(display);
        // The order is the one SDL delivers; no array at all gives an empty result, not null.
        var result = new Resolution[modes?.Count ?? 0];
        for (int i = 0; i < result.Length; i++)
            result[i] = ToResolution(modes![i]);
        return result;
    }

    /// <summary>The display of a record: by its handle, else by name and size.</summary>
    internal static bool TryFind(in DisplayInfo wanted, out SDL_DisplayID found)
    {
        var all = new List<DisplayInfo>();
        AppendAll(all);
        foreach (DisplayInfo display in all)
        {
            // A handle that is set decides alone: if that display has gone, name and size are not
            // tried. Without a handle all three must agree, and of two equal displays the first
            // wins.
            bool matches = wanted.Handle != 0
                ? display.Handle == wanted.Handle
                : display.Name == wanted.Name && display.Width == wanted.Width && display.Height == wanted.Height;
            if (matches)
            {
                found = (SDL_DisplayID)(uint)display.Handle;
                return true;
            }
        }
        found = default;
        return false;
    }

    /// <summary>
    /// SDL counts a mode in window units; times the density they become pixels, with any fraction
    /// cut off: 1920 by 1080 at density 2 is 3840 by 2160. The rate stays a fraction, so 60000/1001
    /// loses nothing.
    /// </summary>
    private static Resolution ToResolution(in SDL_DisplayMode mode) => new(
        (int)(mode.w * mode.pixel_density),
        (int)(mode.h * mode.pixel_density),
        new RefreshRate((uint)mode.refresh_rate_numerator, (uint)mode.refresh_rate_denominator));
}
