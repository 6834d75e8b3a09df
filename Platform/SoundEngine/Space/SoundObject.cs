using System.Numerics;

namespace SoundEngine;

/// <summary>A place and a direction. Sounds spread evenly, so that only a listener's direction is heard.</summary>
public readonly record struct SoundPose(Vector3 Position, Vector3 Forward, Vector3 Up)
{
    public SoundPose(Vector3 position)
        : this(position, Vector3.UnitZ, Vector3.UnitY)
    {
    }

    internal bool IsValid => float.IsFinite(Position.LengthSquared()) && Vector3.Cross(Up, Forward).LengthSquared() is > 1e-12f and < float.MaxValue;

    internal Vector3 Right => Vector3.Normalize(Vector3.Cross(Up, Forward));
}

/// <summary>
/// A registered emitter or listener. What plays on it keeps it, so that sounds go on from its last place when its id is
/// unregistered or given to another.
/// </summary>
internal sealed class SoundObject(ulong id, string name)
{
    internal ulong Id => id;

    internal string Name => name;

    /// <summary>Never empty. A listener hears from the first.</summary>
    internal List<SoundPose> Poses { get; } = [new SoundPose(Vector3.Zero)];

    /// <summary>Null while the default listeners hear it.</summary>
    internal ulong[]? Listeners { get; set; }

    /// <summary>By listener; 1 where nothing is set.</summary>
    internal Dictionary<ulong, float>? OutputVolumes { get; set; }

    internal Dictionary<uint, uint>? Switches { get; set; }

    internal ParameterValues Parameters { get; } = new();
}
