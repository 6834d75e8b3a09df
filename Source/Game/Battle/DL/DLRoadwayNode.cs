using System.Numerics;
using Engine;

namespace Game.DL;

/// <summary>Its object stands on a point of a lane's road.</summary>
public sealed class DLRoadwayNode : SceneComponent
{
    public Roadway ToRoadway() => new() { position = Transform.Position };
}

public struct Roadway
{
    public Vector3 position;
}
