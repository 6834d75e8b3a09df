/*
 * Holds account data: binding, registration, friend permissions, succession codes and account
 * details. A caller checks IsSuccess() before the other fields, since a reply that cannot be read
 * gives a record whose own fields are all at their defaults. Records without a ToString of their
 * own use the base text, which leaves out added fields such as token.
 */
using Engine.Json;

namespace Ferrow;

public sealed class BindLoginResultRet : CallbackResult
{
    public string? token;
    public HoxUserInfo? userInfo;
    public int bindType;
    public int bindStatus;
}

public sealed class BindIndependentResult : CallbackResult
{
    public int type;

    /// <summary>
    /// With code 0, message ok and type 3 this gives {code=0, message='ok', type='3'}.
    /// </summary>
    public override string ToString() => Describe($", type='{type}'");
}

/// <summary>
/// Has no code or message and does not derive from CallbackResult, so ReadReply cannot produce it.
/// </summary>
public sealed class HoxBindInfo
{
    public HoxUserType type;
    public bool force;
    public string? password;
}

public sealed class HasOpenFriendChainPermissionResultRet : CallbackResult
{
    public bool havePermission;
}

public sealed class FriendChainSDKResultRet : CallbackResult
{
    public JsonValue? jsonObj;

    public override string ToString() => Describe(jsonObj is null ? "" : $", jsonData='{jsonObj.ToJson()}'");
}

public sealed class RegisterInfoResult : CallbackResult
{
    public bool isRegistered;
}

public sealed class CreateSuccessionResult : CallbackResult
{
    public string? successionId;
    public string? successionCode;
}

public sealed class QuerySuccessionResult : CallbackResult
{
    public string? successionId;
    public string? successionCode;
}

public sealed class ChangeSuccessionResult : CallbackResult
{
    public string? successionId;
    public string? successionCode;
}

public sealed class AccountCodeResult : CallbackResult
{
    public string? accountCode;
}

public sealed class DetailedAccountInfoResult : CallbackResult
{
    public string? account;
    public string? email;
    public string? mobile;
    public bool hasPassword;
    public long changeAccountCodeTime;
    public long lastChangeAccountCodeTime;
}
