using System.Runtime.InteropServices;
using Engine.Native;

namespace kelprtc;

/// <summary>
/// The voice library's functions for an engine. No handle is checked and no result is looked at. The signature of each
/// function pointer tells the runtime how to convert: a text crosses as a UTF-8 copy that lives for the call, a bool as
/// 32 bits, an array in place, a record in C layout.
/// </summary>
public static unsafe partial class RTCEngineCXXBridge
{
    public const string libname = LibName.libname;

    private static readonly NativeFunction CXX_KelpRTCCreateRTCEngine = new(libname, "KelpRTCCreateRTCEngine");
    private static readonly NativeFunction CXX_KelpRTCGetEnginePtr = new(libname, "KelpRTCGetEnginePtr");
    private static readonly NativeFunction CXX_KelpRTCDestroyRTCEngine = new(libname, "KelpRTCDestroyRTCEngine");
    private static readonly NativeFunction CXX_KelpRTCGetSDKVersion = new(libname, "KelpRTCGetSDKVersion");
    private static readonly NativeFunction CXX_KelpRTCSetLogConfig = new(libname, "KelpRTCSetLogConfig");
    private static readonly NativeFunction CXX_KelpRTCSetRuntimeParameters = new(libname, "KelpRTCSetRuntimeParameters");
    private static readonly NativeFunction CXX_KelpRTCSetBusinessId = new(libname, "KelpRTCSetBusinessId");
    private static readonly NativeFunction CXX_KelpRTCFeedback = new(libname, "KelpRTCFeedback");
    private static readonly NativeFunction CXX_KelpRTCCreateGameRoom = new(libname, "KelpRTCCreateGameRoom");

    /// <summary>Answers 0 when the library makes no engine. The handlers must stay alive for as long as the engine does.</summary>
    public static nint CreateRTCEngine(EngineConfig config, KelpRTCEngineCallback callbacks)
    {
        config.JApplicationContext = Context;
        KelpRTCLog.LogInfo($"CreateRTCEngine,Init Context:{Context} raw:{config.JApplicationContext}");
        return ((delegate* unmanaged<EngineConfig, KelpRTCEngineCallback, nint>)CXX_KelpRTCCreateRTCEngine.Address)(config, callbacks);
    }

    public static void DestroyRTCEngine(nint engine)
    {
        ((delegate* unmanaged<nint, long>)CXX_KelpRTCGetEnginePtr.Address)(engine);
        ((delegate* unmanaged<nint, void>)CXX_KelpRTCDestroyRTCEngine.Address)(engine);
    }

    public static string? GetSDKVersion() =>
        Marshal.PtrToStringUTF8(((delegate* unmanaged<nint>)CXX_KelpRTCGetSDKVersion.Address)());

    public static int SetLogConfig(LogConfig log_config) =>
        ((delegate* unmanaged<LogConfig, int>)CXX_KelpRTCSetLogConfig.Address)(log_config);

    public static void SetRuntimeParameters(nint engine, string? jsonString) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTCSetRuntimeParameters.Address)(engine, jsonString);

    public static int SetBusinessId(nint engine, string? businessID) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTCSetBusinessId.Address)(engine, businessID);

    public static int Feedback(nint engine, long problemFeedbackOption, nint problemFeedbackInfo) =>
        ((delegate* unmanaged<nint, long, nint, int>)CXX_KelpRTCFeedback.Address)(engine, problemFeedbackOption, problemFeedbackInfo);

    public static nint CreateGameRoom(nint engine, string? roomID, GameRoomConfig roomConfig) =>
        ((delegate* unmanaged<nint, string?, GameRoomConfig, nint>)CXX_KelpRTCCreateGameRoom.Address)(engine, roomID, roomConfig);

    /// <summary>A desktop has no application context.</summary>
    public static nint Context => 0;

    /// <summary>Does nothing: there is no activity to ask.</summary>
    public static void RequestScreenSharePermission()
    {
    }

    /// <inheritdoc cref="RequestScreenSharePermission"/>
    public static void StopScreenSharePermission()
    {
    }

    public static nint GetCurrentEGLContext() => 0;
}
