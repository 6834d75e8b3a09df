/*
 * Holds the small values that describe a room, its members, streams forwarded to other rooms, and
 * places for ranged hearing. They are plain data without checks, except RemoteStreamKey, which
 * compares by value and can therefore serve as a dictionary key.
 */
namespace kelprtc;

// The order and the types of the fields are the library's C layout.

public struct GameRoomConfig
{
    public GameRoomType game_room_type;
    public GameSceneType game_scene_type;
}

public struct UserInfo
{
    public string? UserID;
    public string? ExtraInfo;
}

public struct RtcUser
{
    public string? UserID;
    public string? MetaData;
}

/// <summary>Names one stream of another member.</summary>
public struct RemoteStreamKey : IEquatable<RemoteStreamKey>
{
    public string? RoomID;
    public string? UserID;
    public StreamIndex streamIndex;

    public static bool operator ==(RemoteStreamKey left, RemoteStreamKey right) => left.Equals(right);

    public static bool operator !=(RemoteStreamKey left, RemoteStreamKey right) => !left.Equals(right);

    /// <summary>
    /// Strings compare by ordinal value, so case matters, and two null IDs count as equal: two
    /// default keys are the same key.
    /// </summary>
    public readonly bool Equals(RemoteStreamKey other) =>
        UserID == other.UserID && RoomID == other.RoomID && streamIndex == other.streamIndex;

    /// <summary>
    /// False for null and for objects of another type. Passing a key here boxes it; the typed
    /// overload does not.
    /// </summary>
    public override readonly bool Equals(object? other) => other is RemoteStreamKey key && Equals(key);

    /// <summary>
    /// Must use the same three fields as Equals, or equal keys could land in different buckets.
    /// HashCode.Combine is seeded per process, so never store the number.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(UserID, RoomID, streamIndex);
}

public struct ForwardStreamStateInfo
{
    public string? room_id;
    public ForwardStreamState state;
    public ForwardStreamError error;
}

public struct ForwardStreamEventInfo
{
    public string? room_id;
    public ForwardStreamEvent stream_event;
}

public struct ReceiveRange
{
    public int min;
    public int max;
}

public struct Position
{
    public float x;
    public float y;
    public float z;
}
