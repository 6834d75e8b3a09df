/*
 * Holds the answers on age, real name, cookies and privacy. The code says whether the request
 * worked, while the flags beside it carry the verdict, so a caller needs both.
 */
namespace Ferrow;

public sealed class JudgeAgeGateResult : CallbackResult
{
    public long currentTimestamp;
    public int windowType;
    public int limitAge;
    public bool isInCoolingPeriod;
}

public sealed class AgeGateResult : CallbackResult
{
    /// <summary>
    /// Independent of IsSuccess(): code 0 with result false is a request that worked and whose
    /// result is negative.
    /// </summary>
    public bool result;
}

public sealed class QueryIsCookieUsedResult : CallbackResult
{
    public bool status;
}

public sealed class RealNameAuthRet : CallbackResult
{
    public RealNameAuthLevel authLevel;
    public int age;
    public string? anti_addiction_tips;

    /// <summary>
    /// The level prints as its enum name, so 2 shows as RealNameAuthLevelMedium.
    /// </summary>
    public override string ToString() =>
        Describe($", RealNameAuthLevel='{authLevel}', age='{age}', anti_addiction_tips='{anti_addiction_tips}'");
}

public sealed class RealNameResultRet : CallbackResult
{
    public bool hasRealName;
    public int age;
    public string? identityNumber;
    public string? realName;

    /// <summary>
    /// Leaves out identityNumber and realName, which keeps this personal data out of any log that
    /// prints the record.
    /// </summary>
    public override string ToString() => Describe($", has_realname='{hasRealName}', age='{age}'");
}

public sealed class VerifiedResult : CallbackResult
{
    public bool isVerified;
}

public sealed class ProtocolAddressResult : CallbackResult
{
    public string? userAgreementUrl;
    public string? privacyPolicy;

    public override string ToString() =>
        Describe($", userAgreementUrl='{userAgreementUrl}', privacyPolicy='{privacyPolicy}'");
}

public sealed class PrivacyResult : CallbackResult
{
    public bool isNeedVerify;
    public bool verifyResult;
}

public sealed class HoxShowPrivacyResult : CallbackResult
{
    public bool hasAgree;
}
