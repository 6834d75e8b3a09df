namespace Engine;

/// <summary>Text that is copied between programs; within this one while it has no window.</summary>
public static class Clipboard
{
    private static string _own = "";

    public static string Text
    {
        get => Desktop is { } desktop ? desktop.Read() : _own;
        set
        {
            if (Desktop is { } desktop)
                desktop.Write(value);
            else
                _own = value;
        }
    }

    internal static (Func<string> Read, Action<string> Write)? Desktop { get; set; }
}
