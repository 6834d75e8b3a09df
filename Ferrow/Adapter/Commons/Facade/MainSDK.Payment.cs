using Engine.Json;
using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Products, purchases, rewards and limits.
public sealed partial class MainSDK
{
    public void SdkRequestProduct(string? sdkOpenId, string? serverId, string? roleId, Action<PayRequestProductResult>? cb) =>
        RequestProduct(new() { ["sdkOpenId"] = sdkOpenId, ["gameServerId"] = serverId, ["roleId"] = roleId }, cb);

    public void SdkRequestProduct(
        string? sdkOpenId, string? serverId, string? roleId, bool doCurrencyAdapt, Action<PayRequestProductResult>? cb) =>
        RequestProduct(
            new() { ["sdkOpenId"] = sdkOpenId, ["gameServerId"] = serverId, ["roleId"] = roleId, ["doCurrencyAdapt"] = doCurrencyAdapt },
            cb);

    public void SdkRequestProduct(string? productType, bool doCurrencyAdapt, Action<PayRequestProductResult>? cb) =>
        RequestProduct(new() { ["productType"] = productType, ["doCurrencyAdapt"] = doCurrencyAdapt }, cb);

    public void SdkGetCurrentEntitlement(string? productId, int queryReason, Action<PayEntitlementResult>? cb) =>
        Ask(Target.SDKGetCurrentEntitlement, InData(new() { ["productId"] = productId, ["queryReason"] = queryReason }),
            new() { currentEntitlementCallBack = cb }, h => h.OnGetCurrentEntitlementCallBack);

    /// <summary>The callback gets the answer, and every reward that comes later.</summary>
    public void RegisterRewardsOutside(Action<PayRewardsResult>? cb)
    {
        var handler = new HoxKvbCallbackHandler { rewardsCallBack = cb };
        Listen(Event.SdkReceiveRewardsResult, handler, h => h.OnRegisterRewardsCallBack);
        Ask(Target.SDKPayRegisterRewards, null, handler, h => h.OnRegisterRewardsCallBack);
    }

    public void SdkPay(
        string? sdkOpenId, string? productId, string? serverId, string? currency, string? roleId, string? roleName, string? roleLevel,
        int roleVipLevel, string? extraInfo, string? activity, int goodsType, Action<PayBuyProductResult>? cb)
    {
        var order = new JsonValue
        {
            ["sdkOpenId"] = sdkOpenId,
            ["productId"] = productId,
            ["serverId"] = serverId,
            ["currency"] = currency,
            ["roleId"] = roleId,
            ["roleName"] = roleName,
            ["roleLevel"] = roleLevel,
            ["roleVipLevel"] = roleVipLevel,
            ["extraInfo"] = extraInfo,
            ["activity"] = activity,
            ["goodsType"] = goodsType,
        };
        SendFor(Event.SDKBuyProductResult, Target.SDKPay, InData(order), new() { buyProductCallBack = cb }, h => h.OnBuyProductCallBack);
    }

    public void SdkRegisterExtraPayCallback(Action<PayBuyProductResult>? cb) =>
        Listen(Event.SdkExtraPayResult, new() { extraPayCallback = cb }, h => h.OnExtraPayCallback);

    public void SdkQueryProducts(List<string> productIds, Action<QueryProductResult>? cb) =>
        Ask(Target.SdkQueryProducts, new() { ["productIds"] = ToArray(productIds) },
            new() { queryProductCallback = cb }, h => h.OnQueryProductCallback);

    public void SdkSetPayLimitV2(string? country, JsonValue? content, Action<PayLimitResult>? cb) =>
        Ask(Target.SdkSetPayLimitV2, new() { ["country"] = country, ["content"] = content },
            new() { setPayLimitCallback = cb }, h => h.OnSetPayLimitCallback);

    public void SdkFetchPayLimitV2(string? country, Action<PayLimitResult>? cb) =>
        Ask(Target.SdkFetchPayLimitV2, new() { ["country"] = country },
            new() { fetchPayLimitCallback = cb }, h => h.OnFetchPayLimitCallback);

    public void SdkCheckLeftOrder() => Send(Target.SdkCheckLeftOrder);

    public void SdkCompensate() => KovaBridge.CallSync(Target.SDKCompensate, null);

    public void SdkCompensate(string? sdkOpenId, string? roleId, string? gameServerId) =>
        KovaBridge.CallSync(Target.SDKCompensate,
            new() { ["sdkOpenId"] = sdkOpenId, ["roleId"] = roleId, ["gameServerId"] = gameServerId });

    private static void RequestProduct(JsonValue query, Action<PayRequestProductResult>? cb) =>
        Ask(Target.SDKRequestProduct, InData(query), new() { requestProductCallBack = cb }, h => h.OnRequestProductCallBack);
}
