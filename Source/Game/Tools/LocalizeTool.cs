using Engine;

namespace Game;

/// <summary>Marks an object for the translators' tools.</summary>
public sealed class LocalizeTool : SceneComponent;
