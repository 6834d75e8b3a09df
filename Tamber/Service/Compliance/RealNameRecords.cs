/*
 * Defines the real-name types the game sees and converts the SDK's records into them. The Convert
 * overloads are told apart by argument type, and the one for a full authentication result uses the
 * one for the level.
 */
using Ferrow;

namespace Tamber;

public enum RealNameAuthLevel
{
    Default,
    Low,
    Medium,
    High,
}

/// <summary>
/// The numbers are set by hand and 1 has no member, so a member's position in the list is not its
/// value.
/// </summary>
public enum RealNameAuthType
{
    DeterminedByServer = 0,
    CanSkipAuth = 2,
    EnforceAuth = 3,
}

public sealed class RealNameState
{
    public bool IsVerified;
}

public sealed class RealNameAuthResult
{
    public RealNameAuthLevel AuthLevel;
    public int Age;
    public string? AntiAdditionTips;
}

public static class RealNameInnerTools
{
    public static RealNameState Convert(VerifiedResult ret) => new() { IsVerified = ret.isVerified };

    /// <summary>
    /// The two enums share a name and are matched by number, not by member name, so their numbering
    /// must stay in step. Default is the fallback.
    /// </summary>
    public static RealNameAuthLevel Convert(Ferrow.RealNameAuthLevel level) => Replies.MemberOr((int)level, RealNameAuthLevel.Default);

    public static RealNameAuthResult Convert(RealNameAuthRet ret) =>
        new() { AuthLevel = Convert(ret.authLevel), Age = ret.age, AntiAdditionTips = ret.anti_addiction_tips };
}
