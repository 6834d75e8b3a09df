/*
 * Nests a page of bulletins in one reply, from BulletinRet through HoxBulletin and its items down
 * to their images, where each object or list on the way may be null.
 */
using Engine.Json;

namespace Ferrow;

public sealed class BulletinRet : CallbackResult
{
    public HoxBulletin? bulletin;
}

public sealed class HoxBulletin
{
    public List<HoxBulletinItem>? bulletinItems;
    public int totalPage;
    public int currentPage;
    public int pageSize;
    /// <summary>
    /// Stays raw JSON, so a reader has to check its shape before use.
    /// </summary>
    public JsonValue? filters;
}

public sealed class HoxBulletinItem
{
    public string? bID;
    public string? language;
    public int scene;
    public string? title;
    public string? content;
    public string? targetURL;
    public int priority;
    public string? imageURL;
    public string? encoding;
    public string? buttonText;
    public long startTime;
    public long expireTime;
    public int frequency;
    public int times;
    public string? tab;
    public string? imageInfoJson;
    public List<HoxImageItem>? imageList;
    public string? tabLabel;
    public bool badgeSwitch;
    public string? extra;
}

public sealed class HoxImageItem
{
    public string? imageLink;
    public string? imageJumpLink;
    public string? imageInfoJson;
}
