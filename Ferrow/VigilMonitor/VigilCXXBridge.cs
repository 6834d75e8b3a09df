/*
 * Calls the functions of a native library through raw pointers. Each export has a NativeFunction
 * field, and the methods cast its Address to a signature and call it. Shapes with two or three
 * arguments share the private Call overloads; the others cast on the spot. Text crosses as UTF-8
 * copies that live until the native call returns. Nothing checks a cast against its export, so the
 * two must be changed together.
 */
using System.Runtime.InteropServices;
using Engine.Native;

namespace Ferrow;

/// <summary>The functions of the native performance monitor. A form without a value asks the library to fill it in.</summary>
public static unsafe class VigilCXXBridge
{
    public const string libname = "vigil";

    private static readonly NativeFunction SceneStart = new(libname, "Vigil_CXX_LogSceneStart");
    private static readonly NativeFunction SceneLoaded = new(libname, "Vigil_CXX_LogSceneLoaded");
    private static readonly NativeFunction SceneEnd = new(libname, "Vigil_CXX_LogSceneEnd");
    private static readonly NativeFunction FrameEnd = new(libname, "Vigil_CXX_LogFrameEnd");
    private static readonly NativeFunction CpuUsage = new(libname, "Vigil_CXX_LogCPUUsage");
    private static readonly NativeFunction MemoryUsage = new(libname, "Vigil_CXX_LogMemoryUsage");
    private static readonly NativeFunction GlobalInfoStr = new(libname, "Vigil_CXX_LogGlobalInfoStr");
    private static readonly NativeFunction GlobalInfoInt = new(libname, "Vigil_CXX_LogGlobalInfoInt");
    private static readonly NativeFunction GlobalInfoKey = new(libname, "Vigil_CXX_LogGlobalInfoKey");
    private static readonly NativeFunction SceneInfoStr = new(libname, "Vigil_CXX_LogSceneInfoStr");
    private static readonly NativeFunction SceneInfoInt = new(libname, "Vigil_CXX_LogSceneInfoInt");
    private static readonly NativeFunction SceneInfoKey = new(libname, "Vigil_CXX_LogSceneInfoKey");
    private static readonly NativeFunction GraphicLevel = new(libname, "Vigil_CXX_RequestGraphicLevel");

    public static void LogSceneStart(string type, string? sceneName) => Call(SceneStart, type, sceneName);

    public static void LogSceneLoaded(string type, string? sceneName) => Call(SceneLoaded, type, sceneName);

    /// <summary>
    /// The flag crosses as an int, 1 to upload and 0 not to, which selects the Call overload whose
    /// last argument is a number.
    /// </summary>
    public static void LogSceneEnd(string type, string? sceneName, bool upload) => Call(SceneEnd, type, sceneName, upload ? 1 : 0);

    public static void LogFrameEnd() => ((delegate* unmanaged<void>)FrameEnd.Address)();

    public static void LogCPUUsage() => ((delegate* unmanaged<void>)CpuUsage.Address)();

    public static void LogMemoryUsage() => ((delegate* unmanaged<void>)MemoryUsage.Address)();

    public static void LogGlobalInfo(string type, string? key) => Call(GlobalInfoKey, type, key);

    /// <summary>
    /// The type of the value picks the Call overload and with it the native signature: text crosses
    /// as a third pointer, while the int form below passes the number itself.
    /// </summary>
    public static void LogGlobalInfo(string type, string? key, string? value) => Call(GlobalInfoStr, type, key, value);

    public static void LogGlobalInfo(string type, string? key, int value) => Call(GlobalInfoInt, type, key, value);

    /// <summary>
    /// The same three-pointer shape as a global text value, but here the places hold type, scene
    /// and key.
    /// </summary>
    public static void LogSceneInfo(string type, string? sceneName, string? key) => Call(SceneInfoKey, type, sceneName, key);

    /// <summary>
    /// No Call overload takes four arguments, so this form and the next make their own copies and
    /// casts.
    /// </summary>
    public static void LogSceneInfo(string type, string? sceneName, string? key, string? value)
    {
        using Utf8 a = new(type), b = new(sceneName), c = new(key), d = new(value);
        ((delegate* unmanaged<nint, nint, nint, nint, void>)SceneInfoStr.Address)(a.Text, b.Text, c.Text, d.Text);
    }

    public static void LogSceneInfo(string type, string? sceneName, string? key, int value)
    {
        using Utf8 a = new(type), b = new(sceneName), c = new(key);
        ((delegate* unmanaged<nint, nint, nint, int, void>)SceneInfoInt.Address)(a.Text, b.Text, c.Text, value);
    }

    public static int RequestGraphicLevel() => ((delegate* unmanaged<int>)GraphicLevel.Address)();

    /// <summary>
    /// The copies are freed when the method ends, also when it ends by an exception. The library
    /// must therefore be done with the text when it returns and may not keep the pointer.
    /// </summary>
    private static void Call(NativeFunction function, string first, string? second)
    {
        using Utf8 a = new(first), b = new(second);
        ((delegate* unmanaged<nint, nint, void>)function.Address)(a.Text, b.Text);
    }

    private static void Call(NativeFunction function, string first, string? second, int third)
    {
        using Utf8 a = new(first), b = new(second);
        ((delegate* unmanaged<nint, nint, int, void>)function.Address)(a.Text, b.Text, third);
    }

    private static void Call(NativeFunction function, string first, string? second, string? third)
    {
        using Utf8 a = new(first), b = new(second), c = new(third);
        ((delegate* unmanaged<nint, nint, nint, void>)function.Address)(a.Text, b.Text, c.Text);
    }

    /// <summary>A copy for one call. Never a null pointer: the script may send a null text, which the library would read.</summary>
    private readonly struct Utf8(string? text) : IDisposable
    {
        /// <summary>
        /// Allocated once, when the value is made, and then kept. An expression body would allocate
        /// again on each read, and Dispose would free a different block from the one that was
        /// passed.
        /// </summary>
        internal nint Text { get; } = Marshal.StringToCoTaskMemUTF8(text ?? "");

        /// <summary>
        /// May run only once for each allocation. The struct cannot clear its pointer, so a
        /// disposed copy of it would free the same memory again; keep it in a using local.
        /// </summary>
        public void Dispose() => Marshal.FreeCoTaskMem(Text);
    }
}

public static class VigilGraphicLevel
{
    public static int RequestGraphicLevel() => VigilCXXBridge.RequestGraphicLevel();
}
