using System.Numerics;

namespace Engine.Particles;

/// <summary>Where a system's emitter and its simulation space stand in this frame.</summary>
internal sealed class ParticleSpace
{
    internal Matrix4x4 ToWorld = Matrix4x4.Identity;
    internal Matrix4x4 FromWorld = Matrix4x4.Identity;
    internal Matrix4x4 EmitterToWorld;
    internal Matrix4x4 EmitterToSpace;

    /// <summary>What the space moves with; null for the world.</summary>
    private Transform? _carrier;
    private bool _knowsLastPlace;

    /// <summary>The emitter's, as the space sees it.</summary>
    private Quaternion _rotation;

    /// <summary>Acts on the places of birth alone.</summary>
    internal Vector3 ShapeScale { get; private set; }

    internal float SizeScale { get; private set; } = 1;

    /// <summary>The emitter's way through the space since the last frame.</summary>
    internal Vector3 Travel { get; private set; }

    /// <summary>The turn that leads back to where it looked then.</summary>
    internal Quaternion TurnBack { get; private set; }

    internal bool IsTurning { get; private set; }

    /// <summary>The length of its way through the world.</summary>
    internal float Distance { get; private set; }

    /// <summary>The way to its next place does not count: effects are often started first and then put where they belong.</summary>
    internal void ForgetLastPlace() => _knowsLastPlace = false;

    /// <returns>Whether it is another space than before.</returns>
    internal bool Follow(Transform own, MainModule main)
    {
        (Vector3 lastInWorld, Vector3 lastInSpace) = (EmitterToWorld.Translation, EmitterToSpace.Translation);
        PlaceEmitter(own, main.ScalingMode);
        Transform? carrier = main.SimulationSpace switch
        {
            ParticleSimulationSpace.World => null,
            ParticleSimulationSpace.Custom when main.CustomSimulationSpace != null => main.CustomSimulationSpace,
            _ => own,
        };
        bool isLocal = ReferenceEquals(carrier, own), isOther = !ReferenceEquals(carrier, _carrier);
        _carrier = carrier;
        ToWorld = carrier == null ? Matrix4x4.Identity : isLocal ? EmitterToWorld : carrier.LocalToWorld;
        if (!Matrix4x4.Invert(ToWorld, out FromWorld))
            FromWorld = default;
        EmitterToSpace = isLocal ? Matrix4x4.Identity : EmitterToWorld * FromWorld;

        Vector3 way = EmitterToWorld.Translation - lastInWorld;
        bool counts = _knowsLastPlace && !isOther && Numbers.IsFinite(way);
        Distance = counts ? way.Length() : 0;
        Travel = counts ? EmitterToSpace.Translation - lastInSpace : Vector3.Zero;
        _knowsLastPlace = true;

        Quaternion before = _rotation;
        _rotation = isLocal ? Quaternion.Identity : carrier == null ? own.Rotation : Quaternion.Inverse(carrier.Rotation) * own.Rotation;
        IsTurning = counts && _rotation != before;
        TurnBack = IsTurning ? before * Quaternion.Inverse(_rotation) : Quaternion.Identity;
        return isOther;
    }

    private void PlaceEmitter(Transform own, ParticleScalingMode mode)
    {
        Vector3 scale = mode switch
        {
            ParticleScalingMode.Local => own.LocalScale,
            ParticleScalingMode.Shape => Vector3.One,
            _ => own.LossyScale,
        };
        ShapeScale = mode == ParticleScalingMode.Shape ? own.LossyScale : Vector3.One;
        SizeScale = Numbers.Largest(scale);
        EmitterToWorld = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(own.Rotation);
        EmitterToWorld.Translation = own.Position;
    }
}
