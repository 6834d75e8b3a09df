using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Pictures a second as a fraction; 0/0 where it is not known.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct RefreshRate(uint Numerator, uint Denominator)
{
    public double Value => Denominator == 0 ? 0 : (double)Numerator / Denominator;
}

[StructLayout(LayoutKind.Sequential)]
public readonly record struct Resolution(int Width, int Height, RefreshRate RefreshRate);

/// <summary>A connected display; sizes are in pixels.</summary>
public readonly record struct DisplayInfo
{
    /// <summary>How the window system names the display; 0 in a record that came from elsewhere.</summary>
    public ulong Handle { get; init; }

    public int Width { get; init; }

    public int Height { get; init; }

    public RefreshRate RefreshRate { get; init; }

    /// <summary>What the desktop's bars leave free.</summary>
    public RectInt WorkArea { get; init; }

    public string Name { get; init; }
}
