namespace Game.NewerGuide2;

/// <summary>Marks the map of the second tutorial.</summary>
public sealed class BattleModeImpl_NewerGuide2 : BattleMode;
