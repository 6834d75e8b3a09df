namespace Game;

internal static class GroupIds
{
    /// <summary>Takes the wanted id or the next free one, 0 after 255. When none is free, the wanted one is used again.</summary>
    /// <param name="warn">Is told each id that was tried in vain.</param>
    internal static byte Claim(HashSet<byte> taken, byte wanted, Action<byte> warn)
    {
        byte id = wanted;
        while (!taken.Add(id))
        {
            warn(id);
            id = unchecked((byte)(id + 1));
            if (id == wanted)
                break;
        }
        return id;
    }
}
