using System.Runtime.InteropServices;

namespace Tests.Rendering;

/// <summary>
/// The stored pictures are those of Mesa's software driver, so tests draw with it even where there is a card. To try the
/// machine's own driver, set TEST_DRIVER=own.
/// </summary>
internal static unsafe partial class SoftwareDriver
{
    private const int MostDevices = 8; // the window's library looks no further
    private const int Extensions = 0x3055;

    internal static bool IsWanted { get; } = Environment.GetEnvironmentVariable("TEST_DRIVER") != "own";

    /// <summary>A window without a display takes the first device of EGL, and on a card Mesa ignores LIBGL_ALWAYS_SOFTWARE.</summary>
    internal static void Choose()
    {
        if (!IsWanted || FindDevice() is not { } device)
            return;
        TestMachine.SetVariable("SDL_HINT_EGL_DEVICE", $"{device}");
        TestMachine.SetVariable("GALLIUM_DRIVER", "llvmpipe");
    }

    private static int? FindDevice()
    {
        var list = (delegate* unmanaged<int, nint*, int*, uint>)GetProcAddress("eglQueryDevicesEXT");
        var describe = (delegate* unmanaged<nint, int, nint>)GetProcAddress("eglQueryDeviceStringEXT");
        nint* devices = stackalloc nint[MostDevices];
        int count = 0;
        if (list == null || describe == null || list(MostDevices, devices, &count) == 0)
            return null;
        for (int i = 0; i < count; i++)
        {
            if (Marshal.PtrToStringUTF8(describe(devices[i], Extensions))?.Contains("EGL_MESA_device_software") == true)
                return i;
        }
        return null;
    }

    [LibraryImport("libEGL.so.1", EntryPoint = "eglGetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetProcAddress(string name);
}
