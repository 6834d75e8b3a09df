namespace Ferrow;

/// <summary>Operations that a distribution channel may have, for <see cref="MainSDK.SDKIsAvailable"/>.</summary>
public static class ChannelMethod
{
    public const string Tamber_API_SWITCH_LOGIN = "tamber_api_switch_login";
    public const string Tamber_API_USER_CENTER = "tamber_api_open_user_center";
    public const string Tamber_API_SETTING_PASSWORD = "tamber_api_set_password";
    public const string Tamber_API_REAL_NAME_VERIFY = "tamber_api_real_name_verfiy";
    public const string Tamber_API_IS_VERIFY = "tamber_api_is_verify";
    public const string Tamber_API_CHECK_REALNAME_RESULT = "tamber_api_check_realname_result";
}
