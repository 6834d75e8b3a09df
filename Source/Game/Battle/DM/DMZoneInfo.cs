using Engine;

namespace Game;

/// <summary>Marks a zone that teams fight for.</summary>
public sealed class DMZoneInfo : SceneComponent;
