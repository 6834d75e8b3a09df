namespace Engine.Rendering;

/// <summary>Object: the camera.</summary>
internal readonly record struct SetupCamera : ICommand
{
    public static CommandKind Kind => CommandKind.SetupCamera;
}

/// <summary>Objects: the culling results, the rest of the settings.</summary>
internal readonly record struct DrawRenderers(FilteringSettings Filtering, RenderStateBlock States) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawRenderers;
}

/// <summary>Object: the camera.</summary>
internal readonly record struct DrawSky : ICommand
{
    public static CommandKind Kind => CommandKind.DrawSky;
}

/// <summary>Object: the culling results.</summary>
internal readonly record struct DrawShadows(int LightIndex, ShadowSplitData Split, bool UsesRenderingLayers) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawShadows;
}

/// <summary>Data: the attachments.</summary>
internal readonly record struct BeginRenderPass(int Width, int Height, int Samples, int DepthIndex) : ICommand
{
    public static CommandKind Kind => CommandKind.BeginRenderPass;
}

/// <summary>Data: the numbers of the attachments that are drawn to, then of those that are read.</summary>
internal readonly record struct BeginSubPass(int ColorCount) : ICommand
{
    public static CommandKind Kind => CommandKind.BeginSubPass;
}

internal readonly record struct EndRenderPass : ICommand
{
    public static CommandKind Kind => CommandKind.EndRenderPass;
}

/// <summary>The settings of one draw of visible objects that are no plain values. Pooled: lives while it is queued.</summary>
internal sealed class RendererDraw
{
    private static readonly Stack<RendererDraw> Pool = new();
    private ShaderTagId[] _tagValues = [];
    private RenderStateBlock[] _states = [];
    private int _stateCount;

    internal DrawingSettings Drawing;

    /// <summary>What is drawn are the shadows of objects, not the objects.</summary>
    internal bool DrawsShadows { get; init; }

    /// <summary>The shader tag that chooses among <see cref="States"/>; none when there are no such states.</summary>
    internal ShaderTagId TagName { get; private set; }

    internal ReadOnlySpan<ShaderTagId> TagValues => _tagValues.AsSpan(0, _stateCount);

    internal ReadOnlySpan<RenderStateBlock> States => _states.AsSpan(0, _stateCount);

    internal static RendererDraw Take(in DrawingSettings drawing)
    {
        RendererDraw draw = Pool.TryPop(out RendererDraw? idle) ? idle : new RendererDraw();
        draw.Drawing = drawing;
        return draw;
    }

    internal static RendererDraw Take(in DrawingSettings drawing, ShaderTagId tagName, ReadOnlySpan<ShaderTagId> tagValues, ReadOnlySpan<RenderStateBlock> states)
    {
        if (tagValues.Length != states.Length)
            throw new ArgumentException($"There are {tagValues.Length} tag values but {states.Length} states.");
        RendererDraw draw = Take(drawing);
        draw.TagName = tagName;
        if (states.Length > draw._states.Length)
        {
            draw._tagValues = new ShaderTagId[states.Length];
            draw._states = new RenderStateBlock[states.Length];
        }
        tagValues.CopyTo(draw._tagValues);
        states.CopyTo(draw._states);
        draw._stateCount = states.Length;
        return draw;
    }

    internal static void ReturnAll(CommandStream stream)
    {
        CommandStream.Reader reader = stream.Read();
        while (reader.Next())
        {
            if (reader.Kind != CommandKind.DrawRenderers)
                continue;
            var draw = (RendererDraw)reader.Objects[1]!;
            draw.Drawing = default;
            draw.TagName = default;
            draw._stateCount = 0;
            Pool.Push(draw);
        }
    }

    public override string ToString()
    {
        var names = new List<string>();
        for (int i = 0; i < Drawing.PassNameCount; i++)
            names.Add(Drawing.GetShaderPassName(i).Name);
        return $"passes {string.Join(", ", names)}, sorted by {Drawing.Sorting.Criteria}";
    }
}
