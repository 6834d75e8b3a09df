/*
 * Holds the language codes, permission keys and permission answers that the app service exchanges
 * with its callers. The string constants double as the list of accepted languages, because
 * AppService collects them by reflection. The enum members are cast to and from plain integers at
 * the SDK and the bridge, so their numbers matter as much as their names.
 */
namespace Tamber;

/// <summary>The languages of the platform's own screens.</summary>
public static class Language
{
    public const string Arabic = "ar";
    public const string German = "de";
    public const string English = "en";
    public const string Spanish = "es";
    public const string French = "fr";
    public const string Indonesian = "id";
    public const string Italian = "it";
    public const string Japanese = "ja";
    public const string Korean = "ko";
    public const string Portuguese = "pt";
    public const string Russian = "ru";
    public const string Thai = "th";
    public const string Turkish = "tr";
    public const string Vietnamese = "vi";
    public const string ChineseSimplified = "zh-Hans";
    public const string ChineseTraditional = "zh-Hant";
    public const string Nederlands = "nl";
    public const string Polski = "pl";
}

/// <summary>
/// The number is what travels: the microphone is sent as 4, and a key "4" in the permission states
/// is read back as the same member. Renumbering breaks both directions.
/// </summary>
public enum TamberPermissionTypeKey
{
    TamberPermissionTypeKeyCamera = 1,
    TamberPermissionTypeKeyPhotoLibrary = 2,
    TamberPermissionTypeKeyPhotoLibraryAdd = 3,
    TamberPermissionTypeKeyMicrophone = 4,
    TamberPermissionTypeKeyUserTracking = 5,
    TamberPermissionTypeKeyLocation = 6,
    TamberPermissionTypeKeyContacts = 7,
    TamberPermissionTypeKeyPhone = 8,
    TamberPermissionTypeKeySMS = 9,
    TamberPermissionTypeKeyStorage = 10,
}

/// <summary>
/// Zero is the grant, so an unset PermissionCode, such as the out value of a failed TryGetValue,
/// reads as allowed.
/// </summary>
public enum PermissionCode
{
    AlwaysAllow = 0,
    Deny = -1,
    DenyWithoutPromp = -2,
}

public sealed class PermissionInfo
{
    public bool IsAllGranted;
    /// <summary>
    /// Keyed by permission name. A name listed twice keeps its last code, and a reply without
    /// permissions leaves this empty, not null.
    /// </summary>
    public Dictionary<string, PermissionCode> GrantResults = [];
}
