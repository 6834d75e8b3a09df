namespace Tamber;

/// <summary>The numbers are those of the older generation's user types, where both have one.</summary>
public enum AccountType
{
    None = -1,
    Auto = 0,
    Guest = 1,
    Phone = 2,
    Norvex = 3,
    Zebb = 4,
    Google = 5,
    Facebook = 6,
    Twitter = 7,
    Line = 8,
    KakaoTalk = 9,
    VK = 10,
    Apple = 11,
    Quaver = 15,
    TapTap = 16,
    Email = 17,
    GooglePlay = 19,
    Steam = 20,
    Lumo = 21,
    Meta = 22,
    HuaweiAuth = 23,
    HuaweiOp = 24,
    Pass = 27,
    Wegame = 28,
    QRCode = 98,
    Password = 100,
    CloudGame = 101,
    CloudGameV2 = 102,
    CloudGameV3 = 103,
    CloudGameV4 = 104,
    Custom = 105,
}

public enum BindOrUnbindOperation
{
    Bind = 0,
    Unbind = 1,
}

public enum AgeGateWindowType
{
    Undefined = 0,
    Date = 1,
    Age = 2,
    BirthYear = 3,
    CheckedPassAgeGate = 4,
    NotCheckedPassAgeGate = 5,
}

public enum EmailOperationType
{
    None = 0,
    Register = 1,
    Bind = 2,
    Unbind = 3,
    SetPassword = 4,
}

public enum OSType
{
    OSTypeIOS = 0,
    OSTypeAndroid = 1,
    OSTypeWindows = 2,
    OSTypeMacOS = 3,
}

public enum AccountActionType
{
    EnableFacebook = 1,
}
