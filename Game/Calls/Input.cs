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
    public static Vector2 MousePosition => Get<Vector2>(MethodSigCS.Input_GetMousePosition);

    public static int TouchCount => Get<int>(MethodSigCS.Input_GetTouchCount);

    public static bool GetKey(Key key) => Ask(MethodSigCS.Input_GetKey, key);

    public static bool GetKeyDown(Key key) => Ask(MethodSigCS.Input_GetKeyDown, key);

    public static bool GetKeyUp(Key key) => Ask(MethodSigCS.Input_GetKeyUp, key);

    /// <summary>0 left, 1 right, 2 middle.</summary>
    public static bool GetMouseButton(int button) => Ask(MethodSigCS.Input_GetMouseButton, button);

    public static bool GetMouseButtonDown(int button) => Ask(MethodSigCS.Input_GetMouseButtonDown, button);

    /// <summary>"Submit", "Cancel", "Jump" or "Fire".</summary>
    public static bool GetButtonDown(string name) => Call.To(MethodSigCS.Input_GetButtonDown).With(name).Send().Read<bool>();

    public static Touch GetTouch(int index) => Fetch<Touch>(MethodSigCS.Input_GetTouch, index);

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
