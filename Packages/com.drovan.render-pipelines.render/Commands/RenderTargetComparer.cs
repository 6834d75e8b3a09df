using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Remembers what is bound and what was drawn to in this frame, for all command buffers together. A bind of what is
/// bound already is dropped, and a target that was used before is loaded.
/// </summary>
public static class RenderTargetComparer
{
    private static readonly List<RenderTargetIdentifier> colors = [];
    private static readonly HashSet<RenderTargetIdentifier> settedRT = [];

    /// <summary>Empty when the last bind had no depth target of its own.</summary>
    private static RenderTargetIdentifier depth;

    /// <summary>A new frame: nothing is bound and nothing was used.</summary>
    public static void Init()
    {
        settedRT.Clear();
        Reset();
    }

    /// <summary>Something else was bound behind the filter's back; what was used stays known.</summary>
    public static void Reset()
    {
        colors.Clear();
        depth = default;
    }

    /// <summary>Whether the target was drawn to earlier in the frame.</summary>
    public static bool Contains(in RenderTargetIdentifier identifier) => settedRT.Contains(identifier);

    public static void RecordUse(in RenderTargetIdentifier color)
    {
        depth = default;
        colors.Clear();
        colors.Add(color);
        settedRT.Add(color);
    }

    public static void RecordUse(in RenderTargetIdentifier color, in RenderTargetIdentifier depth)
    {
        RecordUse(color);
        RecordDepth(depth);
    }

    public static void RecordUse(RenderTargetIdentifier[] colors, in RenderTargetIdentifier depth)
    {
        RenderTargetComparer.colors.Clear();
        foreach (ref readonly RenderTargetIdentifier color in colors.AsSpan())
        {
            RenderTargetComparer.colors.Add(color);
            settedRT.Add(color);
        }
        RecordDepth(depth);
    }

    /// <summary>The target has got its content without a bind, as from a kernel or a copy: the next bind must not discard it.</summary>
    internal static void RecordWrite(in RenderTargetIdentifier target) => settedRT.Add(target);

    public static bool Compare(in RenderTargetIdentifier color) => Compare(color, default);

    public static bool Compare(in RenderTargetIdentifier color, in RenderTargetIdentifier depth) =>
        colors.Count == 1 && colors[0] == color && RenderTargetComparer.depth == depth;

    public static bool Compare(RenderTargetIdentifier[] colors, in RenderTargetIdentifier depth)
    {
        if (RenderTargetComparer.colors.Count != colors.Length || RenderTargetComparer.depth != depth)
            return false;
        for (int i = 0; i < colors.Length; i++)
        {
            if (RenderTargetComparer.colors[i] != colors[i])
                return false;
        }
        return true;
    }

    private static void RecordDepth(in RenderTargetIdentifier target)
    {
        depth = target;
        settedRT.Add(target);
    }
}
