/*
 * Names the phases and kinds of touches, and what a pen reports.
 */
namespace Engine;

public enum TouchPhase
{
    Began = 0,
    Moved = 1,
    Stationary = 2,
    Ended = 3,
    Canceled = 4,
}

public enum TouchType
{
    Direct = 0,
    Indirect = 1,
    Stylus = 2,
}

/// <summary>
/// Bits that combine: Contact with Barrel is 3.
/// </summary>
[Flags]
public enum PenStatus
{
    None = 0,
    Contact = 1,
    Barrel = 2,
    Inverted = 4,
    Eraser = 8,
}

public enum PenContact
{
    None = 0,
    Down = 1,
    Up = 2,
}
