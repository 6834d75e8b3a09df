/*
 * Fetches bulletins through the SDK and converts its records into the types the game receives. The
 * work is queued on the main thread, where the caller's extra JSON is parsed first; if that fails,
 * the callback gets an error and the SDK is not called. Otherwise the reply runs through the
 * Convert overloads, from page to item to image, before the callback sees it.
 */
using System.Text.Json;
using Engine.Json;
using Ferrow;

namespace Tamber;

public delegate void FetchBulletinsDelegate(Result result, BulletinInfo? bulletin);

public interface IBulletinService : IService
{
    /// <summary>Any thread: the request leaves from the main thread in a later frame.</summary>
    void FetchBulletins(BulletinConfig config, FetchBulletinsDelegate? callback);
}

public sealed class BulletinService : IBulletinService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    /// <summary>
    /// The config is read when the queued work runs, not when this method is called, so a change
    /// made in between alters the request. A null callback does not stop the request; only the
    /// answer is dropped.
    /// </summary>
    public void FetchBulletins(BulletinConfig config, FetchBulletinsDelegate? callback) => Loom.QueueOnMainThread(() =>
    {
        JsonValue? extraInfo;
        try
        {
            // Only null skips the parser; an empty text is handed to it like any other.
            extraInfo = config.ExtraInfo is null ? null : JsonValue.Parse(config.ExtraInfo);
        }
        catch (JsonException)
        {
            // Parsing happens after the caller has already returned, so the error cannot be thrown
            // to it and goes through the callback instead, with a null bulletin.
            var failure = new Result(ErrorCode.BulletinInvalidJsonString, "extraInfo invalid json string", "");
            InnerTools.TryInvoke(() => callback?.Invoke(failure, null));
            return;
        }
        tamber.SdkGetBulletins(
            openId: config.OpenId, language: config.Language, region: config.Region, config.Scene,
            ret => callback?.Invoke(InnerTools.ConvertToResult(ret), Convert(ret.bulletin)),
            serverId: config.ServerId, zoneId: config.ZoneId, roleId: config.RoleId, extraInfo);
    });

    /// <summary>
    /// A reply without an item list becomes null, so callbacks must check before reading the page.
    /// An empty list still gives a BulletinInfo with its page numbers.
    /// </summary>
    private static BulletinInfo? Convert(HoxBulletin? bulletin) => bulletin?.bulletinItems is null ? null : new BulletinInfo
    {
        BulletinItems = Replies.ConvertAll(bulletin.bulletinItems, Convert),
        TotalPage = bulletin.totalPage,
        CurrentPage = bulletin.currentPage,
        PageSize = bulletin.pageSize,
        Filters = bulletin.filters?.ToJson(),
    };

    /// <summary>
    /// Copied field by field: a field added to BulletinItem keeps its default value until it is
    /// assigned here too.
    /// </summary>
    private static BulletinItem Convert(HoxBulletinItem item) => new()
    {
        BID = item.bID,
        Language = item.language,
        Scene = item.scene,
        Title = item.title,
        Content = item.content,
        TargetURL = item.targetURL,
        Priority = item.priority,
        ImageURL = item.imageURL,
        Encoding = item.encoding,
        ButtonText = item.buttonText,
        StartTime = item.startTime,
        ExpireTime = item.expireTime,
        Times = item.times,
        Tab = item.tab,
        ImageInfoJson = item.imageInfoJson,
        ImageList = Replies.ConvertAll(item.imageList, Convert),
        TabLabel = item.tabLabel,
        BadgeSwitch = item.badgeSwitch,
        Extra = item.extra,
    };

    private static ImageItem Convert(HoxImageItem image) =>
        new() { imageLink = image.imageLink, imageJumpLink = image.imageJumpLink, imageInfoJson = image.imageInfoJson };
}
