namespace Game;

/// <summary>Marks a map on which teams hold zones.</summary>
public sealed class BattleModeImpl_DM : BattleMode;
