using Game.Client;
using Tulk;

namespace Game.Calls;

internal enum SceneType
{
    Lobby = 0,
    Battle = 1,
}

/// <summary>How much the pipeline does. The levels are content: see docs/quality.md.</summary>
internal static class Quality
{
    public const int HighestLevel = 4;

    /// <summary>The settings load in the first frames; until then all else here is lost. It can be told since all our levels have rich assets.</summary>
    public static bool IsLoaded => Call.To(MethodSigCS.QualitySettings_GetAssetQualityLevel).Send().Read<int>() != 0;

    /// <summary>The level that suits the device. No level can be set before this was asked.</summary>
    /// <param name="graphicLevel">As the platform's services rate the device.</param>
    public static int RateDevice(int graphicLevel)
    {
        Call.To(MethodSigCS.QualitySettings_SetTamberGraphicLevel).With(graphicLevel).Send();
        return Math.Min(Call.To(MethodSigCS.QualitySettings_GetDeviceQualityLevel).Send().Read<int>() & 0xFFFF, HighestLevel);
    }

    /// <summary>From 0 on; the next frame is drawn with it.</summary>
    public static void SetLevel(int level) => Call.To(MethodSigCS.QualitySettings_SetQRPQualityLevel).With(level).Send();

    /// <summary>Chooses the reach of shadows, and which characters have their own.</summary>
    public static void SetSceneType(SceneType type) => Call.To(MethodSigCS.QualitySettings_SetCurrentSceneType).With((int)type).Send();
}
