namespace Tulk;

/// <summary>What the script is told about a wrapped object, one byte on the wire.</summary>
public enum GameObjectEvent : byte
{
    Enabled = 0,
    Disabled = 1,
    Destroyed = 2,
}
