namespace Engine.UI;

/// <summary>Where keys lead from a control.</summary>
public record struct Navigation
{
    public NavigationMode Mode;

    /// <summary>From the last control on to the first one of the other side.</summary>
    public bool WrapAround;
    public Selectable? Up;
    public Selectable? Down;
    public Selectable? Left;
    public Selectable? Right;

    /// <summary>Equal but for wrap-around; a destroyed neighbour is none.</summary>
    public readonly bool LeadsLike(in Navigation other) =>
        Mode == other.Mode && Up.Alive() == other.Up.Alive() && Down.Alive() == other.Down.Alive()
        && Left.Alive() == other.Left.Alive() && Right.Alive() == other.Right.Alive();

    /// <summary>What new controls get.</summary>
    public static Navigation Default => new() { Mode = NavigationMode.Automatic };
}
