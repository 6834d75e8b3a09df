using Engine;

namespace Game;

/// <summary>Says by its class alone which mode a scene is made for.</summary>
public abstract class BattleMode : SceneComponent;
