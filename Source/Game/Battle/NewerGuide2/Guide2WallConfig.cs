using Engine;

namespace Game.NewerGuide2;

/// <summary>The steps of the second tutorial during which a wall stands. Only stored.</summary>
public sealed class Guide2WallConfig : SceneComponent
{
    public WallConfig config;
}

public struct WallConfig
{
    public string? name;
    public int round1StartStep;
    public int round1EndStep;
    public int round2StartStep;
    public int round2EndStep;
}
