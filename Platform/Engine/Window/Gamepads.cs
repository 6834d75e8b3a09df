/*
 * Opens gamepads as SDL reports them and turns their events into the engine's input. Start brings
 * up SDL's gamepad part, after which Translate takes the events; a gamepad must be opened on its
 * added event before its buttons, stick and sensors report. Buttons, stick and acceleration are
 * posted to Input, while rotation is written straight into DeviceSensors.Motion. Stop closes what
 * is open and shuts SDL's part down.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Gamepads that are plugged in. Their motion sensors play those of a phone.</summary>
internal static unsafe class Gamepads
{
    /// <summary>
    /// In m/s², the unit of SDL's acceleration; dividing by it gives multiples of gravity.
    /// </summary>
    private const float Gravity = 9.80665f;
    /// <summary>
    /// SDL_Gamepad pointers, kept as nint because a pointer cannot be a type argument. Each is open
    /// and has to be closed when it leaves the list.
    /// </summary>
    private static readonly List<nint> Open = [];
    /// <summary>
    /// An event tells one axis only, so the other is remembered here. All gamepads share it.
    /// </summary>
    private static Vector2 _stick;

    internal static void Translate(in SDL_Event change)
    {
        switch (change.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                Add(SDL_OpenGamepad(change.gdevice.which));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                Remove(change.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                // The raw value runs from -32768 to 32767, so the lowest comes out a hair below
                // -1.
                Tilt(change.gaxis.Axis, change.gaxis.value / 32767f);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                Input.Post(InputEvent.Gamepad((GamepadButton)change.gbutton.button, change.gbutton.down));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_SENSOR_UPDATE:
                Sense(change.gsensor);
                break;
        }
    }

    /// <summary>A game can be played without them, so a failure is only told.</summary>
    internal static void Start() =>
        SdlError.LogIfFailed(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD), "SDL_InitSubSystem(gamepad)");

    internal static void Stop()
    {
        foreach (nint gamepad in Open)
            SDL_CloseGamepad((SDL_Gamepad*)gamepad);
        Open.Clear();
        // After the list is cleared, so that no name is asked of a closed gamepad.
        Changed();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }

    private static void Add(SDL_Gamepad* gamepad)
    {
        SdlError.LogIfFailed(gamepad != null, "SDL_OpenGamepad");
        if (gamepad == null)
            return;
        Open.Add((nint)gamepad);
        // SDL sends no sensor events until a sensor is enabled. A gamepad without a gyroscope
        // leaves the flag as it was.
        if (SDL_GamepadHasSensor(gamepad, SDL_SensorType.SDL_SENSOR_GYRO))
            DeviceSensors.HasGyroscope = SDL_SetGamepadSensorEnabled(gamepad, SDL_SensorType.SDL_SENSOR_GYRO, true);
        if (SDL_GamepadHasSensor(gamepad, SDL_SensorType.SDL_SENSOR_ACCEL))
            SDL_SetGamepadSensorEnabled(gamepad, SDL_SensorType.SDL_SENSOR_ACCEL, true);
        Changed();
    }

    private static void Remove(SDL_JoystickID id)
    {
        // The event carries an id, not a pointer. A gamepad that could not be opened is not in the
        // list and is passed over.
        int index = Open.FindIndex(gamepad => SDL_GetGamepadID((SDL_Gamepad*)gamepad) == id);
        if (index < 0)
            return;
        SDL_CloseGamepad((SDL_Gamepad*)Open[index]);
        Open.RemoveAt(index);
        Changed();
    }

    /// <summary>
    /// Names stand in the order of Open; a missing one becomes empty, so the places still agree.
    /// </summary>
    private static void Changed() =>
        Input.JoystickNames = [.. Open.Select(static gamepad => SDL_GetGamepadName((SDL_Gamepad*)gamepad) ?? "")];

    /// <summary>
    /// The rest zone goes by the length of both axes together: (0.1, 0.1) is 0.14 long and counts
    /// as zero, while (0.1, 0.12) is 0.16 long and is posted unscaled.
    /// </summary>
    private static void Tilt(SDL_GamepadAxis axis, float value)
    {
        // Only the left stick counts; triggers and the right stick post nothing. SDL's y grows
        // downwards, so it is negated and up becomes positive.
        if (axis == SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX)
            _stick.X = value;
        else if (axis == SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY)
            _stick.Y = -value;
        else
            return;

        // Sticks at rest are never quite in their middle.
        Input.Post(InputEvent.GamepadStick(_stick.Length() < 0.15f ? Vector2.Zero : _stick));
    }

    /// <summary>A gamepad measures with y up from its face and z towards the player, a phone with z up from its face.</summary>
    private static void Sense(SDL_GamepadSensorEvent sensor)
    {
        // Lying flat at rest, a gamepad measures about (0, 9.8, 0), which becomes (0, 0, 9.8). The
        // sensor feels the push against gravity, so acceleration is negated below and is posted as
        // (0, 0, -1).
        var value = new Vector3(sensor.data[0], -sensor.data[2], sensor.data[1]);
        if (sensor.sensor == (int)SDL_SensorType.SDL_SENSOR_ACCEL)
            Input.Post(InputEvent.Acceleration(-value / Gravity));
        else if (sensor.sensor == (int)SDL_SensorType.SDL_SENSOR_GYRO)
            DeviceSensors.Motion = DeviceSensors.Motion with { RotationRate = value, RotationRateUnbiased = value };
    }
}
