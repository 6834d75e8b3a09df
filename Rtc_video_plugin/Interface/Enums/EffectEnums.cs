/*
 * Names the codes for noise suppression, ear monitoring, reverb, voice change and equalizer bands.
 * They are plain choices, not flags, so a value selects one entry and two values cannot be
 * combined with a bitwise or.
 */
namespace kelprtc;

/// <summary>
/// Automatic is 4, above High, but it is not a stronger level, so the numbers should not be used as
/// a scale.
/// </summary>
public enum AnsMode
{
    kAnsModeDisable = 0,
    kAnsModeLow = 1,
    kAnsModeMedium = 2,
    kAnsModeHigh = 3,
    kAnsModeAutomatic = 4,
}

public enum EarMonitorMode
{
    kEarMonitorModeOff = 0,
    kEarMonitorModeOn = 1,
}

/// <summary>
/// Original is 0, so an unset field means no added reverb. EnhanceOriginal, 19, is a separate
/// choice.
/// </summary>
public enum VoiceReverbType
{
    kVoiceReverbTypeOriginal = 0,
    kVoiceReverbTypeEcho = 1,
    kVoiceReverbTypeConcert = 2,
    kVoiceReverbTypeEthereal = 3,
    kVoiceReverbTypeKTV = 4,
    kVoiceReverbTypeStudio = 5,
    kVoiceReverbTypeVirtualStereo = 6,
    kVoiceReverbTypeSpacious = 7,
    kVoiceReverbType3D = 8,
    kVoiceReverbTypePop = 9,
    kVoiceReverbTypeDisco = 10,
    kVoiceReverbTypeOldRecord = 11,
    kVoiceReverbTypeHarmony = 12,
    kVoiceReverbTypeRock = 13,
    kVoiceReverbTypeBlues = 14,
    kVoiceReverbTypeJazz = 15,
    kVoiceReverbTypeElectronic = 16,
    kVoiceReverbTypeVinyl = 17,
    kVoiceReverbTypeChamber = 18,
    kVoiceReverbTypeEnhanceOriginal = 19,
    kVoiceReverbTypeBathroom = 20,
    kVoiceReverbTypeNatural = 21,
    kVoiceReverbTypeHallway = 22,
}

public enum VoiceChangerType
{
    kVoiceChangerTypeOriginal = 0,
    kVoiceChangerTypeGiant = 1,
    kVoiceChangerTypeChipmunk = 2,
    kVoiceChangerTypeMinionst = 3,
    kVoiceChangerTypeVibrato = 4,
    kVoiceChangerTypeRobot = 5,
}

/// <summary>
/// The number is the position of the band, not its frequency. Each step doubles the frequency: band
/// 5 is 1k, band 6 is 2k and band 9 is 16k. Passing 1000 for the 1k band would name no member.
/// </summary>
public enum VoiceEqualizationBandFrequency
{
    kVoiceEqualizationBandFrequency31 = 0,
    kVoiceEqualizationBandFrequency62 = 1,
    kVoiceEqualizationBandFrequency125 = 2,
    kVoiceEqualizationBandFrequency250 = 3,
    kVoiceEqualizationBandFrequency500 = 4,
    kVoiceEqualizationBandFrequency1k = 5,
    kVoiceEqualizationBandFrequency2k = 6,
    kVoiceEqualizationBandFrequency4k = 7,
    kVoiceEqualizationBandFrequency8k = 8,
    kVoiceEqualizationBandFrequency16k = 9,
}
