/*
 * Each overload runs its packet through SecretFilter and hands the result to LogUtils.D, which
 * writes it behind the given prefix.
 */
using Engine.Json;

namespace Ferrow;

/// <summary>Writes packets and replies to the debug log, without their secrets.</summary>
internal static class PacketLog
{
    internal static void D(string definePrefix, string packet)
    {
        if (LogUtils.WritesDebug)
            LogUtils.D(definePrefix, SecretFilter.Clean(packet));
    }

    internal static void D(string definePrefix, DataLinkValue packet)
    {
        // Asked first, because turning the tree into JSON and cleaning it would be wasted on a
        // dropped line.
        if (LogUtils.WritesDebug)
            LogUtils.D(definePrefix, SecretFilter.Clean(packet.ToJSONString(false)));
    }

    internal static void D(string definePrefix, JsonValue? data)
    {
        if (LogUtils.WritesDebug)
            LogUtils.D(definePrefix, SecretFilter.Clean(data));
    }
}
