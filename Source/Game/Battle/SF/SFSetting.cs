/*
 * Adds the stone fight's own fields to the shared ones, beginning with its type. The outside
 * reader relies on their order, so treasureGroups stays before limit_bonuses, unlike in TMSetting.
 */
namespace Game;

/// <summary>The rules of a stone fight.</summary>
[Serializable]
public sealed class SFSetting : BattleModeConfigBase
{
    public BattleModeType type = BattleModeType.StoneFight;
    public float battleDuration = 600;
    public int maxScore = 20;
    public float winningCountdown = 30;
    public int stoneMonsterId;
    public int teamExposeCount = 5;
    public int globalExposeCount = 8;
    public float overTimeProgressRegression = 0.015f;
    public GroupedCreatures[]? treasures;
    public byte[]? treasureGroups;
    public LimitBonus[]? limit_bonuses;
}
