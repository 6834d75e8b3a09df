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
    private const string MesaVendorFile = "/usr/share/glvnd/egl_vendor.d/50_mesa.json";

    /// <summary>False where the user wants his own driver, or the software one was not found.</summary>
    internal static bool IsChosen { get; private set; }

    /// <summary>A window without a display takes the first device of EGL, and on a card Mesa ignores LIBGL_ALWAYS_SOFTWARE.</summary>
    internal static void Choose()
    {
        if (Environment.GetEnvironmentVariable("TEST_DRIVER") == "own")
            return;

        // A desktop session may name its card's driver in these. EGL reads them when it is first asked.
        if (File.Exists(MesaVendorFile))
            TestMachine.SetVariable("__EGL_VENDOR_LIBRARY_FILENAMES", MesaVendorFile);
        TestMachine.RemoveVariable("MESA_LOADER_DRIVER_OVERRIDE");
        if (FindDevice() is not { } device)
            return;
        IsChosen = true;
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
