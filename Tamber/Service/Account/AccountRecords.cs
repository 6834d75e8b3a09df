namespace Tamber;

/// <summary>The record of a login.</summary>
public class AccountInfo
{
    public AccountType AccountType;
    public string? OpenID;
    public string? Token;
    public string? UserID;
    public bool IsGuest;
    public string? LoginTime;
    public List<UserDetailInfo>? BindedUserInfoCollection;
    public bool CancelLogoff;
    public string? Nickname;
    public string? EncryptedNickname;
    public string? AvatarUrl;
    public string? EternalAvatar;
    public bool IsRegister;
    public int DeleteAccountStatus;
    public PassInfo? PassInfo;
}

public sealed class DetailedAccountInfo : AccountInfo
{
    public string? account;
    public string? email;
    public string? mobile;
    public bool hasPassword;
    public long changeAccountCodeTime;
    public long lastChangeAccountCodeTime;
}

public sealed class AccountInfoForCloudGame
{
    public AccountType AccountType;
    public string? Token;
}

public sealed class PassInfo
{
    public string? PassId;
    public string? Nickname;
    public string? Email;
    public string? avatar;
    public int SubStatus;
    public int LogoffStatus;
}

/// <summary>An account elsewhere that is bound to this one.</summary>
public sealed class UserDetailInfo
{
    public long PassportUserID;
    public AccountType AccountType;
    public string? NickName;
    public string? EncryptedNickname;
    public string? AvatarUrl;
    public string? EternalAvatar;
}

/// <summary>The player's choice when the account to bind is bound elsewhere.</summary>
public sealed class BindInfo
{
    public bool force;
    public string? password;
}

/// <summary>The player's account on one operating system.</summary>
public sealed class OSAccountData
{
    public OSType OSType;
    public string? SdkOpenId;
    public bool CurrentLogin;
    public string? RoleId;
    public string? RoleName;
    public string? RoleLevel;
    public string? RoleAvatar;
    public long ServerId;
    public string? ServerName;
}

public class SwitchData;

public sealed class OSSwitchData : SwitchData
{
    public OSType OSType;
    public string? sdkOpenId;
}

public abstract class AccountAction(AccountActionType actionType)
{
    public AccountActionType ActionType = actionType;
}

public sealed class EnableFacebookAction(bool enable) : AccountAction(AccountActionType.EnableFacebook)
{
    public bool Enable = enable;
}
