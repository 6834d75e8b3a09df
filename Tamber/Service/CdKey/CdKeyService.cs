/*
 * Redeems a gift code through the SDK and reports the outcome as a Result. The reply is converted
 * and logged first, and a missing callback is noticed only then, so the redemption goes ahead
 * without one.
 */
using System.Globalization;
using Ferrow;

namespace Tamber;

public delegate void CdKeyDelegate(Result result);

public interface ICdKeyService : IService
{
    void RedeemGift(string? roleId, int serverId, string? giftCode, CdKeyDelegate? callback);
}

public sealed class CdKeyService : ICdKeyService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    public void RedeemGift(string? roleId, int serverId, string? giftCode, CdKeyDelegate? callback)
    {
        GLog.LogInfo($"ExchangeGift roleId:{roleId}, serverId:{serverId}");
        // The SDK takes the server id as text, and the invariant culture keeps that text the same
        // whatever the device's locale.
        tamber.SdkGetCDKeyInfo(roleId, serverId.ToString(CultureInfo.InvariantCulture), cdKey: giftCode, ret =>
        {
            Result result = InnerTools.ConvertToResult(ret);
            GLog.LogInfo("Perform CdKeyDelegate, Result====" + result);
            if (callback is null)
                GLog.LogWarning("CdKeyDelegate is null");
            else
                InnerTools.TryInvoke(() => callback(result));
        });
    }
}
