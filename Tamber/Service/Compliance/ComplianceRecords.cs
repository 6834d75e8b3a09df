using Ferrow;

namespace Tamber;

// The replies of the compliance services. The older generation has records of the same names for targets of its own.

public sealed class JudgeAgeGateResult : CallbackResult
{
    public long currentTimestamp;
    public int windowType;
    public int limitAge;
    public bool isInCoolingPeriod;
}

public sealed class AgeGateResult : CallbackResult
{
    public bool result;
}

public sealed class QueryIsCookieUsedResult : CallbackResult
{
    public bool status;
}

public sealed class ProtocolAddressResult : CallbackResult
{
    public string? userAgreementUrl;
    public string? privacyPolicy;

    public override string ToString() => Describe($", userAgreementUrl='{userAgreementUrl}', privacyPolicy='{privacyPolicy}'");
}

public sealed class ProtocolUpdateWithUIResult : CallbackResult
{
    public bool hasAgree;
}
