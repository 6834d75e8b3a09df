/*
 * Registers the calls that ask for the state of keyboard, mouse, touch, pen and motion sensors, or
 * change how input behaves. Since Input is static, no instance id leads the message, and the
 * private helpers at the end take the place of those in ObjectCalls. Each wraps a delegate in a
 * handler that reads at most one argument, runs the delegate and answers if there is a result.
 * Texts, lists and calls without a value are registered with EngineCalls directly.
 */
using Tulk;

namespace Engine;

/// <summary>Keys, pointers, named controls and motion. These calls name no object.</summary>
internal static class InputCalls
{
    /// <summary>
    /// The groups do not depend on each other; each fills the slots of its own ids.
    /// </summary>
    internal static void Add()
    {
        AddKeys();
        AddPointers();
        AddSensors();
    }

    private static void AddKeys()
    {
        Get(MethodSigCS.Input_GetAnyKey, static () => Input.AnyKey);
        Get(MethodSigCS.Input_GetAnyKeyDown, static () => Input.AnyKeyDown);
        Get(MethodSigCS.Input_GetBackButtonLeavesApp, static () => Input.BackButtonLeavesApp);
        Set<bool>(MethodSigCS.Input_SetBackButtonLeavesApp, static value => Input.BackButtonLeavesApp = value);
        Get(MethodSigCS.Input_GetCompositionCursorPos, static () => Input.CompositionCursorPosition);
        Set<System.Numerics.Vector2>(MethodSigCS.Input_SetCompositionCursorPos, static value => Input.CompositionCursorPosition = value);
        // A string is not unmanaged, so Get cannot carry it; the text overload of Answer sends its
        // length and its UTF-8 bytes.
        EngineCalls.Add(MethodSigCS.Input_GetCompositionString, static (ref call) => call.Answer(Input.CompositionString));
        // Derived from the composition text: true while it holds at least one character, false
        // when it is empty.
        Get(MethodSigCS.Input_GetIMEIsSelected, static () => Input.CompositionString.Length > 0);
        EngineCalls.Add(MethodSigCS.Input_GetInputString, static (ref call) => call.Answer(Input.InputString));
        Get(MethodSigCS.Input_GetIMECompositionMode, static () => Input.ImeCompositionMode);
        Set<ImeCompositionMode>(MethodSigCS.Input_SetIMECompositionMode, static value => Input.ImeCompositionMode = value);

        Ask<Key>(MethodSigCS.Input_GetKey, Input.GetKey);
        Ask<Key>(MethodSigCS.Input_GetKeyDown, Input.GetKeyDown);
        Ask<Key>(MethodSigCS.Input_GetKeyUp, Input.GetKeyUp);
        // FindKey turns the name into a Key first, so these three end in the same queries as the
        // calls by key above.
        AskByName(MethodSigCS.Input_GetKey_Name, static name => Input.GetKey(Input.FindKey(name)));
        AskByName(MethodSigCS.Input_GetKeyDown_Name, static name => Input.GetKeyDown(Input.FindKey(name)));
        AskByName(MethodSigCS.Input_GetKeyUp_Name, static name => Input.GetKeyUp(Input.FindKey(name)));

        // The result type is inferred from the method passed, so axes and buttons can share the
        // helper.
        AskByName(MethodSigCS.Input_GetAxis, Input.GetAxis);
        AskByName(MethodSigCS.Input_GetAxisRaw, Input.GetAxisRaw);
        AskByName(MethodSigCS.Input_GetButton, Input.GetButton);
        AskByName(MethodSigCS.Input_GetButtonDown, Input.GetButtonDown);
        AskByName(MethodSigCS.Input_GetButtonUp, Input.GetButtonUp);
        // Answers a plain int with the number of names, then each name behind its own length.
        EngineCalls.Add(MethodSigCS.Input_GetJoystickNames, static (ref call) => call.Answer(Input.JoystickNames));
        EngineCalls.Add(MethodSigCS.Input_ResetInputAxes, static (ref _) => Input.ResetInputAxes());
    }

    private static void AddPointers()
    {
        Get(MethodSigCS.Input_GetMousePosition, static () => Input.MousePosition);
        Get(MethodSigCS.Input_GetMousePresent, static () => Input.MousePresent);
        Get(MethodSigCS.Input_GetMouseScrollDelta, static () => Input.MouseScrollDelta);
        Ask<int>(MethodSigCS.Input_GetMouseButton, Input.GetMouseButton);
        Ask<int>(MethodSigCS.Input_GetMouseButtonDown, Input.GetMouseButtonDown);
        Ask<int>(MethodSigCS.Input_GetMouseButtonUp, Input.GetMouseButtonUp);

        // The script gets the length of the current touch array, so the count is that of the
        // moment of the call.
        Get(MethodSigCS.Input_GetTouchCount, static () => Input.Touches.Length);
        Get(MethodSigCS.Input_GetTouchSupported, static () => Input.TouchSupported);
        Get(MethodSigCS.Input_GetTouchPressureSupported, static () => Input.TouchPressureSupported);
        Get(MethodSigCS.Input_GetMultiTouchEnabled, static () => Input.MultiTouchEnabled);
        Set<bool>(MethodSigCS.Input_SetMultiTouchEnabled, static value => Input.MultiTouchEnabled = value);
        Get(MethodSigCS.Input_GetSimulateMouseWithTouches, static () => Input.SimulateMouseWithTouches);
        Set<bool>(MethodSigCS.Input_SetSimulateMouseWithTouches, static value => Input.SimulateMouseWithTouches = value);

        Get(MethodSigCS.Input_GetStylusTouchSupported, static () => Input.HasPen);
        Get(MethodSigCS.Input_GetPenEventCount, static () => Input.PenEvents.Length);
        Get(MethodSigCS.Input_GetLastPenContactEvent, static () => Input.LastPenContact);
        EngineCalls.Add(MethodSigCS.Input_ClearLastPenContactEvent, static (ref _) => Input.ClearLastPenContact());
        EngineCalls.Add(MethodSigCS.Input_ResetPenEvents, static (ref _) => Input.ResetPenEvents());
    }

    private static void AddSensors()
    {
        Get(MethodSigCS.Input_GetAcceleration, static () => Input.Acceleration);
        Get(MethodSigCS.Input_GetAccelerationEventCount, static () => Input.AccelerationEvents.Length);
        // The index passes through RangeChecks together with the array's length before it is used:
        // with 3 events, 0 to 2 are valid. It is read before Answer begins, as no argument can be
        // read afterwards.
        EngineCalls.Add(MethodSigCS.Input_GetAccelerationEvent, static (ref call) =>
            call.Answer(Input.AccelerationEvents[RangeChecks.Index(call.Read<int>(), Input.AccelerationEvents.Length, "acceleration events")]));
        Get(MethodSigCS.Input_GetCompensateSensors, static () => Input.CompensateSensors);
        Set<bool>(MethodSigCS.Input_SetCompensateSensors, static value => Input.CompensateSensors = value);
        Get(MethodSigCS.Input_GetDeviceOrientation, static () => Input.DeviceOrientation);
    }

    /// <summary>
    /// The getter runs anew at each call, not at registration, so the script sees the present
    /// value.
    /// </summary>
    private static void Get<T>(MethodSigCS id, Func<T> get) where T : unmanaged =>
        EngineCalls.Add(id, (ref call) => call.Answer(get()));

    /// <summary>
    /// Sends no answer; the script's value is read as the raw bytes of T, except that a bool is
    /// true for any byte but 0.
    /// </summary>
    private static void Set<T>(MethodSigCS id, Action<T> set) where T : unmanaged =>
        EngineCalls.Add(id, (ref call) => set(call.Read<T>()));

    /// <summary>
    /// Reading and asking are over before Answer writes over the arguments. If ask throws, Invoke
    /// logs the error and the call has no answer.
    /// </summary>
    private static void Ask<T>(MethodSigCS id, Func<T, bool> ask) where T : unmanaged =>
        EngineCalls.Add(id, (ref call) => call.Answer(ask(call.Read<T>())));

    /// <summary>
    /// The name is decoded into a string of its own, so ask does not work on the script's memory.
    /// </summary>
    private static void AskByName<T>(MethodSigCS id, Func<string, T> ask) where T : unmanaged =>
        EngineCalls.Add(id, (ref call) => call.Answer(ask(call.ReadText())));
}
