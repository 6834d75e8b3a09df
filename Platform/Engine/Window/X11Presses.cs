using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Makes each press of a mouse button count once under X11. The server reports it twice with one time stamp, from the
/// device and then from the pointer that the device moves, and SDL passes on whichever finds the button up. So a click
/// that is over while a window manager still holds the pointer's report back would count twice, and the press after a
/// release that the window did not see, being minimised, would not count at all.
/// </summary>
internal sealed unsafe class X11Presses
{
    private const int CorePress = 4;
    private const int GenericEvent = 35;
    private const int ExtensionPress = 4;

    private static readonly X11Presses Watched = new();

    /// <summary>When the last press was that SDL took from a device, and the buttons that it believed held before that millisecond.</summary>
    private (uint Time, uint Held)? _ofDevice;

    internal enum Verdict
    {
        Passes,
        IsRepeat,

        /// <summary>A new press, of a button that SDL believes held.</summary>
        IsOverlooked,
    }

    /// <summary>After the video system has started.</summary>
    internal static void Watch()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&Filter, 0);
    }

    /// <param name="time">The server's, in milliseconds that wrap around.</param>
    /// <param name="held">A bit for each button.</param>
    internal void NoteDevice(uint time, uint held) => _ofDevice = (time, _ofDevice is { } last && last.Time == time ? last.Held & held : held);

    internal Verdict JudgePointer(uint time, uint button, uint held)
    {
        if (_ofDevice is { } device && (time == device.Time ? (device.Held & button) == 0 : (int)(time - device.Time) < 0))
            return Verdict.IsRepeat;
        return (held & button) != 0 ? Verdict.IsOverlooked : Verdict.Passes;
    }

    /// <summary>Sees each event before SDL does; false drops it. Releases always pass, so no button can stay down.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Filter(nint userData, nint xEvent)
    {
        var change = (XEvent*)xEvent;
        if (change->Type == CorePress) // the pointer's report while the cursor is locked or confined
            return PassesFromPointer(change->Time, change->Button);
        if (change->Type != GenericEvent || change->ExtensionType != ExtensionPress || change->Data == null)
            return true;

        DeviceEvent press = *change->Data;
        if (press.Device != press.Source)
            return PassesFromPointer(press.Time, press.Button);
        if (SDL_GetMouseFocus() != null && SDL_GetMouseFocus() == SDL_GetKeyboardFocus()) // else SDL waits for the pointer's report
            Watched.NoteDevice(press.Time, (uint)SDL_GetMouseState(null, null));
        return true;
    }

    private static bool PassesFromPointer(uint time, int xButton)
    {
        if (xButton is < 1 or (> 3 and < 8) or > 9)
            return true; // 4 to 7 are the wheel
        int button = xButton > 3 ? xButton - 4 : xButton;
        float x, y;
        Verdict verdict = Watched.JudgePointer(time, 1u << (button - 1), (uint)SDL_GetMouseState(&x, &y));
        if (verdict == Verdict.IsOverlooked)
        {
            var press = new SDL_Event { button = { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = (byte)button, down = true, x = x, y = y } };
            SDL_PushEvent(&press);
        }
        return verdict != Verdict.IsRepeat;
    }

    /// <summary>What is read of Xlib's <c>XGenericEventCookie</c> and <c>XButtonEvent</c>, as they lie in a 64-bit process.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct XEvent
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(36)] public int ExtensionType;
        [FieldOffset(48)] public DeviceEvent* Data;
        [FieldOffset(56)] public uint Time;
        [FieldOffset(84)] public int Button;
    }

    /// <summary>The same of <c>XIDeviceEvent</c>.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct DeviceEvent
    {
        [FieldOffset(40)] public uint Time;
        [FieldOffset(48)] public int Device;
        [FieldOffset(52)] public int Source;
        [FieldOffset(56)] public int Button;
    }
}
