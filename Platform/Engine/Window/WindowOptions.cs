namespace Engine;

/// <summary>What a window starts with. Sizes are in the desktop's points.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "Game";

    public int Width { get; init; } = 1280;

    public int Height { get; init; } = 720;

    public bool FullScreen { get; init; }

    /// <summary>Draws into memory, without any display server. The picture is the same.</summary>
    public bool Offscreen { get; init; }
}
