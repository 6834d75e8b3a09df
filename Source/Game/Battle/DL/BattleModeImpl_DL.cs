namespace Game.DL;

/// <summary>Marks the map of a lane battle.</summary>
public sealed class BattleModeImpl_DL : BattleMode;
