namespace Voice;

/// <summary>What the handles stand for. They are numbers that never come twice, so a dead one names nothing.</summary>
internal static class Handles
{
    private static readonly Dictionary<nint, (object Target, nint Owner)> Living = [];
    private static nint _last;

    /// <summary>Guards the table and all that it leads to. Callbacks run without it.</summary>
    internal static Lock Gate { get; } = new();

    internal static int Count => Living.Count;

    /// <param name="owner">The handle that takes this one with it when it goes.</param>
    internal static nint Add(object target, nint owner = 0)
    {
        Living.Add(++_last, (target, owner));
        return _last;
    }

    internal static T? Find<T>(nint handle) where T : class => Living.GetValueOrDefault(handle).Target as T;

    /// <summary>Ends the handle, if it is of this kind, and those that it owns.</summary>
    internal static void Take<T>(nint handle) where T : class
    {
        if (Find<T>(handle) is null)
            return;
        Living.Remove(handle);
        foreach (nint owned in Living.Where(entry => entry.Value.Owner == handle).Select(entry => entry.Key).ToArray())
            Take<object>(owned);
    }
}
