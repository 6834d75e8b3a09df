namespace Engine.UI;

public enum MoveDirection
{
    Left = 0,
    Up = 1,
    Right = 2,
    Down = 3,
    None = 4,
}

public enum PointerButton
{
    Left = 0,
    Right = 1,
    Middle = 2,
}

/// <summary>The events of the user interface. The numbers are those that the script gets.</summary>
public enum UIEventKind
{
    BeginDrag = 0,
    Drag = 1,
    EndDrag = 2,
    InitializePotentialDrag = 3,
    PointerDown = 4,
    PointerUp = 5,
    PointerClick = 6,
    PointerMove = 7,
    PointerEnter = 8,
    PointerExit = 9,
    Move = 10,
    Drop = 11,
    Scroll = 12,
    Submit = 13,
    Cancel = 14,
    Select = 15,
    Deselect = 16,
    UpdateSelected = 17,
}
