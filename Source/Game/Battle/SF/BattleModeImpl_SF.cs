namespace Game;

/// <summary>Marks the map of a stone fight.</summary>
public sealed class BattleModeImpl_SF : BattleMode;
