/*
 * Passes the payment answers of the device side on to the facade's callbacks, with one slot and
 * one method for each kind. A slot must be filled before its reply comes, because the method looks
 * at it only then; with an empty slot the reply is still read, but nobody hears of it. A reply
 * that cannot be read reaches the slot all the same, as a record with code 1000.
 */
using Engine.Json;

namespace Ferrow;

// Products, purchases, rewards and limits.
public sealed partial class HoxKvbCallbackHandler
{
    public Action<PayRequestProductResult>? requestProductCallBack;
    public Action<PayEntitlementResult>? currentEntitlementCallBack;
    public Action<PayRewardsResult>? rewardsCallBack;
    public Action<PayBuyProductResult>? buyProductCallBack;
    public Action<QueryProductResult>? queryProductCallback;
    public Action<PayBuyProductResult>? extraPayCallback;
    public Action<PayLimitResult>? setPayLimitCallback;
    public Action<PayLimitResult>? fetchPayLimitCallback;
    public Action<PayBuyProductResult>? receiveRewardsCallback;

    public void OnRequestProductCallBack(JsonValue? data) =>
        AnswerAndShow(requestProductCallBack, data, "OnRequestProductCallBack --- ");

    public void OnGetCurrentEntitlementCallBack(JsonValue? data) =>
        AnswerAndShow(currentEntitlementCallBack, data, "OnGetCurrentEntitlementCallBack --- ");

    public void OnRegisterRewardsCallBack(JsonValue? data) =>
        AnswerAndShow(rewardsCallBack, data, "OnRegisterRewardsCallBack --- ");

    /// <summary>
    /// Only the label goes to the log here, not the reply, unlike in the three methods above.
    /// </summary>
    public void OnBuyProductCallBack(JsonValue? data) => Answer(buyProductCallBack, data, "OnBuyProductCallBack --- ");

    public void OnQueryProductCallback(JsonValue? data) => Answer(queryProductCallback, data);

    public void OnExtraPayCallback(JsonValue? data) => Answer(extraPayCallback, data);

    public void OnSetPayLimitCallback(JsonValue? data) => Answer(setPayLimitCallback, data);

    public void OnFetchPayLimitCallback(JsonValue? data) => Answer(fetchPayLimitCallback, data);

    public void OnReceiveRewardsCallback(JsonValue? data) => Answer(receiveRewardsCallback, data);
}
