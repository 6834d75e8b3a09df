/*
 * Gives names to the numbers that records and requests of the older facade carry. The values are
 * written out because the number, not the name, is what has to agree with the device side;
 * changing one changes its meaning there. A new record starts each enum field at 0, whatever
 * member that is.
 */
namespace Ferrow;

/// <summary>The older generation's own codes; <see cref="Tamber.ErrorCode"/> has those of the services.</summary>
public enum ErrorCode
{
    Success = 0,
    NetworkError = 1,
    /// <summary>
    /// Also the code that SdkUtil puts into a record when a reply cannot be read.
    /// </summary>
    ErrorNativeApiException = 1000,
    ErrorPlatformNotSupport = 1001,
    ErrorFileNotExist = 1002,
    ErrorNotEnableAudioRecord = 1003,
}

/// <summary>
/// The numbers have gaps, such as 13, 14 and 18, so do not loop over the range or renumber.
/// </summary>
public enum HoxUserType
{
    HoxUserTypeNone = 0,
    HoxUserTypeGuest = 1,
    HoxUserTypePhone = 2,
    HoxUserTypeNvx = 3,
    HoxUserTypeZebb = 4,
    HoxUserTypeGoogle = 5,
    HoxUserTypeFacebook = 6,
    HoxUserTypeTwitter = 7,
    HoxUserTypeLine = 8,
    HoxUserTypeKakaoTalk = 9,
    HoxUserTypeVK = 10,
    HoxUsertypeApple = 11,
    HoxUserTarvo = 12,
    HoxUserTypeQuaver = 15,
    HoxUsertypeTapTap = 16,
    HoxUsertypeEmail = 17,
    HoxUserTypeGooglePlay = 19,
    HoxUserTypeSteam = 20,
    HoxUserTypeLumo = 21,
    HoxUserTypeMeta = 22,
    HoxUserTypeHuaweiAuth = 23,
    HoxUserTypeHuaweiOp = 24,
    HoxUserTypePass = 27,
    HoxUserTypeWegame = 28,
    HoxUserTypeQRCode = 98,
    HoxUsertypePassword = 100,
}

public enum HoxOSType
{
    /// <summary>
    /// As this is 0, an OSType that was never set reads as iOS.
    /// </summary>
    HoxOSTypeIOS = 0,
    HoxOSTypeAndroid = 1,
    HoxOSTypeWindows = 2,
    HoxOSTypeMacOS = 3,
}

public enum RealNameAuthLevel
{
    RealNameAuthLevelDefault = 0,
    RealNameAuthLevelLow = 1,
    RealNameAuthLevelMedium = 2,
    RealNameAuthLevelHigh = 3,
}

public enum HoxDevLogLevel
{
    HoxDevLogLevelWarn = 0,
    HoxDevLogLevelError = 1,
    HoxDevLogLevelException = 2,
    HoxDevLogLevelAssert = 3,
    HoxDevLogLevelProcessInfo = 4,
}

public enum HoxEmailOperationType
{
    None = 0,
    Register = 1,
    Bind = 2,
    Unbind = 3,
    SetPassword = 4,
}

/// <summary>
/// Not interchangeable with HoxEmailOperationType: SetPassword is 3 here and 4 there, so convert by
/// name, not by cast.
/// </summary>
public enum PhoneOptType
{
    None = 0,
    LoginOrBind = 1,
    Unbind = 2,
    SetPassword = 3,
}
