namespace Game;

/// <summary>The rules of a team match.</summary>
[Serializable]
public sealed class TMSetting : BattleModeConfigBase
{
    public BattleModeType type = BattleModeType.TeamMatch;
    public float battleDuration = 600;
    public float overtimeDuration = 900;
    public int maxScore = 30;
    public GroupedCreatures[]? treasures;

    // These two stand the other way round in the other modes; the reader expects them so.
    public LimitBonus[]? limit_bonuses;
    public byte[]? treasureGroups;
}
