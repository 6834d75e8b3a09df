namespace Tamber;

public enum WebOrientation
{
    Autorotate,
    Landscape,
    Portrait,
}

/// <summary>What a web view shows, and where. The switches are 0 or 1.</summary>
public sealed class WebviewParameter(string? title, string? url)
{
    public string? Title = title;
    public string? URL = url;
    public string? Source = "";
    public WebOrientation Orientation;

    /// <summary>Switches the size and the place below on.</summary>
    public int CustomsizeScreen;
    public int Width = -1;
    public int Height = -1;
    public int LocationX;
    public int LocationY;
    public int HorizontalScrollbarHidden;
    public int VerticalScrollbarHidden;
}
