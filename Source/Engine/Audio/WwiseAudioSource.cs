using Engine;

namespace Tulk;

/// <summary>A mark that content may carry. It does nothing.</summary>
public sealed class WwiseAudioSource : SceneComponent;
