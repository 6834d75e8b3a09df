using Engine;

namespace Game.NewerGuide2;

/// <summary>Marks a scripted opponent of the second tutorial.</summary>
public sealed class Guide2NPCConfig : SceneComponent;
