/*
 * Holds the answers on start, login, logout and known users, together with the user data inside
 * them. HoxUserInfo is the shared core: login and history replies carry it, and it holds the bound
 * accounts and the pass data in turn. Its object and list fields may be null even when the reply
 * succeeded, so check them on the way down.
 */
namespace Ferrow;

public sealed class InitResultRet : CallbackResult
{
    /// <summary>
    /// IsSuccess() looks only at the inherited code and takes no notice of this field or of
    /// errorCode.
    /// </summary>
    public int success;
    public int errorCode;
    public string? errorMessage;
}

public sealed class LoginResultRet : CallbackResult
{
    public string? token;
    public HoxUserInfo? userInfo;
}

public sealed class LoginWithPoorNetworkResultRet : CallbackResult
{
    public string? token;
    public string? sdkOpenId;
    public HoxUserInfo? userInfo;
}

/// <summary>
/// Carries the same three fields as LoginWithPoorNetworkResultRet but no code, so it cannot be the
/// record of ReadReply or say by itself whether a login worked.
/// </summary>
public sealed class LoginResultFullRet
{
    public string? token;
    public string? sdkOpenId;
    public HoxUserInfo? userInfo;
}

public sealed class LogoutRet : CallbackResult
{
    public int success;
    public int errorCode;
    public string? errorMessage;
}

public sealed class ResetGuestResult : CallbackResult
{
    public bool needLogout;
}

public sealed class HistoryUserResult : CallbackResult
{
    public List<HoxUserInfo>? userInfos;
}

public sealed class QuerySdkOpenIdResult : CallbackResult
{
    public string? sdkOpenId;
}

public sealed class QRCodeAuthResult : CallbackResult
{
    public int status;
}

public sealed class HoxOSAccountDataResult : CallbackResult
{
    public List<HoxOSAccountData>? OSAccountDatas;
}

public sealed class HoxUserInfo
{
    public HoxUserType userType;
    public bool isGuest;
    public string? sdkOpenId;
    public string? userId;
    public string? channel;
    public string? channelId;
    public List<HoxConnectInfo>? connectInfos;
    public string? conflictUserId;
    /// <summary>
    /// Text here, while HoxRoleModel has its loginTime as a number.
    /// </summary>
    public string? loginTime;
    public string? accountCode;
    public bool cancelLogoff;
    public string? nickName;
    public string? encryptedNickname;
    public string? avatarUrl;
    public string? eternalAvatar;
    public bool isRegister;
    public HoxPassInfo? passInfo;
    public int deleteAccountStatus;
}

/// <summary>An account elsewhere that is bound to this one.</summary>
public sealed class HoxConnectInfo
{
    public long puid;
    /// <summary>
    /// The underscores matter, because field names are the JSON keys; userType in HoxUserInfo is a
    /// different key for the same enum.
    /// </summary>
    public HoxUserType user_type;
    public string? nickname;
    public string? avatar_url;
    public string? eternal_avatar;
    public string? encrypted_nickname;
}

public sealed class HoxPassInfo
{
    public string? passId;
    public string? nickname;
    public string? email;
    public string? avatar;
    public int subStatus;
    public int logoffStatus;
}

/// <summary>The player's account on one operating system.</summary>
public sealed class HoxOSAccountData
{
    public HoxOSType OSType;
    public string? sdkOpenId;
    public bool currentLogin;
    public string? roleId;
    public string? roleName;
    public string? roleLevel;
    public string? roleAvatar;
    public long serverId;
    public string? serverName;
}

/// <summary>Says which account to switch to.</summary>
public class HoxSwitchData;

/// <summary>
/// Names an account by system and open id, two fields that HoxOSAccountData has as well. Set OSType
/// explicitly, since its default is iOS.
/// </summary>
public sealed class HoxOSSwitchData : HoxSwitchData
{
    public HoxOSType OSType;
    public string? sdkOpenId;
}
