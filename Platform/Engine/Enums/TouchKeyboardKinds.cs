/*
 * Names the states and layouts of an on-screen keyboard.
 */
namespace Engine;

public enum TouchKeyboardStatus
{
    /// <summary>
    /// Being 0, this is also what an unset status reads as.
    /// </summary>
    Visible = 0,
    Done = 1,
    Canceled = 2,
    LostFocus = 3,
}

public enum TouchKeyboardType
{
    Default = 0,
    AsciiCapable = 1,
    NumbersAndPunctuation = 2,
    Url = 3,
    NumberPad = 4,
    PhonePad = 5,
    NamePhonePad = 6,
    EmailAddress = 7,
    NetworkAccount = 8,
    Social = 9,
    Search = 10,
    DecimalPad = 11,
    OneTimeCode = 12,
}
