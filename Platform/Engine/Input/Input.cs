using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A key press, repeats included, or the characters that it typed; in the order in which they came.</summary>
/// <param name="Key">A letter is the one that is printed on the key, wherever the keyboard's layout has it.</param>
public readonly record struct KeyStroke(Key Key, KeyModifiers Modifiers, string? Characters);

/// <summary>A measurement of the motion sensor; the layout is what the script receives.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct AccelerationEvent(Vector3 Acceleration, float TimeDelta);

/// <summary>
/// What people and sensors did, as it stands in this frame. Everything comes through <see cref="Post"/>, from the
/// window as from tests, and counts from the next frame on.
/// </summary>
public static partial class Input
{
    private static readonly List<InputEvent> Pending = [];

    /// <summary>Main thread only.</summary>
    public static void Post(in InputEvent change) => Pending.Add(change);

    internal static void NextFrame(float elapsed)
    {
        Keys.NextFrame();
        MouseButtons.NextFrame();
        PadButtons.NextFrame();
        Strokes.Clear();
        InputString = "";
        MouseScrollDelta = Vector2.Zero;
        MouseMovement = Vector2.Zero;
        Penned.Clear();
        Accelerations.Clear();
        Diverted.Clear();
        MouseActs.Clear();
        _elapsed = elapsed;
        Fingers.NextFrame(elapsed);

        // Nothing that is applied here runs code of the game, so nothing is posted meanwhile.
        foreach (ref readonly InputEvent change in CollectionsMarshal.AsSpan(Pending))
            Apply(change);
        Pending.Clear();

        TouchScreenKeyboard.Current?.Edit(KeyStrokes);
        InputAxes.Update(elapsed);
    }

    /// <summary>The program was put aside: the next frame sees whatever is held go up, and the touches cancelled.</summary>
    internal static void LetGo()
    {
        Pending.Clear();
        Post(InputEvent.LetGo);
    }

    private static void ReleaseAll()
    {
        Keys.ReleaseAll();
        TakenKeys.Clear();
        MouseButtons.ReleaseAll();
        PadButtons.ReleaseAll();
        Fingers.CancelAll();
    }

    private static void Apply(in InputEvent change)
    {
        if (Divert(change))
            return;
        switch (change.Kind)
        {
            case InputEventKind.Key:
                ApplyKey(change);
                break;
            case InputEventKind.Text:
                Strokes.Add(new KeyStroke(Key.None, KeyModifiers.None, change.Characters));
                if (TouchScreenKeyboard.Current is null)
                    InputString += change.Characters;
                break;
            case InputEventKind.Composition:
                CompositionString = change.Characters!;
                break;
            case InputEventKind.MouseMove:
                MouseMovement += change.Delta;
                if (!IsMouseLocked || change.IsResting)
                    OwnMousePosition = change.Position;
                MousePosition = OwnMousePosition;
                if (TouchesFromMouse && MouseButtons.IsHeld(0))
                    Fingers.Take(InputEvent.Touch(MouseFinger, TouchPhase.Moved, OwnMousePosition));
                break;
            case InputEventKind.MouseButton:
                if (change.Pressed || MouseButtons.IsHeld(change.Code))
                    MouseActs.Add(new MouseAct(OwnMousePosition, change.Code, change.Pressed, Vector2.Zero));
                MouseButtons.Set(change.Code, change.Pressed);
                if (TouchesFromMouse && change.Code == 0)
                    Fingers.Take(InputEvent.Touch(MouseFinger, change.Pressed ? TouchPhase.Began : TouchPhase.Ended, MousePosition));
                break;
            case InputEventKind.MouseWheel:
                ApplyWheel(change.Delta);
                break;
            case InputEventKind.Touch:
                ApplyTouch(change);
                break;
            case InputEventKind.Pen:
                Penned.Add(change.PenData);
                if (change.PenData.Contact != PenContact.None)
                    LastPenContact = change.PenData;
                break;
            case InputEventKind.Acceleration:
                Acceleration = change.Value;
                Accelerations.Add(new AccelerationEvent(change.Value, _elapsed));
                break;
            case InputEventKind.GamepadStick:
                Stick = change.Position;
                break;
            case InputEventKind.GamepadButton:
                PadButtons.Set(change.Code, change.Pressed);
                break;
            case InputEventKind.LetGo:
                ReleaseAll();
                break;
        }
    }
}
