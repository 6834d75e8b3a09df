/*
 * Holds the settings of a zone battle as serializable data, with defaults for some and no logic of
 * its own.
 */
namespace Game;

/// <summary>The rules of a battle for zones.</summary>
[Serializable]
public sealed class DMSetting : BattleModeConfigBase
{
    public BattleModeType type = BattleModeType.Dominate;
    public float battleDuration = 600;
    public int maxScore = 100;
    public GroupedCreatures[]? treasures;
    public byte[]? treasureGroups;
    /// <summary>
    /// Starts as an empty array while the other arrays here start as null, yet its type allows null
    /// too.
    /// </summary>
    public LimitBonus[]? limit_bonuses = [];
    /// <summary>
    /// Both the array and its single entries may be null.
    /// </summary>
    public DMZoneInfo?[]? zoneInfos;
    public DMPointSetting[]? zones;
    public float[]? takeoverDurations;
    public float oneZoneScoreGrowSecond;
    public float twoZoneScoreGrowSecond;
    public float twoZoneWithOneEnemyScoreGrowSecond;
    public float overTimeProgressRegressionSlow = 0.015f;
    public float overTimeProgressRegressionQuick = 0.15f;
    public float indicatorEdgeScreenRatioX = 0.8f;
    public float indicatorEdgeScreenRatioY = 0.8f;
    public float indicatorTransparentScreenRatioX = 0.2f;
    public float indicatorTransparentScreenRatioY = 0.2f;
}

public struct DMPointSetting;
