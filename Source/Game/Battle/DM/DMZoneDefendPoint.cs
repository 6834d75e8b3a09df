using Engine;

namespace Game;

/// <summary>Marks a place from which a zone is defended.</summary>
public sealed class DMZoneDefendPoint : SceneComponent;
