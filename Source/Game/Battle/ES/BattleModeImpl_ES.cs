namespace Game;

/// <summary>Marks a map on which a cart is escorted.</summary>
public sealed class BattleModeImpl_ES : BattleMode;
