using Ferrow;

namespace Tamber;

/// <summary>Between the account records of the two generations. Each kind of reply fills in only what it really carries.</summary>
public static class AccountInnerTools
{
    public static AccountType Convert(HoxUserType old) => HasTwin((int)old) ? (AccountType)old : AccountType.None;

    public static HoxUserType Convert(AccountType type) => HasTwin((int)type) ? (HoxUserType)type : HoxUserType.HoxUserTypeNone;

    public static AccountInfo Convert(LoginResultRet? ret)
    {
        if (ret is null)
            return new AccountInfo();
        AccountInfo info = Describe(ret.userInfo, openId: "", ret.token);
        if (ret.userInfo is { } user)
        {
            info.LoginTime = user.loginTime;
            info.CancelLogoff = user.cancelLogoff;
            info.IsRegister = user.isRegister;
        }
        return info;
    }

    public static AccountInfo Convert(BindLoginResultRet? ret) =>
        ret is null ? new AccountInfo() : Describe(ret.userInfo, openId: "", ret.token);

    public static AccountInfo Convert(LoginResultFullRet? ret)
    {
        if (ret is null)
            return new AccountInfo();
        AccountInfo info = Describe(ret.userInfo, ret.sdkOpenId, ret.token);
        info.IsRegister = ret.userInfo?.isRegister ?? false;
        return info;
    }

    public static AccountInfo Convert(LoginWithPoorNetworkResultRet ret)
    {
        AccountInfo info = Describe(ret.userInfo, ret.sdkOpenId, ret.token);
        info.DeleteAccountStatus = 0;
        return info;
    }

    /// <summary>An account that was used on this device before.</summary>
    public static AccountInfo Convert(HoxUserInfo ret)
    {
        AccountInfo info = Describe(ret, ret.sdkOpenId, token: null);
        info.LoginTime = ret.loginTime;
        return info;
    }

    public static PassInfo? ConvertPassInfo(HoxPassInfo? info) => info is null ? null : new PassInfo
    {
        PassId = info.passId,
        Nickname = info.nickname,
        Email = info.email,
        avatar = info.avatar,
        SubStatus = info.subStatus,
        LogoffStatus = info.logoffStatus,
    };

    public static UserDetailInfo Convert(HoxConnectInfo info) => new()
    {
        AccountType = Convert(info.user_type),
        PassportUserID = info.puid,
        NickName = info.nickname,
        AvatarUrl = info.avatar_url,
        EternalAvatar = info.eternal_avatar,
        EncryptedNickname = info.encrypted_nickname,
    };

    /// <summary>The bound accounts and the pass are shared with the original.</summary>
    public static DetailedAccountInfo Convert(AccountInfo? ret) => ret is null ? new DetailedAccountInfo() : new DetailedAccountInfo
    {
        AccountType = ret.AccountType,
        OpenID = ret.OpenID,
        Token = ret.Token,
        UserID = ret.UserID,
        IsGuest = ret.IsGuest,
        LoginTime = ret.LoginTime,
        BindedUserInfoCollection = ret.BindedUserInfoCollection,
        CancelLogoff = ret.CancelLogoff,
        Nickname = ret.Nickname,
        EncryptedNickname = ret.EncryptedNickname,
        AvatarUrl = ret.AvatarUrl,
        EternalAvatar = ret.EternalAvatar,
        PassInfo = ret.PassInfo,
    };

    public static List<OSAccountData> Convert(HoxOSAccountDataResult ret) => Replies.ConvertAll(ret.OSAccountDatas, Convert);

    public static OSAccountData Convert(HoxOSAccountData data) => new()
    {
        OSType = (OSType)data.OSType,
        SdkOpenId = data.sdkOpenId,
        CurrentLogin = data.currentLogin,
        RoleId = data.roleId,
        RoleName = data.roleName,
        RoleLevel = data.roleLevel,
        RoleAvatar = data.roleAvatar,
        ServerId = data.serverId,
        ServerName = data.serverName,
    };

    public static HoxOSSwitchData Convert(OSSwitchData ret) => new() { OSType = (HoxOSType)ret.OSType, sdkOpenId = ret.sdkOpenId };

    public static AgeGateWindowType ConvertAgeGateWindowType(int oldWindowType) =>
        Replies.MemberOr(oldWindowType, AgeGateWindowType.Undefined);

    public static HoxEmailOperationType ConvertEmailOptType(EmailOperationType type) =>
        Replies.MemberOr((int)type, HoxEmailOperationType.None);

    public static Result ConvertAccountError(int error, string? message) => new(error, message, "");

    public static Result ConvertAccountServerError(int error, string? message) => new(error, message, "");

    /// <summary>Both generations have a type with this number. Their zeros differ: "automatic" here, "none" there.</summary>
    private static bool HasTwin(int number) => number > 0 && Enum.IsDefined((AccountType)number) && Enum.IsDefined((HoxUserType)number);

    private static AccountInfo Describe(HoxUserInfo? user, string? openId, string? token) => new()
    {
        OpenID = openId,
        Token = token,
        AccountType = user is null ? AccountType.None : Convert(user.userType),
        UserID = user is null ? "" : user.userId,
        IsGuest = user?.isGuest ?? false,
        Nickname = user?.nickName,
        EncryptedNickname = user?.encryptedNickname,
        AvatarUrl = user?.avatarUrl,
        EternalAvatar = user?.eternalAvatar,
        PassInfo = ConvertPassInfo(user?.passInfo),
        DeleteAccountStatus = user?.deleteAccountStatus ?? 0,
        BindedUserInfoCollection = Replies.ConvertAll(user?.connectInfos, Convert),
    };
}
