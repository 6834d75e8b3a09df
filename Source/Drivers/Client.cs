using Engine;

namespace Tulk;

/// <summary>A launch object that keeps other objects of its scene loaded.</summary>
public class Client : EngineBridge
{
    /// <summary>Only held.</summary>
    public EngineObject[] depends = [];
}
