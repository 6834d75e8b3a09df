namespace Engine;

/// <summary>
/// A clip as it is played. A place in it is a progress: the rounds played, and in the fraction the part of the current one.
/// </summary>
internal sealed class ClipContent
{
    /// <summary>Keeps an update by an absurd time from filling the memory with events.</summary>
    private const int MostRoundsAtOnce = 1000;

    internal ClipContent(int clipId, Track[] tracks, AnimationEvent[] events, bool loops)
    {
        if (Array.Find(events, static e => !(e.Time >= 0 && float.IsFinite(e.Time))) is { } wrong)
            throw new InvalidDataException($"The event '{wrong.FunctionName}' cannot be at the time {wrong.Time}.");
        ClipId = clipId;
        Tracks = tracks;
        Events = [.. events.OrderBy(static e => e.Time)];
        Loops = loops;
        Length = tracks.Select(static t => t.End).Concat(events.Select(static e => e.Time)).Append(0).Max();
    }

    /// <summary>What a state without a clip plays.</summary>
    internal static ClipContent Nothing { get; } = new(0, [], [], loops: false);

    internal int ClipId { get; }

    internal Track[] Tracks { get; }

    internal AnimationEvent[] Events { get; }

    internal bool Loops { get; }

    internal float Length { get; }

    /// <summary>The seconds of a round. A clip that only holds a pose takes one, so that exit times mean something.</summary>
    internal float RoundSeconds => Length > 0 ? Length : 1;

    /// <summary>
    /// A later place. One that misses a whole round by a rounding error is put on it, so that a state which is left at its
    /// end has had its last event and has not begun the next round.
    /// </summary>
    internal static double Step(double progress, double rounds)
    {
        double next = progress + rounds, whole = Math.Round(next);
        return whole > progress && Math.Abs(next - whole) < 1e-9 ? whole : next;
    }

    internal float TimeAt(double progress) => (float)((Loops ? progress - Math.Floor(progress) : Math.Min(progress, 1)) * Length);

    /// <summary>
    /// Adds the events between two places, in order. Steps that follow one another give each event of each round once: one
    /// at the clip's start comes when a round is left behind it, any other when it is reached.
    /// </summary>
    /// <param name="isFirstStep">Playing begins at <paramref name="from"/>, so an event just there has not come yet.</param>
    internal void CollectEvents(double from, double to, bool isFirstStep, Queue<AnimationEvent> due)
    {
        if (Events.Length == 0 || to <= from)
            return;
        double firstRound = Loops ? Math.Floor(from) : 0;
        int rounds = Loops ? (int)Math.Min(Math.Floor(to) - firstRound + 1, MostRoundsAtOnce) : 1;
        for (int round = 0; round < rounds; round++)
        {
            foreach (AnimationEvent candidate in Events)
            {
                double at = firstRound + round + candidate.Time / RoundSeconds;
                bool isDue = candidate.Time == 0 ? from <= at && at < to : (from < at || isFirstStep && from == at) && at <= to;
                if (isDue)
                    due.Enqueue(candidate);
            }
        }
    }
}
