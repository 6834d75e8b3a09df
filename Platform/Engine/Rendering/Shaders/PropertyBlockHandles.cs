namespace Engine.Rendering;

/// <summary>
/// Property blocks by 8-byte handles: a place and, above it, how often that place was used, so that a handle that was given
/// back finds nothing. Main thread.
/// </summary>
internal static class PropertyBlockHandles
{
    private static readonly List<(MaterialPropertyBlock? Block, int Use)> Places = [(null, 0)]; // 0 is no handle
    private static readonly Stack<int> Free = new();

    internal static long Add(MaterialPropertyBlock block)
    {
        if (!Free.TryPop(out int place))
        {
            place = Places.Count;
            Places.Add(default);
        }
        int use = Places[place].Use + 1;
        Places[place] = (block, use);
        return (long)use << 32 | (uint)place;
    }

    internal static MaterialPropertyBlock? Find(long handle)
    {
        int place = (int)handle;
        return (uint)place < (uint)Places.Count && Places[place].Use == (int)(handle >> 32) ? Places[place].Block : null;
    }

    internal static void Remove(long handle)
    {
        if (Find(handle) is null)
            return;
        int place = (int)handle;
        Places[place] = (null, Places[place].Use);
        Free.Push(place);
    }
}
