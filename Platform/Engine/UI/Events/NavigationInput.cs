using System.Numerics;

namespace Engine.UI;

/// <summary>Moves the selection by keys or a stick, and submits or cancels.</summary>
internal sealed class NavigationInput(EventSystem eventSystem)
{
    private const float RepeatDelay = 0.5f;
    private const float RepeatSeconds = 0.1f;

    private MoveDirection _lastDirection = MoveDirection.None;
    private double _nextMoveAt;

    /// <param name="areKeysUsed">The selected object has taken this frame's keys.</param>
    internal void Process(bool areKeysUsed)
    {
        if (areKeysUsed || !IsSeen(eventSystem.SelectedObject))
        {
            // A direction that stays down counts as dealt with, also when it has selected the first control.
            (_lastDirection, _nextMoveAt) = (DirectionOf(ReadMove()), Time.UnscaledNow + RepeatDelay);
            if (!areKeysUsed && _lastDirection != MoveDirection.None && IsSeen(eventSystem.FirstSelected))
                eventSystem.Select(eventSystem.FirstSelected);
            return;
        }
        Move();
        GameObject? selected = eventSystem.SelectedObject;
        if (Input.GetButtonDown("Submit"))
            UIEvents.Execute(selected, UIEventKind.Submit, new BaseEventData(eventSystem));
        if (Input.GetButtonDown("Cancel"))
            UIEvents.Execute(selected, UIEventKind.Cancel, new BaseEventData(eventSystem));
    }

    /// <summary>What is selected when it is hidden stays so, but takes no keys.</summary>
    private static bool IsSeen(GameObject? target) => target != null && target.ActiveInHierarchy;

    private static Vector2 ReadMove() => ReadTap() != Vector2.Zero ? ReadTap() : new(Input.GetAxisRaw("Horizontal"), Input.GetAxisRaw("Vertical"));

    /// <summary>The axes miss a key that goes down and up within one frame.</summary>
    private static Vector2 ReadTap()
    {
        static int Tap(Key arrow, Key letter) => Input.GetKeyDown(arrow) || Input.GetKeyDown(letter) ? 1 : 0;
        return new Vector2(Tap(Key.Right, Key.D) - Tap(Key.Left, Key.A), Tap(Key.Up, Key.W) - Tap(Key.Down, Key.S));
    }

    /// <summary>A held direction moves at once, then repeats after a pause.</summary>
    private void Move()
    {
        Vector2 move = ReadMove();
        MoveDirection direction = DirectionOf(move);
        if (direction == MoveDirection.None)
        {
            _lastDirection = direction;
            return;
        }
        double now = Time.UnscaledNow;
        bool isNew = direction != _lastDirection || ReadTap() != Vector2.Zero;
        if (!isNew && now < _nextMoveAt)
            return;
        _lastDirection = direction;
        _nextMoveAt = isNew ? now + RepeatDelay : Math.Max(now, _nextMoveAt + RepeatSeconds); // not later for every frame's length
        UIEvents.Execute(
            eventSystem.SelectedObject,
            UIEventKind.Move,
            new AxisEventData(eventSystem) { MoveVector = move, MoveDirection = direction });
    }

    private static MoveDirection DirectionOf(Vector2 move)
    {
        const float deadZone = 0.6f;
        if (move.Length() < deadZone)
            return MoveDirection.None;
        if (MathF.Abs(move.X) > MathF.Abs(move.Y))
            return move.X > 0 ? MoveDirection.Right : MoveDirection.Left;
        return move.Y > 0 ? MoveDirection.Up : MoveDirection.Down;
    }
}
