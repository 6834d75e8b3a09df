/*
 * Runs colour fades on the renderers of graphics, leaving the graphics' own colours alone. Start
 * puts a fade in the shared list, Advance moves each one on by the time of a frame, and Finish
 * ends one early at its target colour.
 */
namespace Engine.UI;

/// <summary>The colour fades that are under way, at most one for each graphic.</summary>
internal static class ColorFades
{
    private static readonly List<Fade> Running = [];

    private sealed record Fade(Graphic Graphic, Color From, Color To, float Seconds, bool IsUnscaled)
    {
        public float Elapsed { get; set; }
    }

    internal static void Start(Graphic graphic, Color from, Color to, float seconds, bool isUnscaled)
    {
        // The old fade goes even when the colour is set at once; otherwise the next Advance would
        // overwrite it.
        Take(graphic);
        if (seconds <= 0 || from == to)
            graphic.CanvasRenderer.Color = to;
        else
            Running.Add(new Fade(graphic, from, to, seconds, isUnscaled));
    }

    /// <summary>A graphic that is hidden in the middle of a fade does not come back half faded.</summary>
    internal static void Finish(Graphic graphic)
    {
        if (Take(graphic) is { } fade)
            graphic.CanvasRenderer.Color = fade.To;
    }

    internal static void Advance()
    {
        // Backwards, so that removing an entry does not make the loop skip another.
        for (int i = Running.Count - 1; i >= 0; i--)
        {
            Fade fade = Running[i];
            if (fade.Graphic == null)
            {
                Running.RemoveAt(i);
                continue;
            }
            fade.Elapsed += fade.IsUnscaled ? Time.UnscaledDeltaTime : Time.DeltaTime;
            // Start admits only durations above 0, so the division holds. At 0.6 of 0.5 seconds
            // the part is capped at 1, which lands exactly on the target.
            float part = Math.Min(1, fade.Elapsed / fade.Seconds);
            fade.Graphic.CanvasRenderer.Color = Color.Lerp(fade.From, fade.To, part);
            if (part >= 1)
                Running.RemoveAt(i);
        }
    }

    private static Fade? Take(Graphic graphic)
    {
        for (int i = 0; i < Running.Count; i++)
        {
            Fade fade = Running[i];
            if (!ReferenceEquals(fade.Graphic, graphic))
                continue;
            Running.RemoveAt(i);
            return fade;
        }
        return null;
    }
}
