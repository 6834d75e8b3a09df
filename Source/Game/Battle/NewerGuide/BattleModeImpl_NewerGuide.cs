namespace Game;

/// <summary>Marks the map of the first tutorial.</summary>
public sealed class BattleModeImpl_NewerGuide : BattleMode;
