using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>
/// Input of this frame. Positions are in pixels of the picture, from its lower left corner.
/// </summary>
internal static unsafe class Input
{
    public static bool AnyKey => Get<bool>(MethodSigCS.Input_GetAnyKey);

    public static bool AnyKeyDown => Get<bool>(MethodSigCS.Input_GetAnyKeyDown);

    /// <summary>What was typed.</summary>
    public static string Text => Call.To(MethodSigCS.Input_GetInputString).Send().ReadText();

    public static Vector2 MousePosition => Get<Vector2>(MethodSigCS.Input_GetMousePosition);

    public static Vector2 MouseScrollDelta => Get<Vector2>(MethodSigCS.Input_GetMouseScrollDelta);

    public static int TouchCount => Get<int>(MethodSigCS.Input_GetTouchCount);

    public static int PenEventCount => Get<int>(MethodSigCS.Input_GetPenEventCount);

    public static Vector3 Acceleration => Get<Vector3>(MethodSigCS.Input_GetAcceleration);

    public static DeviceOrientation DeviceOrientation => Get<DeviceOrientation>(MethodSigCS.Input_GetDeviceOrientation);

    public static bool GetKey(Key key) => Ask(MethodSigCS.Input_GetKey, key);

    public static bool GetKeyDown(Key key) => Ask(MethodSigCS.Input_GetKeyDown, key);

    public static bool GetKeyUp(Key key) => Ask(MethodSigCS.Input_GetKeyUp, key);

    /// <summary>0 left, 1 right, 2 middle.</summary>
    public static bool GetMouseButton(int button) => Ask(MethodSigCS.Input_GetMouseButton, button);

    public static bool GetMouseButtonDown(int button) => Ask(MethodSigCS.Input_GetMouseButtonDown, button);

    public static bool GetMouseButtonUp(int button) => Ask(MethodSigCS.Input_GetMouseButtonUp, button);

    /// <summary>"Horizontal", "Vertical", "Mouse X", "Mouse Y" or "Mouse ScrollWheel".</summary>
    public static float GetAxis(string name) => Call.To(MethodSigCS.Input_GetAxis).With(name).Send().Read<float>();

    /// <summary>"Submit", "Cancel", "Jump" or "Fire".</summary>
    public static bool GetButton(string name) => Call.To(MethodSigCS.Input_GetButton).With(name).Send().Read<bool>();

    public static bool GetButtonDown(string name) => Call.To(MethodSigCS.Input_GetButtonDown).With(name).Send().Read<bool>();

    public static Touch GetTouch(int index) => Fetch<Touch>(MethodSigCS.Input_GetTouch, index);

    public static PenEvent GetPenEvent(int index) => Fetch<PenEvent>(MethodSigCS.Input_GetPenEvent, index);

    private static T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).Send().Read<T>();

    private static bool Ask<T>(MethodSigCS id, T what) where T : unmanaged => Call.To(id).With(what).Send().Read<bool>();

    /// <summary>The system writes the record to the address that it is given.</summary>
    private static T Fetch<T>(MethodSigCS id, int index) where T : unmanaged
    {
        T record = default;
        Call.To(id).With(index).With((nint)(&record)).With(sizeof(T)).Send();
        return record;
    }
}
