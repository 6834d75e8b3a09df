namespace Engine.Rendering;

/// <summary>The order in which materials are drawn, as a number from 0 to 5000.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;
    public const int AlphaTest = 2450;

    /// <summary>The last queue that counts as opaque.</summary>
    public const int GeometryLast = 2500;
    public const int Transparent = 3000;
    public const int Overlay = 4000;
    public const int Last = 5000;
}

/// <summary>Both ends belong to the range.</summary>
public record struct RenderQueueRange(int Lower, int Upper)
{
    public static RenderQueueRange All => new(0, RenderQueue.Last);

    public static RenderQueueRange Opaque => new(0, RenderQueue.GeometryLast);

    public static RenderQueueRange Transparent => new(RenderQueue.GeometryLast + 1, RenderQueue.Last);

    public readonly bool Contains(int queue) => queue >= Lower && queue <= Upper;
}
