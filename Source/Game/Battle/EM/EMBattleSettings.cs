namespace Game.EM;

/// <summary>The rules for the rounds of an elimination match. Only stored.</summary>
[Serializable]
public sealed class EMBattleSettings
{
    public int roundNumber;
    public int winRoundScore;
    public int winBattleScore;
    public float roundEndWaitTime = 3;
    public float roundSelectHeroTime = 10;
}
