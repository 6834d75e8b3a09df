namespace Engine;

/// <summary>For numbers that come from the script: the error says what was asked for and how many there are.</summary>
public static class RangeChecks
{
    /// <param name="things">What is counted, in the plural.</param>
    public static int Index(int index, int count, string things) => (uint)index < (uint)count ? index : throw NotAmong(index, count, things);

    public static T Item<T>(IReadOnlyList<T> items, int index, string things) => items[Index(index, items.Count, things)];

    public static Span<T> Run<T>(Span<T> values, long start, long count) => start >= 0 && count >= 0 && count <= values.Length - start
        ? values.Slice((int)start, (int)count)
        : throw new ArgumentOutOfRangeException(null, $"There is no run of {count} from number {start} on among {values.Length} values.");

    private static ArgumentOutOfRangeException NotAmong(int index, int count, string things) =>
        new(null, $"There is no number {index} among {count} {things}.");
}
