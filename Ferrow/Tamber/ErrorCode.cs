/*
 * Names the numbers that Result.Error carries, so that callers can compare with a constant instead
 * of a literal. InnerTools.ConvertErrorCode reads the public fields by reflection on its first use
 * and builds a table from value to name, which Result.ToDetailedString prints from. Each public
 * field here must therefore be a const int with a value of its own: GetRawConstantValue fails on a
 * static readonly field, and the cast fails on another type. The values are also compiled into the
 * assemblies that use them, so a changed number reaches those only when they are rebuilt.
 */
namespace Tamber;

/// <summary>The codes that the services and the device side report in <see cref="Result.Error"/>. No two are equal.</summary>
public static class ErrorCode
{
    // Initialisation
    public const int InitPermissionNotRequire = -901001;
    /// <summary>
    /// The field's name is output too: ToDetailedString starts with "ErrorCode:-901002[InitTimout]"
    /// for this code, so a rename changes the text. A code without a constant gives empty brackets.
    /// </summary>
    public const int InitTimout = -901002;
    public const int InitNetworkError = -901003;
    public const int Initializing = -901004;
    public const int InitIosError = -901005;
    /// <summary>
    /// The codes named as unknown errors end in 9999, here and in the bulletin, gift code,
    /// location, role, system and web view groups; the account group has none of that name.
    /// </summary>
    public const int InitUnknownError = -909999;
    /// <summary>
    /// Result.IsSuccess tests for equality with this value, so a new Result() with no code set
    /// counts as a success. A test for negative numbers would not find every failure, because
    /// UploadFileError is 1.
    /// </summary>
    public const int Success = 0;

    // Account
    public const int AccountInitDidFailed = -105026;
    /// <summary>
    /// Token failures are spread over several codes, among them AccountTokenError,
    /// AccountPassportTokenError and RoleAccessTokenError; a handler has to name each one it means.
    /// </summary>
    public const int AccountAccessTokenInvalid = -105901;
    public const int AccountAuthFailInApple = -100000;
    /// <summary>
    /// AccountPanelClose and ComplianceRealNameAuthCancel are separate values, which a comparison
    /// with this one misses.
    /// </summary>
    public const int AccountUserCancel = -100001;
    public const int AccountAuthFail = -100002;
    public const int AccountFetchUserFail = -100003;
    public const int AccountRiskControlForPhone = -100004;
    public const int AccountUserBanError = -100008;
    public const int AccountGuestLoginFailForNoCondition = -100009;
    public const int AccountFrequentVisitsError = -100011;
    public const int AccountEmailUserNotExist = -100012;
    public const int AccountEmailAlreadyExists = -100016;
    public const int AccountEmailFormatError = -100017;
    public const int AccountEmailCodesSentFrequently = -100018;
    public const int AccountEmailCodeExpired = -100019;
    public const int AccountEmailCodeError = -100020;
    public const int AccountEmailPwdFormatError = -100021;
    public const int AccountParameterError = -101000;
    public const int AccountTokenError = -101001;
    public const int AccountWithUINoSupportBindError = -101002;
    public const int AccountGuestBindThirdInGuestLoginError = -101003;
    public const int AccountDeviceOrAccountBanError = -101004;
    public const int AccountCreateGuestLimitError = -101005;
    public const int AccountThirdAleardyBindError = -101006;
    public const int AccountRegisterLimitError = -101007;
    public const int AccountThirdAlreadyBindNoUnBindError = -101008;
    public const int AccountBindCountLimitError = -101009;
    public const int AccountNotSupportUnBindError = -101010;
    public const int AccountNotConfigParamError = -101011;
    public const int AccountNotFoundThirdPlatfromError = -101012;
    /// <summary>
    /// Not the same code as AccountRiskControlForPhone, which is -100004; the phone variant that
    /// follows here is -101015.
    /// </summary>
    public const int AccountRiskControlError = -101014;
    public const int AccountRishControlForPhoneError = -101015;
    public const int AccountServerError = -101016;
    public const int AccountNotStartRegisterError = -101017;
    /// <summary>
    /// The next number, -101019, belongs to ComplianceRealNameHasVerifiedError, so look for a free
    /// number in the whole class and not just in this group.
    /// </summary>
    public const int AccountQuerySdkOpenIdNotUseUserIDError = -101018;
    public const int AccountIsBeingCancelError = -101022;
    public const int AccountUserNoHaveGuestForResetError = -101023;
    public const int AccountPassportTokenError = -101025;
    public const int AccountVisitorExistError = -101026;
    public const int AccountMultipleDeviceLoginReachedTheLimit = -101027;
    public const int AccountHasBound = -101028;
    public const int AccountLinkAuthCommonError = -101029;
    public const int AccountLinkAuthCodeExpiredError = -101030;
    public const int AccountLinkAuthNotMatchError = -101031;
    public const int AccountLinkReleaseNotHaveInfoError = -101032;
    public const int AccountLinkNotSupportMultiPackage = -101033;
    public const int AccountLinkDeveloperAccountError = -101034;
    public const int AccountNeedAuthLoginAgainError = -101035;
    /// <summary>
    /// The numbers from -105020 to -105027 are all taken, though -105026 stands at the top of the
    /// group as AccountInitDidFailed. The order of the lines is not the order of the values, and
    /// the lookup does not depend on it.
    /// </summary>
    public const int AccountLocalConfigError = -105020;
    public const int AccountNotInstallAppError = -105021;
    public const int AccountNotInstallPluginError = -105022;
    public const int AccountNotInstallComplianceError = -105023;
    public const int AccountLoginWayNotSupportedError = -105024;
    public const int AccountOnlyVisitorCanBeBound = -105025;
    public const int AccountAuthVersionLow = -105027;
    public const int AccountNotHistoryUser = -105030;
    public const int AccountEmailParamsNull = -105063;
    public const int AccountLocalBindLimit = -105070;
    public const int AccountQrNotSupportGuestError = -105080;
    public const int AccountQrTokenInvaildError = -105081;
    public const int AccountQrCodeNotConfirmed = -105082;
    /// <summary>
    /// Five groups have a network code that ends in 3001: accounts, bulletins, gift codes, location
    /// and roles. InitNetworkError, -901003, and SystemNetworkAnomaliesError, -283000, do not, so
    /// compare with the constants and not with the last digits.
    /// </summary>
    public const int AccountNetError = -103001;
    public const int AccountPassportError = -100999;
    /// <summary>
    /// The location group has its own code for a missing login, LocationNotLoginError, -219800;
    /// code that reacts to either service needs both.
    /// </summary>
    public const int AccountNotLoggedIn = -109800;
    public const int AccountChannelError = -104998;
    public const int AccountGServerError = -104999;
    public const int AccountGClientError = -105999;
    public const int AccountPanelClose = -102801;
    public const int AccountPassUnBind = -105051;

    // Bulletins
    public const int BulletinInvalidJsonString = -429001;
    public const int BulletinNetworkError = -423001;
    public const int BulletinParamsError = -420001;
    public const int BulletinServerError = -425000;
    public const int BulletinUnknownError = -429999;

    // Gift codes
    public const int CdKeyParamsError = -400001;
    /// <summary>
    /// This group runs from -400001 to -400013 without a gap, while its network and unknown errors
    /// lie apart at -403001 and -409999.
    /// </summary>
    public const int CdKeyServerError = -400002;
    public const int CdKeyValidateError = -400003;
    public const int CdKeyUseError = -400004;
    public const int CdKeyTemporaryError = -400005;
    public const int CdKeyIsUsed = -400006;
    public const int CdKeyIsSameBatch = -400007;
    public const int CdKeyNotStarted = -400008;
    public const int CdKeyAlreadyEnded = -400009;
    public const int CdKeyNotExist = -400010;
    public const int CdKeyShark = -400011;
    public const int CdKeyNotIssued = -400012;
    public const int CdKeyUseConditionFail = -400013;
    public const int CdKeyNetWorkError = -403001;
    public const int CdKeyUnknownError = -409999;

    // Compliance
    public const int ComplianceRealNameHasVerifiedError = -101019;
    /// <summary>
    /// Shares its leading digits with account codes such as AccountLocalConfigError, -105020, so a
    /// range test cannot tell the two groups apart.
    /// </summary>
    public const int ComplianceRealNameAuthLevelLow = -105000;
    public const int ComplianceRealNameAuthCancel = -475001;
    public const int ComplianceLocalAlreadyRealName = -105002;
    public const int ComplianceNotRealNameWithSibbet = -105012;
    public const int ComplianceRealNameNotEnable = -105013;
    public const int ComplianceRealNameSkipped = -105014;
    public const int ComplianceRealNameClosedAndCanBeClosed = -105015;
    public const int ComplianceRealNameClosedButCanNotBeClosed = -105016;

    // Location
    public const int LocationParamInvalid = -210001;
    public const int LocationSDKInitializeFailed = -212002;
    public const int LocationNoLocationPermission = -212003;
    public const int LocationNoGPSPermission = -210004;
    /// <summary>
    /// The -210 and -212 codes share one count: their last two digits run from 01 to 15 and none
    /// repeats. This one has the 15, although it stands beside -210004.
    /// </summary>
    public const int LocationNoGPSPermissionWithoutPromot = -212015;
    public const int LocationGpsNotOpen = -210005;
    public const int LocationTimeOut = -212006;
    public const int LocationLocateFail = -210007;
    public const int LocationGetLocationInfoNull = -210008;
    public const int LocationGetBackgroundLocFail = -212009;
    public const int LocationReportLocationError = -210010;
    public const int LocationGetNearPoiDataError = -210011;
    public const int LocationDelPoiDataError = -210012;
    public const int LocationDisputedAreaError = -212013;
    public const int LocationGetIPFail = -210014;
    public const int LocationNetError = -213001;
    public const int LocationNotLoginError = -219800;
    public const int LocationUnknownError = -219999;

    // File upload
    public const int UploadFileError = 1;

    // Roles
    public const int RoleNetWorkError = -133001;
    public const int RoleInvalidArguments = -130001;
    public const int RoleAccessTokenError = -130002;
    public const int RoleZonesListIsEmpty = -130003;
    public const int RoleOpenIDInvalid = -130004;
    public const int RoleHitServerSecurityPolicy = -130005;
    public const int RoleSystemError = -130006;
    public const int RoleUnknownError = -139999;

    // System
    public const int SystemServerParameterError = -281001;
    /// <summary>
    /// Server failures have no common ending: -285000 here and -425000 for bulletins, but -400002
    /// for gift codes and -101016 for accounts.
    /// </summary>
    public const int SystemServerExceptionError = -285000;
    public const int SystemFetchError = -281010;
    public const int SystemNetworkAnomaliesError = -283000;
    public const int SystemUnknownError = -289999;

    // Web view
    public const int WebviewParameterError = -149902;
    public const int WebviewURLEmptyError = -140001;
    public const int WebviewURLError = -140002;
    public const int WebviewUnknownError = -149999;
}
