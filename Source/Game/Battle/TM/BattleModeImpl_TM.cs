namespace Game;

/// <summary>Marks the map of a team match.</summary>
public sealed class BattleModeImpl_TM : BattleMode;
