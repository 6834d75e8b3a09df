using Engine;

namespace Drovan.Rendering;

/// <summary>Does nothing; scenes may carry it.</summary>
public sealed class MonitorShow : SceneComponent;
