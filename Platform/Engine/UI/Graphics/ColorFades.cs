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
        Stop(graphic);
        if (seconds <= 0 || from == to)
            graphic.CanvasRenderer.Color = to;
        else
            Running.Add(new Fade(graphic, from, to, seconds, isUnscaled));
    }

    internal static void Stop(Graphic graphic) => Running.RemoveAll(f => ReferenceEquals(f.Graphic, graphic));

    internal static void Advance()
    {
        for (int i = Running.Count - 1; i >= 0; i--)
        {
            Fade fade = Running[i];
            if (fade.Graphic == null)
            {
                Running.RemoveAt(i);
                continue;
            }
            fade.Elapsed += fade.IsUnscaled ? Time.UnscaledDeltaTime : Time.DeltaTime;
            float part = Math.Min(1, fade.Elapsed / fade.Seconds);
            fade.Graphic.CanvasRenderer.Color = Color.Lerp(fade.From, fade.To, part);
            if (part >= 1)
                Running.RemoveAt(i);
        }
    }
}
