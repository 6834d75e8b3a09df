/*
 * Holds the answers on products, purchases, entitlements, rewards and limits. The product request
 * returns the deepest tree: a HoxRequestProductsModel with products, each with its activities, and
 * accumulations, each with its details. The product query returns a flat list of ProductInfo
 * instead, a separate type whose fields differ.
 */
namespace Ferrow;

public sealed class PayRequestProductResult : CallbackResult
{
    public HoxRequestProductsModel? product;
}

public sealed class PayEntitlementResult : CallbackResult
{
    public string? productId;
    /// <summary>
    /// False as well in a record made for an unreadable reply, so check IsSuccess() before taking
    /// it as a refusal.
    /// </summary>
    public bool hasEntitlement;
}

public sealed class PayRewardsResult : CallbackResult
{
    public List<string>? rewards;
}

/// <summary>
/// Serves purchases, extra payments and received rewards alike, so a field added here shows up in
/// all three callbacks.
/// </summary>
public sealed class PayBuyProductResult : CallbackResult
{
    public string? orderId;
    public string? productId;
}

public sealed class QueryProductResult : CallbackResult
{
    public List<ProductInfo>? productInfos;
}

public sealed class PayLimitResult : CallbackResult
{
    /// <summary>
    /// Handed on as text, for setting a limit as well as for fetching one; nothing in this layer
    /// parses it.
    /// </summary>
    public string? result;
}

public sealed class ProductInfo
{
    public string? productId;
    /// <summary>
    /// Text here but a number in HoxProductModel, so the two cannot be copied across without
    /// conversion.
    /// </summary>
    public string? price;
    public string? priceDesc;
    public string? currency;
    public long priceAmount;
    public long discountPrice;
}

public sealed class HoxRequestProductsModel
{
    public List<HoxProductModel>? products;
    public List<HoxProductAccumulation>? accumulations;
}

public sealed class HoxProductModel
{
    public string? appid;
    public string? productId;
    public string? productName;
    public long price;
    public long discountPrice;
    public string? priceDesc;
    public string? currencyType;
    public int status;
    public long createTime;
    public long updateTime;
    public int goodsType;
    public string? extra;
    public string? extraDiscountInfo;
    public List<HoxProductActivity>? activities;
    public string? activityJSONStringForCreateOrder;
}

public sealed class HoxProductActivity
{
    public long activityId;
    public string? activityType;
    public string? giftType;
    public long startTime;
    public long endTime;
    public int version;
    public bool active;
    public int coinNumber;
    public string? itemId;
    public int itemNumber;
    public string? desc;
}

public sealed class HoxProductAccumulation
{
    public long currentSum;
    public int version;
    public string? giftType;
    public long startTime;
    public long endTime;
    public long accId;
    public List<HoxProductAccumulationDetail>? details;
    public string? desc;
}

public sealed class HoxProductAccumulationDetail
{
    public int coinNumber;
    public string? itemId;
    public int itemNumber;
    public int levelNumber;
}
