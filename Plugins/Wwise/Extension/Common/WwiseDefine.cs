/*
 * Gathers names, numbers and enums for the audio code and has no logic; the constants are fixed at
 * compile time, while the event names at the end can be set at run time.
 */
namespace Tulk.Audio;

/// <summary>The names and numbers that the audio managers share.</summary>
public static class WwiseDefine
{
    public const string DefaultExternalSourceObjectName = "ExternalSFX";
    public const string StreamedFileExtension = "wem";
    /// <summary>
    /// Stands for no sound: UIWwiseAnimStateEvent resets its id to this and tests for it in
    /// OnDestroy before it stops one.
    /// </summary>
    public const uint InValidPlayingID = 0;

    internal const string InitBank = "Init";
    /// <summary>
    /// Has its dot, unlike StreamedFileExtension, so file names are put together differently with
    /// the two.
    /// </summary>
    internal const string BankExtension = ".bnk";

    /// <summary>The language of what is the same in all.</summary>
    internal const string NoLanguage = "SFX";

    /// <summary>The tag of a sound that was given none.</summary>
    internal const string SoundTag = "SFX";

    public enum AudioAPIType
    {
        PlaySound = 0,
        PlayMusic = 1,
        PlayVoice = 2,
    }

    public enum AmbientSoundType
    {
        Point = 0,
        PlaneByCollider = 1,
        PlaneByMesh = 2,
    }

    public enum VolumeBusType
    {
        Master = 0,
        Music = 1,
        SFX = 2,
        Voice = 3,
    }

    public static string BGMEnterEventName { get; set; } = "BGM_GameEnter";

    public static string BGMNoneEventName { get; set; } = "BGM_None";

    public static string BGMNoneForTestEventName { get; set; } = "BGM_NoneForTest";

    public static string WwiseEventDuckSceneMusicRTPCName { get; set; } = "RTPC_Environment_ListenerToSourceDistance";

    public static string UIDefaultOnClickSoundEventName { get; set; } = "UI_General_Button_Click_0";

    public static string DefaultExternalSourceEventName { get; set; } = "Ext_SFX";
}
