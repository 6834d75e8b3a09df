using Engine;

namespace Game;

/// <summary>Marks a place from which a zone is attacked.</summary>
public sealed class DMZoneAttackPoint : SceneComponent;
