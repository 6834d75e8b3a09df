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

    /// <summary>What new controls get.</summary>
    public static Navigation Default => new() { Mode = NavigationMode.Automatic };
}
