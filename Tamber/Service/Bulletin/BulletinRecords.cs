/*
 * Carries the input and output of a bulletin request: a config that the caller fills in, and a
 * page of items with their images, which BulletinService copies from the SDK's records. The
 * classes are plain mutable fields and check nothing themselves.
 */
namespace Tamber;

/// <summary>Which bulletins are wanted. <see cref="ExtraInfo"/> is JSON text.</summary>
public sealed class BulletinConfig(int scene)
{
    /// <summary>
    /// The constructor demands only the scene. The other fields may stay null and reach the SDK
    /// that way, but an ExtraInfo that is set must parse as JSON or the request fails.
    /// </summary>
    public string? Language;
    public string? Region;
    public int Scene = scene;
    public string? ServerId;
    public string? OpenId;
    public string? ZoneId;
    public string? RoleId;
    public string? ExtraInfo;
}

/// <summary>One page of bulletins. <see cref="Filters"/> is JSON text.</summary>
public sealed class BulletinInfo
{
    /// <summary>
    /// When the SDK gives no list, BulletinService returns no BulletinInfo at all, instead of one
    /// with null here.
    /// </summary>
    public List<BulletinItem>? BulletinItems;
    public int TotalPage;
    public int CurrentPage;
    public int PageSize;
    public string? Filters;
}

public sealed class BulletinItem
{
    public string? BID;
    public string? Language;
    public int Scene;
    public string? Title;
    public string? Content;
    public string? TargetURL;
    public int Priority;
    public string? ImageURL;
    public string? Encoding;
    public string? ButtonText;
    public long StartTime;
    public long ExpireTime;
    public int Times;
    public string? Tab;
    public string? ImageInfoJson;
    public List<ImageItem>? ImageList;
    public string? TabLabel;
    public bool BadgeSwitch;
    public string? Extra;
}

public sealed class ImageItem
{
    public string? imageLink;
    public string? imageJumpLink;
    public string? imageInfoJson;
}
