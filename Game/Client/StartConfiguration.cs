/*
 * Decodes the arguments of ApplicationStart into a record that can be kept after the message has
 * been replaced.
 */
namespace Game.Client;

/// <summary>What the system tells the script at its start, in the order in which it comes.</summary>
internal sealed record StartConfiguration(
    int GameId,
    string GameFolder,
    string GameConfig,
    int Platform,
    bool HasPlatformServices,
    bool MobileInput,
    int AssetCacheBytes,
    int ProjectileCacheSize,
    bool Network,
    bool IsServer,
    string NetworkAddress,
    ushort TcpPort,
    bool NetworkDebug,
    bool LogSnapshots,
    int LogicTicksPerSecond)
{
    /// <summary>
    /// Arguments are evaluated from left to right, so these reads must keep the order and width of
    /// the message: one that is moved or left out shifts all that follow.
    /// </summary>
    internal static StartConfiguration Read(ref MessageReader message) => new(
        message.Read<int>(),
        message.ReadText(),
        message.ReadText(),
        message.Read<int>(),
        message.Read<bool>(),
        message.Read<bool>(),
        message.Read<int>(),
        message.Read<int>(),
        message.Read<bool>(),
        message.Read<bool>(),
        message.ReadText(),
        message.Read<ushort>(),
        message.Read<bool>(),
        message.Read<bool>(),
        message.Read<int>());
}
