using Engine;

namespace Game;

/// <summary>Marks a point of the cart's way.</summary>
public sealed class ESCartNode : SceneComponent;
