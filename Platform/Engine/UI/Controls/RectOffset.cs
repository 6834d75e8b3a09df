namespace Engine.UI;

/// <summary>The four margins of a rectangle, in units of its canvas. Whoever holds it sees its changes.</summary>
[Serializable]
public sealed class RectOffset
{
    public int Left;
    public int Right;
    public int Top;
    public int Bottom;

    public int Horizontal => Left + Right;

    public int Vertical => Top + Bottom;
}
