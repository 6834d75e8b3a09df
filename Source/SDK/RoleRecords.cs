/*
 * Writes records field by field into a store, and reads a server back from one. Neither names nor
 * types of fields are written here, so the order of the calls is the format, and a reader must
 * follow it exactly. Lists and maps go through WriteCounted, which puts the number of items before
 * them. WriteZone uses WriteServer for its servers, so a change to a server's fields changes zones
 * too, and ReadServer must change with it.
 */
using Tamber;

namespace Tulk.SDK;

/// <summary>Results, zones, servers and roles as they cross to the script. A missing list or map is an empty one.</summary>
internal static class RoleRecords
{
    internal static void WriteResult(this MemoryStore store, Result? result)
    {
        // The flag tells the reader whether any fields follow; a null result is this one false and
        // nothing more.
        store.Write(result is not null);
        if (result is null)
            return;
        store.Write(result.Error);
        store.Write(result.Message);
        store.Write(result.ExtraCode);
        store.Write(result.ExtraMessage);
        store.Write(result.AddtionalInfo);
        store.Write(result.IsSuccess);
    }

    internal static void WriteZone(this MemoryStore store, ZoneInfo zone)
    {
        store.Write(zone.ZoneName);
        store.Write(zone.ZoneID);
        store.Write(zone.ChannelID);
        store.Write(zone.ExtraInfo);
        store.WriteCounted(zone.ExtraKV, WritePair);
        store.WriteCounted(zone.Servers, WriteServer);
    }

    internal static void WriteServer(this MemoryStore store, ServerInfo server)
    {
        store.Write(server.ServerId);
        store.Write(server.ServerName);
        store.Write(server.ServerType);
        store.Write(server.ServerEntry);
        store.Write(server.RealServerId);
        store.Write(server.IsMerged);
        store.Write(server.ServerStatus);
        store.Write(server.OnlineLoad);
        store.Write(server.ExtraInfo);
        // The tags stand between the extra info and the opening time, and ReadServer takes them at
        // the same place.
        store.WriteCounted(server.Tags, WriteTag);
        store.Write(server.OpenTimestamp);
        store.WriteCounted(server.ExtraKV, WritePair);
        store.Write(server.PingAddr);
        store.Write(server.Time);
    }

    /// <exception cref="ArgumentException">An extra key stands twice.</exception>
    internal static ServerInfo ReadServer(this MemoryStore store)
    {
        // Initializers run in the order in which they are written, so these lines must keep the
        // order of WriteServer. The object is closed before the tags because their count comes
        // next in the store.
        var server = new ServerInfo
        {
            ServerId = store.Read<int>(),
            ServerName = store.ReadString(),
            ServerType = store.Read<ServerType>(),
            ServerEntry = store.ReadString(),
            RealServerId = store.Read<int>(),
            IsMerged = store.Read<bool>(),
            ServerStatus = store.Read<ServerStatus>(),
            OnlineLoad = store.Read<ServerOnlineLoad>(),
            ExtraInfo = store.ReadString(),
            Tags = [],
            ExtraKV = [],
        };
        // The count was written with a dynamic size and must be read as such. At 0 the list stays
        // empty and the next read is the opening time.
        for (int left = store.ReadDynamicInt(); left > 0; left--)
            server.Tags.Add(new ServerTag { TagName = store.ReadString(), TagValue = store.Read<int>() });
        server.OpenTimestamp = store.Read<int>();
        // Arguments are evaluated from left to right, so the key is read before its value, as
        // WritePair wrote them.
        for (int left = store.ReadDynamicInt(); left > 0; left--)
            server.ExtraKV.Add(store.ReadString(), store.ReadString());
        server.PingAddr = store.ReadString();
        server.Time = store.Read<int>();
        return server;
    }

    internal static void WriteRole(this MemoryStore store, RoleInfo role)
    {
        store.Write(role.RoleId);
        store.Write(role.RoleName);
        store.Write(role.RoleLevel);
        store.Write(role.RealServerId);
        store.Write(role.ServerName);
        store.Write(role.LoginTime);
        store.Write(role.AvatarUrl);
        store.Write(role.Job);
        store.Write(role.ExtraInfo);
    }

    internal static void WriteCounted<T>(this MemoryStore store, IReadOnlyCollection<T>? items, Action<MemoryStore, T> write)
    {
        // Two tags give 2, name, value, name, value; a null or empty collection gives just 0. A
        // reader therefore cannot tell null from empty.
        store.Write(items?.Count ?? 0, dyanmic_size: true);
        foreach (T item in items ?? [])
            write(store, item);
    }

    private static void WriteTag(MemoryStore store, ServerTag tag)
    {
        store.Write(tag.TagName);
        store.Write(tag.TagValue);
    }

    private static void WritePair(MemoryStore store, KeyValuePair<string, string?> pair)
    {
        store.Write(pair.Key);
        store.Write(pair.Value);
    }
}
