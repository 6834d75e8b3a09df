namespace Game.EM;

/// <summary>Marks the map of an elimination match.</summary>
public sealed class BattleModeImpl_EM : BattleMode;
